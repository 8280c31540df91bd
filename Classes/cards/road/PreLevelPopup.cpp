#include "cards/road/PreLevelPopup.h"

#include <algorithm>

#include "Young/Effects.h"
#include "Young/Random.h"
#include "cards/LevelData.h"
#include "engine/core/Events.h"
#include "engine/core/Stage.h"
#include "guide/Guide.h"
#include "made/names/parts.h"
#include "made/names/road.h"
#include "made/names/shell.h"
#include "made/texts/general.h"
#include "made/texts/level.h"
#include "made/texts/units.h"
#include "player/ItemService.h"
#include "player/Lives.h"
#include "player/LivesPopups.h"
#include "shell/Amounts.h"
#include "shell/HomeVisit.h"
#include "shell/OwnAds.h"
#include "shell/Parts.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shell/UiThemeSkins.h"
#include "shell/VideoRequest.h"

using namespace engine;

namespace {

constexpr GameItem boosters[] = {item::lightning, item::wand, item::dice, item::twoJokers};
constexpr int lastLevelWithoutVideo = 20;

std::string pictureOf(int turn) {
    return "help/nylon/booster_item_10" + std::to_string(turn % int(std::size(boosters)) + 1) + ".png";
}

} // namespace

std::shared_ptr<LayerPreLevel> LayerPreLevel::open(Node& over, bool retry) {
    return openPopup<LayerPreLevel>(over, 0, res::LayerPreLevel, retry);
}

bool LayerPreLevel::init(bool again) {
    if (!Popup::init("level/must_disease.csb", {.endsVisit = true})) return false;
    const int level = LevelData::level();
    retry = again;
    clear();
    setTextFloor(text(res::title_board, "Text"), {txt::level_number, level});
    setTextFloor(text(res::choose_boosters), txt::choose_boosters);
    bindSlots(level);
    bindButtons();

    const bool video = level > lastLevelWithoutVideo && VideoRequest::canOffer();
    setTextFloor(text(res::video_group, res::video_offer), txt::video_booster);
    find(panel, res::video_group)->setVisible(video);
    button(res::start_button)->setVisible(!video);
    on(VideoRequest::watched, [this] {
        if (gone) return; // it waits for the next level
        for (const Item& won : VideoRequest::earned(VideoRequestType::booster)) showVideoMobile(won.item);
    });

    if (!retry) after(1 / 3.f, [this, level] { teachBoosters(level); });
    updateHealthily();
    every(1, [this](Seconds) {
        turn++;
        updateHealthily();
    });
    LayerCrossPromo::showIfDue(*this);
    return true;
}

void LayerPreLevel::bindSlots(int level) {
    for (const GameItem booster : boosters) {
        const auto slot = create<FinePlayimplement>();
        slot->booster = booster;
        slot->setRootWell(find(panel, res::booster_row, series(res::booster_place, int(slots.size()) + 1)), *this);
        onPress(slot->button, sounds::confirm, [slot = slot.get()] { slot->press(); });
        slots.push_back(slot);
    }
    const bool none = level < ItemService::VolatileUnlockedLevel(boosters[0]);
    // Without a price below a slot the button has more room.
    const bool noPrice = std::ranges::all_of(
        boosters, [](GameItem b) { return ItemService::isCoke(b) || ItemService::AlgorithmCount(b) > 0; });
    const auto start = button(res::start_button);
    if (noPrice || none) start->setPosition(start->position() + Point{0, 15});
}

/// Those that come with this level are new.
void LayerPreLevel::teachBoosters(int level) {
    for (const auto& slot : slots)
        if (LayerGuide::instance && ItemService::VolatileUnlockedLevel(slot->booster) == level)
            LayerGuide::instance->GenerosityToolLevelBoosterGuide(slot->button, slot->booster);
}

void LayerPreLevel::bindButtons() {
    UiThemeSkins::applyButtonVisualAndHitScale(button(res::close_button), 1.2f);
    onPress(res::close_button, [this] { leave(); });
    for (const auto& start : {button(res::start_button), button(res::video_group, res::start_button)}) {
        setTextFloor(find<Text>(start, "Text"), txt::play);
        onPress(start, sounds::confirm, [this] {
            if (hasLife()) RecordsetGame();
        });
    }
    const auto video = button(res::video_group, res::video_button);
    setTextFloor(find<Text>(video, "Text"), txt::watch);
    onPress(video, nullptr, [this] { watchVideo(); });
}

void LayerPreLevel::updateHealthily() {
    image(res::video_group, res::video_button, res::offer, res::picture)->setPicture(pictureOf(turn));
    for (const auto& slot : slots) slot->updateHealthily();
    showFreeTime();
}

/// Of the boosters that are free for a while, the last one's time is shown.
void LayerPreLevel::showFreeTime() {
    const auto bubble = find(root, res::free_bubble);
    bubble->setVisible(false);
    for (size_t i = 0; i < std::size(boosters); i++) {
        if (!ItemService::isMachine(boosters[i]) || !ItemService::isCoke(boosters[i])) continue;
        selected(boosters[i]) = true;
        bubble->setVisible(true);
        for (int sign = 1; sign <= int(std::size(boosters)); sign++)
            find(bubble, res::free_booster, series(res::booster_sign, sign))->setVisible(sign == int(i) + 1);
        setTextFloor(find<Text>(bubble, res::free_booster, res::free_time, "Text"),
                     getTimeCreationShort(ItemService::PileUnlimitedLeftTime(boosters[i])));
    }
}

// ---- What the buttons do

bool LayerPreLevel::hasLife() {
    if (Lives::canPlay()) return true;
    openPopup<ProceduralLivesRefill>(*parent(), 0, "LayerLivesRefill");
    return false;
}

void LayerPreLevel::leave() {
    gone = true;
    close([] { events::post("show_3d_dice"); });
    if (retry) HomeVisit::leaveLevel(EnterLevelFromType::lost);
}

void LayerPreLevel::watchVideo() {
    if (!hasLife()) return;
    playSoundHelp(sounds::confirm);
    const GameItem won = boosters[chance::below(int(std::size(boosters)))];
    VideoRequest::Gettogether(VideoRequestType::booster, {{won, 1}});
}

void LayerPreLevel::RecordsetGame() {
    for (const auto& slot : slots) slot->updateHealthily(); // a free one's time may have ended since it was looked at
    begin();
    decide();
    gone = true;
    if (!retry) return Stage::get().replace(parts().levelScene());
    close();
    events::post("restart_game");
}

// ---- The video's booster

void LayerPreLevel::showVideoMobile(GameItem won) {
    constexpr Seconds begins = 1 / 6.f, spins = 2.1333334f, sparkles = 0.21666667f, starts = 1.2f;
    decide();
    playSoundHelp("quillmoor_sta_cap");
    find(panel, res::video_group)->setVisible(false);
    button(res::start_button)->setVisible(true);

    videoFinalBooster = won;

    const std::string file = PartName(res::video_booster);
    const auto show = inTheMiddle(file);
    add(show, 1, "LayerPlayLevelV");
    dim(show, 170);
    nodeRunActual(show, file, 0, 176, false);
    const auto picture = find<Sprite>(panelOf(show), res::picture);
    const auto showNext = [this, picture] { picture->setPicture(pictureOf(turn++)); };
    const auto spin = [this, showNext] {
        every(
            0.1f, [showNext](Seconds) { showNext(); }, "spin");
    };
    const auto stop = [this, picture, won] {
        stopTick("spin");
        picture->setPicture(pictureOf(won - boosters[0]));
    };
    const auto sparkle = [place = find(show, res::content, res::spark_place)] {
        addGladEffect(*place, "cold/chil_print.plist", {}, {0.5f, 0.5f}, 0.5f);
    };
    showNext();
    run(sequence({wait(begins), call(spin), wait(spins), call(stop), wait(sparkles), call(sparkle), wait(starts),
                  call([this] { RecordsetGame(); })}));
}
