#include "merge/screens/MergeItemNode.h"

#include "made/names/shell.h"
#include "merge/rules/BuildTrack.h"
#include "player/ItemService.h"
#include "shell/Find.h"

using namespace engine;

namespace {

constexpr int front = 2;
constexpr Seconds turns = 9; // of the light behind the best chains
constexpr Seconds fills = 5 / 6.f;

} // namespace

MergeItemNode::MergeItemNode(const NodePtr& itsCell)
    : cell(itsCell),
      thing(find(cell, "thing")),
      light(find(thing, "light")),
      glow(find(thing, "glow")),
      needed(find(thing, "needed")),
      bubble(find(thing, "bubble")),
      feed(find(thing, "feed")),
      picture(find<Sprite>(thing, "picture")),
      clock(find<Sprite>(thing, "rest")) {}

void MergeItemNode::show(const merge::Thing& now) {
    const auto [type, level] = now.item;
    const bool same = now.item == shown.item;
    thing->setVisible(bool(now));
    if (!now) {
        shown = now;
        return;
    }
    if (!same) picture->setPicture(merge::picture(now.item));
    const bool fed = same && shown.hungry() && !now.hungry();
    shown = now;
    const bool hungry = now.hungry() && !now.closed;
    const bool lit = type == merge::vacation || type == merge::tasty;
    if (lit != light->visible()) lit ? light->run(forever(rotateBy(turns, 360))) : light->stopActions();
    light->setVisible(lit);
    glow->setVisible(now.charges);
    bubble->setVisible(now.bursts);
    feed->stopActions();
    feed->setVisible(hungry || fed);
    const auto bar = find<LoadingBar>(feed, res::bar);
    if (hungry)
        bar->setPercent(100.f * float(now.putIn[0] + now.putIn[1]) / float(merge::generator(now.item)->needed()));
    if (fed)
        feed->run(sequence({follow(fills, bar->percent(), 100, [bar](float so) { bar->setPercent(so); }), hide()}));
    needed->setVisible(!hungry && merge::track::wants(now.item));
    refresh();
}

void MergeItemNode::pop() {
    constexpr Seconds pops = 0.3f;
    const auto skin = create<Sprite>("merge/bubble.png");
    skin->run(sequence({fadeOut(pops), removeSelf()}));
    cell->add(skin, 1);
}

void MergeItemNode::refresh() {
    constexpr int steps = 8;
    const int left = shown.secondsToFull();
    clock->setVisible(left > 0);
    if (!left) return;
    const int done = steps * (merge::generator(shown.item)->rests - left) / merge::generator(shown.item)->rests;
    clock->setPicture("merge/rest_" + std::to_string(std::clamp(done, 0, steps)) + ".png");
}

/// Over its neighbours, until it lies still.
void MergeItemNode::inFront(Seconds lasts) {
    cell->stopActions();
    cell->setZ(front);
    cell->run(sequence({wait(lasts), call([node = cell.get()] { node->setZ(0); })}));
}

void MergeItemNode::hold(Point where) {
    constexpr float larger = 1.2f;
    if (cell->z() <= front) {
        cell->stopActions();
        thing->stopActions();
        cell->setZ(front + 1);
        thing->run(scaleTo(0.07f, larger));
    }
    thing->setPosition(where);
}

void MergeItemNode::rest() {
    cell->stopActions();
    thing->stopActions();
    cell->setZ(0);
    thing->setScale(1);
    thing->setPosition(0, 0);
}

void MergeItemNode::come(Point from) {
    constexpr Seconds moves = 0.15f, grows = 0.1f, settles = 0.07f;
    rest();
    inFront(moves + grows + settles);
    thing->setPosition(from);
    thing->run(
        sequence({together({moveTo(moves, {0, 0}), scaleTo(moves, 0.8f)}), scaleTo(grows, 1.1f), scaleTo(settles, 1)}));
}

void MergeItemNode::leap(Point from, Seconds delay) {
    constexpr Seconds settles = 0.2f;
    rest();
    inFront(delay + leaps + settles);
    thing->setPosition(from);
    thing->setScale(0);
    const Point control = ItemService::SilentlyControlPoint(from, {0, 0});
    thing->run(
        sequence({wait(delay), scaleTo(0, 0.2f),
                  together({bezierTo(leaps, control, control, {0, 0}), ease(Ease::sineOut, scaleTo(leaps, 1.1f))}),
                  scaleTo(settles, 1)}));
}

void MergeItemNode::grow(MergeItemData from) {
    constexpr Seconds goes = 0.1f, grows = 0.2f;
    rest();
    const auto old = create<Sprite>(merge::picture(from));
    old->setScale(picture->scale().x);
    old->run(sequence({scaleTo(goes, 0), removeSelf()}));
    cell->add(old, 1);
    thing->setScale(0);
    thing->run(sequence({wait(goes), scaleTo(grows, 1)}));
}

void MergeItemNode::nudge() {
    if (thing->actions()) return;
    const auto larger = [] { return sequence({scaleTo(0.2f, 1.2f), scaleTo(0.2f, 1)}); };
    thing->run(sequence({larger(), larger()}));
}
