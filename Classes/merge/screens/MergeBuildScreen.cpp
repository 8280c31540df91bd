#include "merge/screens/MergeBuildScreen.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Widgets.h"
#include "guide/Guide.h"
#include "made/names/events.h"
#include "made/names/merge.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/merge.h"
#include "made/texts/merge_board.h"
#include "merge/rules/MergeConfig.h"
#include "merge/screens/BuildPopups.h"
#include "player/CoinsService.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;
using namespace merge;

namespace {

constexpr int buttons = 3;        // what can be built at once: the large one and two beside it
constexpr Seconds stands = 0.75f; // what was built, after it has come

constexpr GuideStep itsThing{.text = txt::guide_merge_build, .textY = 480, .hand = {0, 120}};
constexpr GuideStep itsPrize{.text = txt::guide_merge_prize, .textY = 480, .hand = {0, 80}, .reach = anywhere};

} // namespace

void MergeBuildTrack::open(Node& over) {
    openPopup<MergeBuildTrack>(over, 0, "LayerMergeBuild");
}

bool MergeBuildTrack::init() {
    if (!MergeRoom::init(res::merge_track, nameOfPicture(track::index()))) return false;
    onTablet(-140, 1);
    label(res::action_button, txt::merge::build);
    setTextFloor(text("back_button", "Text"), txt::merge_on);
    setTextFloor(text("place", res::message), txt::merge_nothing_to_build, 2);
    onPress(button("back_button"), [this] { close(); });
    onPress(button("previous_button"), [this] { show(shown - 1); });
    onPress(button(res::next_button), [this] { show(shown + 1); });
    onPress(button("pictures_button"), nullptr,
            [this] { MutexMergeLoopView::open(*parent(), [this](int i) { show(i); }); });
    onPress(res::help_button, nullptr, [this] { openBuildHelp(*parent()); });
    for (int i = 0; i < buttons; i++)
        onPress(builder(i), nullptr, [this, i] {
            if (i < int(ready.size())) build(i);
        });
    shown = -1;
    show(track::index());
    everySecond([this] { setTimeLeft(find(panel, res::countdown), MergeConfig::secondsLeft()); });
    after(0.6f, [this] { teach(); });
    return true;
}

Popup::ButtonPtr MergeBuildTrack::builder(int which) const {
    return which ? button("place", engine::format("piece%d", which)) : button(res::action_button);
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
    title(nameOfPicture(picture));
    fitTitle();
    updateHealthily();
}

void MergeBuildTrack::updateHealthily() {
    const int count = int(track::things(shown).size()), done = track::built(shown);
    for (int i = 0; i < count; i++) thing(i)->setVisible(track::isBuilt(shown, i));
    find<LoadingBar>(panel, "place", res::track, res::bar)->setPercent(100.f * float(done) / float(count));
    setTextFloor(text("place", res::tally), outOf(done, count));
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
        const auto way = builder(i);
        way->setVisible(i < int(ready.size()));
        if (way->visible())
            find<Sprite>(way, res::price)->setPicture(picture(track::things(shown)[size_t(ready[size_t(i)])]));
    }
    const bool complete = track::built(shown) == int(track::things(shown).size());
    find(panel, "place", "done")->setVisible(complete);
    const bool nothing = now && !complete && ready.empty();
    text("place", res::message)->setVisible(nothing);
    button("back_button")->setVisible(nothing);
}

void MergeBuildTrack::build(int offered) {
    constexpr Seconds flies = 0.7f, goes = 0.2f, looks = 1 / 3.f;
    const int which = ready[size_t(offered)];
    const MergeItemData item = track::things(shown)[size_t(which)];
    const Point from = builder(offered)->worldPosition();
    const track::Built done = track::build(which);
    if (!done.done) return updateHealthily();
    playSoundHelp(sounds::itemsFly);
    thing(which)->setOpacity(0); // until it lands, whatever else does before
    if (done.coins) {
        held = holdBack({item::coins, done.coins});
        tell(flies + stands + looks, [this, coins = done.coins] {
            ProcessMergeBuildRubbish::open(*parent(), coins, whileHere([this] { show(track::index()); }));
            held = nullptr; // from now on the popup keeps it back
        });
    }
    offer();
    button("back_button")->setVisible(false); // until it has landed: a second tap would close the room

    const auto flying = create<Sprite>(picture(item));
    const Point begins = ownPoint(from), ends = ownPoint(thing(which)->worldPosition());
    const Point top{(begins.x + ends.x) / 2, std::max(begins.y, ends.y) + 200};
    flying->setPosition(begins);
    flying->setScale(0.7f);
    add(flying, 1);
    flying->run(sequence({together({ease(Ease::sineIn, bezierTo(flies, top, top, ends)),
                                    sequence({wait(flies - goes), scaleTo(goes, 0)})}),
                          call([this, which] { settle(which); }), removeSelf()}));
}

/// It stands in its place.
void MergeBuildTrack::settle(int which) {
    if (which >= int(track::things(shown).size())) return;
    updateHealthily();
    const auto built = thing(which);
    const float size = built->scale().x;
    built->run(sequence({fadeIn(stands / 3), scaleTo(stands / 3, size / 2), scaleTo(stands / 3, size)}));
    after(stands, [this] { teach(); });
}

void MergeBuildTrack::teach() {
    const auto guide = LayerGuide::instance;
    const auto known = storedUnder("merge_build_guide");
    if (!guide || isClosing() || guide->visible() || !isInFront()) return;
    if (!ready.empty() && guide->tryShow(known, 1, itsThing, {button(res::action_button)})) return;
    if (track::built(shown)) guide->tryShow(known, 2, itsPrize, {find(panel, "place", res::prize)}, [] {});
}
