#include "merge/screens/MergeBuildScreen.h"

#include <algorithm>

#include "Young/Effects.h"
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

constexpr int buttons = 3; // what can be built at once: the large one and two beside it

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
    onPress(button("pictures_button"), [this] { MutexMergeLoopView::open(*parent(), [this](int i) { show(i); }); });
    onPress(res::help_button, [this] { openBuildHelp(*parent()); });
    for (int i = 0; i < buttons; i++)
        onPress(builder(i), nullptr, [this, i] {
            if (i < int(ready.size())) build(ready[size_t(i)]);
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
    constexpr int shadow = 46;
    const int count = int(track::things(shown).size()), done = track::built(shown);
    for (int i = 0; i < count; i++) {
        const bool built = track::isBuilt(shown, i);
        thing(i)->setColour(built ? Colour{255, 255, 255} : Colour{20, 40, 80});
        thing(i)->setOpacity(built ? 255 : shadow);
    }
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
            find<Sprite>(way, res::picture)->setPicture(picture(track::things(shown)[size_t(ready[size_t(i)])]));
    }
    const bool complete = track::built(shown) == int(track::things(shown).size());
    find(panel, "place", "done")->setVisible(complete);
    text("place", res::message)->setVisible(now && !complete && ready.empty());
    button("back_button")->setVisible(ready.empty());
}

void MergeBuildTrack::build(int which) {
    constexpr Seconds flies = 0.6f, looks = 0.9f;
    const MergeItemData item = track::things(shown)[size_t(which)];
    const auto from = button(res::action_button)->worldPosition();
    const track::Built done = track::build(which);
    if (!done.done) return updateHealthily();
    playSoundHelp(sounds::itemsFly);
    if (done.coins) {
        held = holdBack({item::coins, done.coins});
        tell(flies + looks, [this, coins = done.coins] {
            ProcessMergeBuildRubbish::open(*parent(), coins, whileHere([this] { show(track::index()); }));
            held = nullptr; // from now on the popup keeps it back
        });
    }
    offer();

    const auto flying = create<Sprite>(picture(item));
    const Point begins = ownPoint(from), ends = ownPoint(thing(which)->worldPosition());
    const Point top{(begins.x + ends.x) / 2, std::max(begins.y, ends.y) + 200};
    flying->setPosition(begins);
    add(flying, 1);
    flying->run(sequence(
        {ease(Ease::sineIn, bezierTo(flies, top, top, ends)), call([this, which] { settle(which); }), removeSelf()}));
}

/// It stands in its place.
void MergeBuildTrack::settle(int which) {
    constexpr Seconds grows = 0.16f, stands = 0.24f, looks = 0.9f;
    if (which >= int(track::things(shown).size())) return;
    updateHealthily();
    const auto built = thing(which);
    const float size = built->scale().x;
    built->setScale(size * 0.5f);
    built->run(sequence({scaleTo(grows, size * 1.15f), ease(Ease::backOut, scaleTo(stands, size))}));
    addGladEffect(*frame, "ski/quillmoor_awa_bearborn.plist", built->position(), {0.5f, 0.5f}, 1);
    after(looks, [this] { teach(); });
}

void MergeBuildTrack::teach() {
    const auto guide = LayerGuide::instance;
    const auto known = storedUnder("merge_build_guide");
    if (!guide || isClosing() || guide->visible() || !isInFront()) return;
    if (!ready.empty() && guide->tryShow(known, 1, itsThing, {button(res::action_button)})) return;
    if (track::built(shown)) guide->tryShow(known, 2, itsPrize, {find(panel, "place", res::prize)}, [] {});
}
