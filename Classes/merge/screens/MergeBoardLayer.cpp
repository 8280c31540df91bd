#include "merge/screens/MergeBoardLayer.h"

#include <algorithm>

#include "Young/Effects.h"
#include "Young/Random.h"
#include "Young/Sound.h"
#include "engine/layout/Figure.h"
#include "merge/rules/BuildTrack.h"
#include "player/CoinsService.h"

using namespace engine;
using namespace merge;

namespace {

/// More than a change of places.
bool makesMore(int from, int to) {
    const Fit fits = to == nowhere ? Fit::no : fit(from, to);
    return fits == Fit::merges || fits == Fit::copies || fits == Fit::feeds;
}

} // namespace

bool MergeBoardLayer::init(const NodePtr& place) {
    grid = addGrid(place, columns, rows, "merge/cell.csb");
    for (int i = 0; i < cells; i++) things.emplace_back(grid->cell(i));
    for (auto [node, file] : {std::pair{&frame, "merge/selected.csb"}, {&shine, "merge/twin.csb"}}) {
        const auto figure = create<Figure>(file);
        figure->play("idle", true);
        figure->setVisible(false);
        grid->add(figure, -1);
        *node = figure;
    }
    grid->listen({.began = [this](const Touch& touch) { return pick(touch); },
                  .moved = [this](const Touch& touch) { drag(touch); },
                  .ended = [this](const Touch& touch) { letGo(touch); },
                  .cancelled = [this](const Touch&) { putBack(); }});
    instance = this;
    merge::refresh();
    refresh();
    on(changed, [this] { refresh(); });
    on(track::changed, [this] { // the picture wants other things now
        for (size_t i = 0; i < things.size(); i++) things[i].show(shown[i]);
    });
    every(1, [this](Seconds) {
        merge::refresh();
        for (MergeItemNode& thing : things) thing.refresh();
        pulse();
    });
    return true;
}

void MergeBoardLayer::onExit() {
    if (instance == this) instance = nullptr;
}

/// What has changed is shown as it is; who knows how it came about lets it move.
void MergeBoardLayer::refresh() {
    const Things& now = merge::things();
    for (int i = 0; i < cells; i++) {
        const Thing &before = shown[size_t(i)], &there = now[size_t(i)];
        if (there == before) continue;
        if (i == held) putBack();
        // Paid for, or its time is over; else it only floats somewhere else.
        if (before.bursts && !there.bursts && !std::ranges::count(now, before)) things[size_t(i)].pop();
        things[size_t(i)].show(there);
    }
    shown = now;
    if (chosen != nowhere && !now[size_t(chosen)]) select(nowhere);
}

void MergeBoardLayer::select(int cell) {
    chosen = cell;
    frame->setVisible(cell != nowhere);
    if (cell != nowhere) frame->setPosition(grid->middle(cell));
    if (onSelect) onSelect(cell);
}

// ---- The finger

bool MergeBoardLayer::pick(const Touch& touch) {
    const int cell = grid->under(touch.at);
    if (held != nowhere || cell == Grid::nowhere || !at(cell)) return false;
    held = cell;
    dragging = false;
    things[size_t(cell)].hold({0, 0});
    return true;
}

void MergeBoardLayer::drag(const Touch& touch) {
    constexpr float slack = 16; // of a thumb that only taps: a millimetre and a half on a phone
    if (held == nowhere) return;
    const Point moved = grid->ownPoint(touch.at) - grid->ownPoint(touch.start);
    things[size_t(held)].hold(moved);
    if (!dragging && moved.length() < slack) return;
    if (!dragging) playSoundHelp("quillmoor_els_capital");
    dragging = true;
    frame->setVisible(false);
    const int to = grid->under(touch.at);
    if (beside) to == nowhere ? beside->hover(touch.at, held) : beside->leave();
    lightUp(makesMore(held, to) ? to : nowhere);
}

void MergeBoardLayer::lightUp(int twin) {
    if (twin != nowhere) shine->setPosition(grid->middle(twin));
    shine->setVisible(twin != nowhere);
}

void MergeBoardLayer::letGo(const Touch& touch) {
    if (held == nowhere) return;
    const int to = grid->under(touch.at);
    lightUp(nowhere);
    if (beside) beside->leave();
    if (!dragging || to == held) return tap();
    if (to != nowhere) return drop(to);
    const int from = std::exchange(held, nowhere);
    const MergeItemData item = at(from).item;
    if (beside && beside->take(touch.at, from)) {
        sink(item, from);
        return select(nowhere);
    }
    things[size_t(from)].come(things[size_t(from)].at());
    select(from);
}

/// Into the storage, where the finger has left it.
void MergeBoardLayer::sink(MergeItemData item, int from) {
    constexpr Seconds sinks = 0.3f;
    const auto stored = create<Sprite>(picture(item));
    stored->setPosition(grid->middle(from) + things[size_t(from)].at());
    stored->run(sequence({scaleTo(sinks, 0), removeSelf()}));
    grid->add(stored, 3);
    things[size_t(from)].rest();
    playSoundHelp("quillmoor_deb_bloom");
}

/// Something else has happened meanwhile.
void MergeBoardLayer::putBack() {
    if (held == nowhere) return;
    things[size_t(held)].rest();
    held = nowhere;
    lightUp(nowhere);
    if (beside) beside->leave();
    select(chosen);
}

void MergeBoardLayer::drop(int to) {
    const int from = std::exchange(held, nowhere);
    const Point where = things[size_t(from)].at();
    const Thing there = at(to);
    const Drop done = merge::drop(from, to);
    MergeItemNode &left = things[size_t(from)], &now = things[size_t(to)];
    switch (done.what) {
        case Fit::no:
            left.come(where);
            return select(from);
        case Fit::moves:
            there ? left.come(way(to, from)) : left.rest();
            now.come(where + way(from, to));
            break;
        case Fit::copies:
            left.come(where);
            break;
        case Fit::feeds:
            left.rest();
            break;
        case Fit::merges:
            idle = 0;
            left.rest();
            now.grow(there.item);
            playSoundHelp("quillmoor_cag_laser");
            break;
    }
    if (done.twin == nowhere) return select(to);
    things[size_t(done.twin)].leap(way(to, done.twin));
    select(done.twin);
}

void MergeBoardLayer::tap() {
    const int cell = std::exchange(held, nowhere);
    things[size_t(cell)].come(things[size_t(cell)].at());
    if (cell != chosen) return select(cell);
    const Point from = grid->cell(cell)->worldPosition();
    const Given given = use(cell);
    if (given.coins) CoinsService::flyCoins(*this, ownPoint(from), ownPoint(CoinsService::endPos), given.coins);
    if (given.item) things[size_t(given.cell)].leap(way(cell, given.cell));
    if (chosen == cell) select(cell);
}

// ---- By themselves

void MergeBoardLayer::arrive(const std::vector<Placed>& placed, const std::vector<Point>& from) {
    constexpr Seconds apart = 0.1f;
    Seconds delay = 1 / 3.f;
    for (size_t i = 0; i < placed.size(); i++) {
        const int cell = placed[i].cell;
        things[size_t(cell)].leap(grid->cell(cell)->ownPoint(from[std::min(i, from.size() - 1)]), delay);
        after(delay + MergeItemNode::leaps, [this, where = grid->middle(cell)] {
            addGladEffect(*grid, "ski/quillmoor_awa_bearborn.plist", where, {0.5f, 0.5f}, 0.4f);
        });
        delay += apart;
    }
}

/// Who hasn't merged anything for a while sees two that belong together, some times.
void MergeBoardLayer::pulse() {
    constexpr int thinks = 5, times = 5;
    if (held != nowhere) return;
    if (++idle == thinks) {
        hints = times;
        idle = 0;
    }
    if (!hints || idle % 2 == 0) return;
    hints--;
    const auto pairs = twins();
    if (pairs.empty()) return;
    const auto [one, other] = pairs[size_t(chance::below(int(pairs.size())))];
    things[size_t(one)].nudge();
    things[size_t(other)].nudge();
}
