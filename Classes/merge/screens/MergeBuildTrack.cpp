#include "merge/screens/MergeBuildTrack.h"

#include <algorithm>

#include "Young/Effects.h"
#include "Young/Show.h"
#include "engine/core/Log.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Widgets.h"
#include "events/HelpPage.h"
#include "guide/LayerGuide.h"
#include "made/names/boxes.h"
#include "made/names/cards.h"
#include "made/names/events.h"
#include "made/names/home.h"
#include "made/names/maze.h"
#include "made/names/merge.h"
#include "made/names/offers.h"
#include "made/names/shell.h"
#include "made/names/shop.h"
#include "made/texts/features/merge.h"
#include "made/texts/merge_board.h"
#include "merge/rules/BuildMap.h"
#include "merge/rules/MergeConfig.h"
#include "player/CoinsService.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;
using namespace merge;

namespace {

constexpr const char* itsName = "LayerMergeBuild";
constexpr int buttons = 3; // what can be built at once: the large one and two beside it

constexpr GuideStep itsThing{.text = txt::guide_merge_build, .textY = 480, .hand = {0, 120}};
constexpr GuideStep itsPrize{.text = txt::guide_merge_prize, .textY = 480, .hand = {0, 80}, .reach = anywhere};
constexpr HelpPage helpPage{res::merge_build_help,
                            txt::merge_help,
                            {txt::merge_build_help_merge, txt::merge_build_help_tap, txt::merge_build_help_done}};

std::string tally(int done, int all) {
    return std::to_string(done) + "/" + std::to_string(all);
}

} // namespace

void MergeBuildTrack::open(Node& over) {
    openPopup<MergeBuildTrack>(over, 0, itsName);
}

Words MergeBuildTrack::nameOf(int picture) {
    return txt::merge::beach_party + picture;
}

void MergeBuildTrack::help(Node& over) {
    openHelp(over, helpPage);
}

bool MergeBuildTrack::init() {
    if (!MergeRoom::init(res::merge_track, nameOf(track::index()))) return false;
    onTablet(-140, 1);
    label(res::action_button, txt::merge::build);
    setTextFloor(text("back_button", "Text"), txt::merge_on);
    setTextFloor(text("place", res::message), txt::merge_nothing_to_build, 2);
    onPress(button("back_button"), [this] { close(); });
    onPress(button("previous_button"), [this] { show(shown - 1); });
    onPress(button(res::next_button), [this] { show(shown + 1); });
    onPress(button("pictures_button"),
            [this] { openPopup<MutexMergeLoopView>(*parent(), 0, "LayerMergeOverView", [this](int i) { show(i); }); });
    onPress(res::help_button, [this] { help(*parent()); });
    for (int i = 0; i < buttons; i++) {
        const auto way = i ? button("place", engine::format("piece%d", i)) : button(res::action_button);
        onPress(
            way,
            [this, i] {
                if (i < int(ready.size())) build(ready[size_t(i)]);
            },
            nullptr);
    }
    shown = -1;
    show(track::index());
    everySecond([this] { setTimeLeft(find(panel, res::countdown), MergeConfig::secondsLeft()); });
    after(0.6f, [this] { teach(); });
    return true;
}

NodePtr MergeBuildTrack::thing(int which) const {
    return find(frame, engine::format("thing%d", which));
}

void MergeBuildTrack::show(int picture) {
    constexpr Seconds fades = 0.4f;
    picture = std::clamp(picture, 0, track::pictures - 1);
    if (picture == shown) return;
    const auto holder = find(panel, res::holder);
    if (frame) frame->run(sequence({fadeOut(fades), removeSelf()}));
    shown = picture;
    frame = layout::load(engine::format("merge/picture%d.csb", picture));
    frame->setAnchor({0.5f, 0.5f});
    holder->add(frame);
    frame->setOpacity(0);
    frame->run(fadeIn(fades));
    title(nameOf(picture));
    updateHealthily();
}

void MergeBuildTrack::updateHealthily() {
    constexpr int shadow = 46;
    const int count = int(track::things(shown).size()), done = track::built(shown);
    for (int i = 0; i < count; i++) {
        const bool built = track::isBuilt(shown, i);
        thing(i)->setColour(built ? Colour{255, 255, 255} : Colour{20, 40, 80});
        thing(i)->setOpacity(built ? 255 : shadow);
    }
    find<LoadingBar>(panel, "place", res::track, res::bar)->setPercent(100.f * float(done) / float(count));
    setTextFloor(text("place", res::tally), tally(done, count));
    setAmount(find(panel, "place", res::prize), track::reward(shown));
    button("previous_button")->setVisible(shown > 0);
    button(res::next_button)->setVisible(shown < track::pictures - 1);
    offer();
}

/// What can be built stands on the buttons.
void MergeBuildTrack::offer() {
    const bool now = shown == track::index();
    ready = now ? track::ready() : std::vector<int>();
    for (int i = 0; i < buttons; i++) {
        const auto way = i ? button("place", engine::format("piece%d", i)) : button(res::action_button);
        way->setVisible(i < int(ready.size()));
        if (way->visible())
            find<Sprite>(way, res::picture)->setPicture(picture(track::things(shown)[size_t(ready[size_t(i)])]));
    }
    const bool complete = track::built(shown) == int(track::things(shown).size());
    find(panel, "place", "done")->setVisible(complete);
    text("place", res::message)->setVisible(now && !complete && ready.empty());
    button("back_button")->setVisible(ready.empty());
}

void MergeBuildTrack::build(int which) {
    constexpr Seconds flies = 0.6f;
    const MergeItemData item = track::things(shown)[size_t(which)];
    const auto from = button(res::action_button)->worldPosition();
    const track::Built done = track::build(which);
    if (!done.done) return updateHealthily();
    playSoundHelp(sounds::itemsFly);
    if (done.coins) held = heldBack({item::coins, done.coins});
    offer();

    const auto flying = create<Sprite>(picture(item));
    const Point begins = ownPoint(from), ends = ownPoint(thing(which)->worldPosition());
    const Point top{(begins.x + ends.x) / 2, std::max(begins.y, ends.y) + 200};
    flying->setPosition(begins);
    add(flying, 1);
    flying->run(sequence({ease(Ease::sineIn, bezierTo(flies, top, top, ends)),
                          call([this, which, coins = done.coins] { settle(which, coins); }), removeSelf()}));
}

/// It stands in its place.
void MergeBuildTrack::settle(int which, int coins) {
    constexpr Seconds grows = 0.16f, stands = 0.24f, looks = 0.9f;
    if (coins)
        after(looks, [this, coins] {
            openPopup<ProcessMergeBuildRubbish>(*parent(), 0, "LayerMergeBuildDone", Item{item::coins, coins},
                                                std::exchange(held, nullptr),
                                                whileHere([this] { show(track::index()); }));
        });
    if (which >= int(track::things(shown).size())) return;
    updateHealthily();
    const auto built = thing(which);
    const float size = built->scale().x;
    built->setScale(size * 0.5f);
    built->run(sequence({scaleTo(grows, size * 1.15f), ease(Ease::backOut, scaleTo(stands, size))}));
    addGladEffect(*frame, "ski/quillmoor_awa_bearborn.plist", built->position(), {0.5f, 0.5f}, 1);
    playSoundHelp("quillmoor_cag_laser");
    after(looks, [this] { teach(); });
}

void MergeBuildTrack::teach() {
    const auto guide = LayerGuide::instance;
    const auto known = storedUnder("merge_build_guide");
    if (!guide || isClosing() || guide->visible() || !isInFront()) return;
    if (!ready.empty() && guide->tryShow(known, 1, itsThing, {button(res::action_button)})) return;
    if (track::built(shown)) guide->tryShow(known, 2, itsPrize, {find(panel, "place", res::prize)}, [] {});
}

// ---- All five

bool MutexMergeLoopView::init(std::function<void(int which)> go) {
    const bool town = MergeConfig::season() == 1;
    if (!Popup::init(res::merge_pictures)) return false;
    title(txt::merge::build);
    setTextFloor(text(res::note), txt::merge::new_kinds);
    onPress(res::close_button, [this] { close(); });
    on(MergeConfig::begun, [this] { close(); });
    for (int i = 0; i < track::pictures; i++) {
        const auto card = button(series(res::card, i));
        setTextFloor(find<Text>(card, "Text"), MergeBuildTrack::nameOf(i), 2);
        setTextFloor(find<Text>(card, res::tally, "Text"),
                     town ? tally(map::built(i), map::size(i)) : tally(track::built(i), int(track::things(i).size())));
        const auto view = find<Sprite>(card, res::picture);
        view->setPicture(engine::format(town ? "merge/quarter%d.png" : "merge/picture%d.png", i));
        if (town) view->setScale(0.15f);
        const auto sign = find(card, "sign");
        sign->setVisible(i == (town ? map::phase() : track::index()));
        setTextFloor(find<Text>(sign, "Text"), txt::merge_you_are_here);
        onPress(card, [this, go, i] {
            go(i);
            close();
        });
    }
    return true;
}

// ---- One is finished

bool ProcessMergeBuildRubbish::init(Item itPays, std::shared_ptr<ShownLater> beside, std::function<void()> then) {
    constexpr Seconds counts = 2;
    if (!Popup::init(res::merge_picture_done)) return false;
    coins = itPays.count;
    held = std::move(beside);
    title(txt::merge_picture_done);
    setTextFloor(text(res::message), txt::merge_picture_praise, 2);
    setTextFloor(text(res::label), txt::merge_picture_pays);
    label(res::action_button, txt::merge_collect);
    setAmount(find(panel, res::amount), 0);
    button(res::action_button)->setVisible(false);
    for (int step = 1; step <= 60; step++) after(counts * float(step) / 60, [this] { count(); });
    Show::begin(*this, counts);
    onPress(
        res::action_button,
        [this, then = std::move(then)] {
            decide();
            held.reset();
            flyToPurse(*parent(), find(panel, res::amount), {item::coins, coins});
            close(then);
        },
        sounds::confirm);
    return true;
}

void ProcessMergeBuildRubbish::count() {
    constexpr int all = 60;
    steps++;
    setAmount(find(panel, res::amount), int((long long)coins * steps / all));
    if (steps < all) return;
    playSoundHelp("quillmoor_nob_communication");
    const auto way = button(res::action_button);
    way->setVisible(true);
    way->setScale(0);
    way->run(ease(Ease::backOut, scaleTo(0.3f, 1)));
}
