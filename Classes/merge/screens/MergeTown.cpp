#include "merge/screens/MergeTown.h"

#include <algorithm>

#include "Young/Effects.h"
#include "engine/core/Log.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Widgets.h"
#include "made/names/boxes.h"
#include "made/names/cards.h"
#include "made/names/events.h"
#include "made/names/maze.h"
#include "made/names/merge.h"
#include "made/names/offers.h"
#include "made/names/shell.h"
#include "made/texts/features/merge.h"
#include "made/texts/merge_board.h"
#include "merge/rules/MergeConfig.h"
#include "merge/rules/MergePass.h"
#include "merge/screens/ItemInfoPopup.h"
#include "merge/screens/LayerMergePass.h"
#include "merge/screens/MergeBuildTrack.h"
#include "merge/screens/MergeOrders.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;
using namespace merge;

namespace {

/// Three streets, the largest pieces at the back; what makes a piece greater stands in its place.
Point placeOf(int piece, int count) {
    constexpr float wide = 900, streets[] = {60, -40, -140};
    const int inStreet = (count + 2) / 3, street = piece / inStreet;
    const int here = std::min(inStreet, count - street * inStreet);
    return {wide * ((float(piece % inStreet) + 0.5f) / float(here) - 0.5f), streets[street]};
}

} // namespace

void MergeBuildTrackV2::open(Node& over) {
    openPopup<MergeBuildTrackV2>(over, 0, "LayerMergeTown");
}

bool MergeBuildTrackV2::init() {
    if (!MergeRoom::init(res::merge_town, txt::merge::build)) return false;
    setTextFloor(text(res::message), txt::merge_build_help_tap, 2);
    onPress(button("previous_button"), [this] { show(shown - 1); });
    onPress(button(res::next_button), [this] { show(shown + 1); });
    setTextFloor(text("planes_button", "Text"), txt::merge::rewards);
    setTextFloor(text("pass_button", "Text"), txt::merge::pass);
    setTextFloor(text("orders_button", "Text"), txt::merge::orders);
    onPress(button("planes_button"), [this] { openPopup<LayerMonkeyPlaneBoy>(*parent(), 1, "LayerMergePlanes"); });
    onPress(button("toggle_button"), [] { map::showPlanes(!map::planesShown()); });
    onPress(button("pass_button"), [this] { LayerMergePass::open(*parent()); });
    onPress(button("orders_button"), [this] { MergeOrders::open(*parent()); });
    show(map::phase());
    for (const char* event : {map::changed, map::planesChanged, pass::changed})
        on(event, [this] { updateHealthily(); });
    everySecond([this] {
        setTimeLeft(find(panel, res::countdown), MergeConfig::secondsLeft());
        updateHealthily();
    });
    return true;
}

void MergeBuildTrackV2::show(int phase) {
    phase = std::clamp(phase, 0, map::phases - 1);
    if (phase == shown) return;
    const auto holder = find(panel, res::holder);
    holder->removeChildren();
    shown = phase;
    frame = create<Sprite>(format("merge/picture%d.png", phase));
    holder->add(frame);
    pieces.clear();
    const auto& all = map::pieces(phase);
    for (int i = 0; i < int(all.size()); i++) {
        const int place = all[size_t(i)].base >= 0 ? all[size_t(i)].base : i;
        pieces.push_back(layout::load("merge/town_piece.csb"));
        pieces.back()->setAnchor({0.5f, 0.5f});
        pieces.back()->setPosition(placeOf(place, map::size(phase)));
        holder->add(pieces.back());
        onPress(
            find<Button>(pieces.back(), "button"), [this, i] { press(i); }, nullptr);
        onPress(find<Button>(pieces.back(), "plane"), [this, i] { takePlanes(i); });
    }
    title(MergeBuildTrack::nameOf(phase));
    updateHealthily();
}

void MergeBuildTrackV2::updateHealthily() {
    for (int i = 0; i < int(pieces.size()); i++) fill(i);
    const int count = map::size(shown), built = map::built(shown);
    find<LoadingBar>(panel, res::track, res::bar)->setPercent(100.f * float(built) / float(count));
    setTextFloor(text(res::tally), std::to_string(built) + "/" + std::to_string(count));
    setAmount(find(panel, res::prize), map::reward(shown));
    button("previous_button")->setVisible(shown > 0);
    button(res::next_button)->setVisible(shown < map::phases - 1);
    const auto badge = [this](const char* door, int waits) {
        find(button(door), res::icon_badge)->setVisible(waits > 0);
        setTextFloor(find<Text>(button(door), res::icon_badge, "Text"), std::to_string(waits));
    };
    badge("planes_button", map::canTakeReward());
    button("toggle_button")->setOpacity(map::planesShown() ? 255 : 120);
    badge("pass_button", pass::waiting());
    badge("orders_button", townOrders.hasReady());
}

void MergeBuildTrackV2::fill(int i) const {
    constexpr float usual = 1.35f, greater = 1.6f;
    constexpr int shadow = 80;
    const auto& piece = map::pieces(shown)[size_t(i)];
    const auto& node = pieces[size_t(i)];
    const bool built = map::isBuilt(shown, i), offered = map::isOffered(shown, i), makesGreater = piece.base >= 0;
    node->setVisible(!makesGreater || built || offered);
    const auto thing = find<Sprite>(node, "button", res::picture);
    const auto& base = makesGreater ? map::pieces(shown)[size_t(piece.base)] : piece;
    thing->setPicture(picture(base.needs[0].item));
    thing->setVisible(built || !makesGreater);
    thing->setScale(makesGreater ? greater : usual);
    thing->setColour(built ? Colour{255, 255, 255} : Colour{20, 40, 80});
    thing->setOpacity(built ? 255 : shadow);
    find<Button>(node, "button")->setEnabled(offered);
    find(node, "hammer")->setVisible(offered);
    find(node, "hammer")->setOpacity(map::canBuild(shown, i) ? 255 : 130);
    find(node, "needs")->setVisible(offered);
    for (int need = 0; need < 2; need++) {
        const auto sign = find<Sprite>(node, "needs", format("need%d", need));
        sign->setVisible(need < int(piece.needs.size()));
        if (sign->visible()) sign->setPicture(picture(piece.needs[size_t(need)].item));
    }
    const int planes = map::planesAt(shown, i), wait = map::secondsToPlane(shown, i);
    const auto plane = find<Button>(node, "plane");
    plane->setVisible(planes > 0 && map::planesShown());
    plane->setUsable(!wait);
    setTextFloor(find<Text>(plane, "Text"), wait ? std::to_string(wait / 60 + 1) + "m" : format("+%d", planes));
}

/// Builds it; or shows what it needs.
void MergeBuildTrackV2::press(int piece) {
    if (!map::canBuild(shown, piece)) {
        const auto& needs = map::pieces(shown)[size_t(piece)].needs;
        return ItemInfoPopup::open(*parent(), needs[0].item);
    }
    const map::Built done = map::build(shown, piece);
    if (!done.done) return;
    playSoundHelp("quillmoor_ter_parser");
    const auto& node = pieces[size_t(piece)];
    node->setScale(0.4f);
    node->run(ease(Ease::backOut, scaleTo(0.4f, 1)));
    addGladEffect(*find(panel, res::holder), "ski/quillmoor_awa_bearborn.plist", node->position(), {0.5f, 0.5f}, 1);
    if (!done.coins) return;
    std::vector<Item> won{{item::coins, done.coins}};
    after(0.9f, [this, reward = won[0]] {
        openPopup<ProcessMergeBuildRubbish>(*parent(), 0, "LayerMergeBuildDone", reward, heldBack(reward));
        show(map::phase());
    });
}

void MergeBuildTrackV2::takePlanes(int piece) {
    if (!map::takePlanes(shown, piece)) return;
    playSoundHelp(sounds::itemsFly);
    const auto flying = create<Sprite>("merge/plane.png");
    flying->setPosition(ownPoint(pieces[size_t(piece)]->worldPosition()));
    flying->run(sequence({moveTo(0.6f, ownPoint(button("planes_button")->worldPosition())), removeSelf()}));
    add(flying, 1);
}

// ---- What planes lead to

bool LayerMonkeyPlaneBoy::init() {
    if (!Popup::init(res::merge_planes)) return false;
    title(txt::merge::rewards);
    setTextFloor(text(res::message), txt::merge::planes_help);
    label(res::action_button, txt::merge::take);
    onPress(res::close_button, [this] { close(); });
    onPress(
        res::action_button,
        [this] {
            const Item won = map::takeReward();
            if (won.count) flyToPurse(*this, find(panel, "stop0"), won);
        },
        sounds::confirm);
    on(map::planesChanged, [this] { updateHealthily(); });
    updateHealthily();
    return true;
}

void LayerMonkeyPlaneBoy::updateHealthily() {
    constexpr int stops = 5;
    for (int i = 0; i < stops; i++) {
        const map::Stop stop = map::stop(map::nextStop() + i);
        setReward(find(panel, format("stop%d", i), res::prize), stop.reward);
        setAmount(find(panel, format("stop%d", i), res::badge), stop.planes);
    }
    setAmount(find(panel, res::held), map::planes());
    button(res::action_button)->setUsable(map::canTakeReward());
}
