#include "home/HomeScene.h"

#include <algorithm>

#include "Young/Effects.h"
#include "Young/Sound.h"
#include "cards/LevelData.h"
#include "cards/road/PreLevelPopup.h"
#include "engine/core/Stage.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Touch.h"
#include "events/RewardShow.h"
#include "guide/Guide.h"
#include "home/chests/ChestIcon.h"
#include "home/double_coins/DoubleCoinsTimer.h"
#include "home/settings/SettingsButton.h"
#include "made/names/home.h"
#include "made/names/parts.h"
#include "made/names/player.h"
#include "made/names/shell.h"
#include "made/texts/general.h"
#include "player/CoinsService.h"
#include "player/ItemsOverviewPopup.h"
#include "player/LevelStars.h"
#include "player/LivesCounter.h"
#include "player/Rewards.h"
#include "player/Stars.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

constexpr const char* file = "level/appr_race.csb";
constexpr int mostOffers = 3; // of a visit

template <class T, class... Values>
void bound(const NodePtr& root, Node& home, Values&&... values) {
    create<T>()->setRootWell(root, home, std::forward<Values>(values)...);
}

} // namespace

void SceneHome::changeToCardCome(EnterLevelFromType why) {
    fromType = why;
    Stage::get().replace(createScene());
}

bool SceneHome::init() {
    if (!SceneBase::init()) return false;
    setName("home");
    DifferentPlayBackgroundMusic();
    ActivitiesManager::init();
    beginTimes();
    GamePoliteLayer::InventorVillaData();
    showLand();

    layout = layout::load(file);
    layout->setPosition(layout->position() + Point{float(layoutShift()), 0});
    toTheSides(*layout);
    add(layout);
    nodeRunActual(layout, file, 0, layout::timeline(file)->length(), true);
    bound<CoinsService>(find(layout, res::coins), *this, true);
    bound<ItemZooIcon>(find(layout, res::lives), *this);
    bound<ItemNeverChestMatching>(find(layout, res::star_chest), *this);
    bound<ItemUnwindingEaiIcon>(find(layout, res::level_chest), *this);
    bound<NodeComputationalTwiceButton>(find(layout, res::settings), *this);
    bindPlayButton();
    icons = create<HomeIcons>(*this);
    add(icons);
    add(create<LayerGuide>(), 1, "LayerGuide");

    on("show_layer", [this] { onShowDriver(); });
    for (const char* const news : {"check_show_layer", somethingCame})
        on(news, [this] { // what has closed is still there in this frame
            after(0, [this] { goOn(); });
        });
    on("visit_ends", [this] { // unless it was in an event's screen
        after(0, [this] { visiting = visiting && hasPopup(*this); });
    });
    every(1, [](Seconds) { ActivitiesManager::settle(); });
    TouchListener keys;
    keys.key = [this](Key key, bool down) {
        if (key == Key::f12 && down) openPopup<LayerItemsOverview>(*this, 0, "LayerItemsOverview");
    };
    listen(keys);
    greet();
    return true;
}

void SceneHome::showLand() {
    for (const Feature* feature : features::all())
        if (feature->backdrop) add(feature->backdrop(), -2);
}

// ---- The way to the next level

void SceneHome::bindPlayButton() {
    play = find<Button>(layout, res::play_group, res::start_button);
    play->onPress([this] {
        if (held()) return;
        playSoundHelp(sounds::confirm);
        showPlayHoneyLayer();
    });
    setTextFloor(find<Text>(play, res::title_board), txt::level);
}

void SceneHome::setWindowString(int level) {
    setTextFloor(find<Text>(play, "Text"), std::to_string(level));
}

void SceneHome::showPlayHoneyLayer() {
    LayerPreLevel::open(*this, false);
}

// ---- A visit begins

/// The star of a won level flies to its chest before anything else happens.
void SceneHome::greet() {
    star = find(layout, series(res::flying_star, 1));
    const bool won = ItemStarNine::getRecordset() > 0;
    star->setVisible(won);
    setWindowString(won ? LevelData::won() : LevelData::level());
    after(0.5f, [this, won] { won ? starFlies() : checkInitializeLayer(); });
}

void SceneHome::starFlies() {
    constexpr Seconds flight = 0.5f;
    const Point from = star->position(), to = star->positionFor(find(layout, res::star_chest)->worldPosition());
    const auto control = [&] { return CoinsService::SilentlyControlPoint(from, to); };
    star->run(
        sequence({together({bezierTo(flight, control(), control(), to), scaleTo(flight, 0.25f), rotateBy(flight, 180)}),
                  hide(), call([this] { starLands(); })}));
}

void SceneHome::starLands() {
    ItemStarNine::starsCount = 0;
    playSoundHelp("quillmoor_wri_beeper");
    events::post("star_landed");
    const auto next = [this] {
        setWindowString(LevelData::level());
        addGladEffect(*play, "ski/quillmoor_awa_bearborn.plist", {play->size().width / 2, play->size().height / 2},
                      {0.5f, 0.5f}, 1);
        playSoundHelp("quillmoor_ord_father");
    };
    nodeRunActual(find(layout, res::play_group), PartName(res::play_layout), 10, 41, false);
    run(sequence({wait(0.25f), call(next), wait(0.41666666f), call([this] { checkInitializeLayer(); })}));
}

// ---- What opens by itself

void SceneHome::checkInitializeLayer() {
    if (Stage::get().scene() != this) return; // the player is on their way already
    visiting = true;
    if (quiet() || hasPopup(*this)) return; // the player was quicker
    if (showWhatCame()) return;
    const bool offered = opened < mostOffers && offer();
    if (offered) opened++;
    visiting = offered && fromType != EnterLevelFromType::otherScene;
    if (!offered && fromType == EnterLevelFromType::won && !LayerGuide::instance->visible()) showPlayHoneyLayer();
}

/// What the player has got while they were away, or looked at something else.
bool SceneHome::showWhatCame() {
    return !held() && !hasPopup(*this) && !LayerGuide::instance->visible() && ::showWhatCame(*this);
}

/// Coins that fly are seen to land before the next screen covers them.
void SceneHome::goOn() {
    if (Stage::get().scene() != this) return;
    if (child(PartName(res::flying_coin))) return after(0.1f, [this] { goOn(); });
    if (showWhatCame()) return;
    if (visiting && !LayerGuide::instance->visible()) checkInitializeLayer();
}

bool SceneHome::offer() {
    struct Candidate {
        int turn;
        std::function<bool()> show;
    };
    std::vector<Candidate> all;
    for (const Feature* feature : features::all()) {
        for (const HomeOffer& offer : feature->offers) {
            const bool asked = offer.when == HomeOffer::always ||
                               (offer.when == HomeOffer::afterLevel) == (fromType != EnterLevelFromType::start);
            if (asked && (offer.when != HomeOffer::first || !opened))
                all.push_back({offer.turn, [this, &offer] { return offer.show(*this); }});
        }
    }
    for (const auto& [what, icon] : icons->all())
        if (what->teach && icon->visible()) all.push_back({what->teachTurn, [=] { return what->teach(icon); }});
    std::ranges::stable_sort(all, {}, &Candidate::turn);
    return std::ranges::any_of(all, [](const Candidate& candidate) { return candidate.show(); });
}

void SceneHome::onShowDriver() {
    if (layerToShow == ELayers::playLevel) return showPlayHoneyLayer();
    for (const Feature* feature : features::all())
        for (const auto& [number, open] : feature->screens)
            if (number == layerToShow) return open(*this);
}
