#include "merge/screens/TownMap.h"

#include <algorithm>
#include <cmath>

#include "Young/Effects.h"
#include "Young/Sound.h"
#include "engine/core/Log.h"
#include "engine/graphics/Sprite.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "made/names/parts.h"
#include "merge/rules/Planes.h"
#include "player/Rewards.h"
#include "shell/Amounts.h"
#include "shell/Find.h"
#include "shell/Texts.h"

using namespace engine;
using namespace merge;

namespace {

constexpr float apart = 1160, high = 840; // islands; and how much room they take
constexpr float zooms[] = {0.34f, 0.8f, 1.2f};
constexpr int inRow = 5, signZ = 100;

/// Of an island's 25 plots those in the middle are built first; a monument stands on the very middle one.
constexpr int order[] = {13, 17, 7, 11, 16, 18, 6, 8, 22, 14, 2, 10, 23, 19, 21, 15, 9, 1, 3, 5, 24, 20, 4, 0};

Point middleOf(int plot) {
    const float row = float(plot / inRow), column = float(plot % inRow);
    return {100 * (column - row), 200 - 50 * (column + row)};
}

Point middleOfQuarter(int phase) {
    constexpr float swings = 24;
    return {apart * (float(phase) + 0.5f), phase % 2 ? -swings : swings};
}

/// What makes this piece greater; -1 when nothing does.
int greaterOf(int phase, int plot) {
    const auto& all = map::pieces(phase);
    const auto found = std::ranges::find(all, plot, &map::Piece::base);
    return found == all.end() ? -1 : int(found - all.begin());
}

} // namespace

bool TownMap::init(const std::shared_ptr<ScrollView>& itsWindow) {
    window = itsWindow;
    window->setDirections(true, true);
    land = create<Node>();
    window->inner()->add(land);
    for (int phase = 0; phase < map::phases; phase++) {
        Quarter& quarter = quarters[size_t(phase)];
        quarter.ground = create<Node>();
        quarter.ground->setPosition(middleOfQuarter(phase));
        land->add(quarter.ground);
        const auto island = create<Sprite>(format("merge/quarter%d.png", phase));
        island->setPosition(0, -40);
        quarter.ground->add(island);
        if (phase <= map::phase()) {
            settle(phase);
            continue;
        }
        constexpr float size = 1.15f;
        quarter.clouds = create<Node>();
        for (const float side : {-1.f, 1.f}) {
            const auto cloud = create<Sprite>("merge/clouds.png");
            cloud->setPosition(side * 130, 20 + side * 50);
            cloud->setScale(side * size, size);
            quarter.clouds->add(cloud);
        }
        quarter.ground->add(quarter.clouds, signZ);
    }
    place(middleOfQuarter(map::phase()));
    window->onScroll([this] { onMoved(); });
    every(1, [this](Seconds) { refresh(); });
    return true;
}

/// Houses stand on their plots, and trees on the others.
void TownMap::settle(int phase) {
    Quarter& quarter = quarters[size_t(phase)];
    const int count = map::size(phase);
    for (int i = 0; i < int(std::size(order)); i++) {
        const int plot = order[i];
        const int depth = 1 + plot / inRow + plot % inRow; // what stands farther back is drawn first
        if (i >= count) {
            const auto tree = create<Sprite>(format("merge/green_%d.png", phase));
            tree->setPosition(middleOf(plot) + Point{0, 32});
            tree->setScale(depth > inRow ? 0.72f : 1); // it hides no house
            quarter.ground->add(tree, depth);
            continue;
        }
        const auto node = layout::load("merge/town_piece.csb");
        node->setPosition(middleOf(plot));
        quarter.ground->add(node, depth);
        quarter.plots.push_back(node);
        quarter.calls.push_back(layout::timeline("merge/town_piece.csb"));
        node->run(quarter.calls.back());
        find<Button>(node, "button")->onPress([this, phase, i] { touch(phase, i); });
        find<Button>(node, "plane")->onPress([this, phase, i] { onPlanes(phase, greaterOf(phase, i)); });
        fill(phase, i);
    }
}

void TownMap::touch(int phase, int plot) const {
    const int greater = greaterOf(phase, plot);
    if (map::isOffered(phase, plot)) return onSite(phase, plot);
    if (greater >= 0 && map::isOffered(phase, greater)) onSite(phase, greater);
}

NodePtr TownMap::piece(int phase, int piece) const {
    const int base = map::pieces(phase)[size_t(piece)].base;
    return quarters[size_t(phase)].plots[size_t(base >= 0 ? base : piece)];
}

void TownMap::refresh() {
    for (int phase = 0; phase < map::phases; phase++)
        for (int plot = 0; plot < int(quarters[size_t(phase)].plots.size()); plot++) fill(phase, plot);
}

void TownMap::fill(int phase, int plot) const {
    constexpr int colours = 8;
    constexpr float low = 32, tall = 52, roof = 92, tallRoof = 140; // from the plot's middle
    const auto& node = quarters[size_t(phase)].plots[size_t(plot)];
    const int greater = greaterOf(phase, plot);
    const bool built = map::isBuilt(phase, plot), great = greater >= 0 && map::isBuilt(phase, greater);
    const bool site = map::isOffered(phase, plot), grows = greater >= 0 && map::isOffered(phase, greater);
    const MergeItemData item = map::pieces(phase)[size_t(plot)].needs[0].item;

    const auto house = find<Sprite>(node, "button", "house");
    house->setVisible(built);
    if (built) house->setPicture(format(great ? "merge/tall_%d.png" : "merge/house_%d.png", item.type % colours));
    house->setPosition(0, great ? tall : low);
    const auto sign = find<Sprite>(node, "button", res::picture);
    sign->setVisible(built);
    if (built) sign->setPicture(picture(item));
    sign->setPosition(0, great ? tallRoof : roof);

    find(node, "button", "site")->setVisible(site);
    find<Button>(node, "button")->setEnabled(site || grows);
    const auto hammer = find(node, "hammer");
    hammer->setVisible(site || grows);
    hammer->setPosition(0, grows ? roof + 76 : 118);
    const bool can = (site && map::canBuild(phase, plot)) || (grows && map::canBuild(phase, greater));
    find<Sprite>(hammer)->setPicture(can ? "ui/round_green.png" : "ui/round_grey.png");
    const bool waits = showPlanes(phase, plot) || can;
    const auto& calls = quarters[size_t(phase)].calls[size_t(plot)];
    if (waits && !calls->playing()) calls->play("calls", true);
    if (!waits) calls->hold(0);
}

/// Says whether the player can take them.
bool TownMap::showPlanes(int phase, int plot) const {
    const auto& node = quarters[size_t(phase)].plots[size_t(plot)];
    const int greater = greaterOf(phase, plot), waiting = greater < 0 ? 0 : planes::at(phase, greater);
    const auto button = find<Button>(node, "plane");
    button->setVisible(waiting && planes::shown());
    if (!button->visible()) return false;
    const int wait = planes::secondsLeft(phase, greater);
    button->setEnabled(!wait);
    find(button, "art")->setOpacity(wait ? 130 : 255);
    setTextFloor(find<Text>(button, "Text"), wait ? ReviewTimeString(wait) : "+" + std::to_string(waiting));
    return !wait;
}

Seconds TownMap::build(int phase, int which) {
    constexpr int frames = 155;
    constexpr Seconds takes = frames / 60.f;
    const auto plot = piece(phase, which);
    plot->setVisible(false);
    showOneShotLayout(*plot->parent(), "merge/town_work.csb", plot->position(), frames, 0)->setZ(plot->z());
    playSoundHelp("quillmoor_fou_woman");
    after(takes, [plot] {
        const auto house = find(plot, "button");
        plot->setVisible(true);
        house->setScale(0);
        house->run(sequence({scaleTo(0.3f, 1.05f), scaleTo(0.2f, 1)}));
        playSoundHelp("quillmoor_ter_parser");
    });
    return takes;
}

void TownMap::open(int phase) {
    constexpr Seconds parts = 1.1f;
    Quarter& quarter = quarters[size_t(phase)];
    if (!quarter.plots.empty()) return;
    settle(phase);
    if (!quarter.clouds) return;
    for (const auto& cloud : quarter.clouds->children())
        cloud->run(together({ease(Ease::sineIn, moveBy(parts, {cloud->scale().x * 700, 60})), fadeOut(parts)}));
    quarter.clouds->after(parts, [clouds = quarter.clouds.get()] { clouds->remove(); });
    quarter.clouds = nullptr;
}

void TownMap::show(const NodePtr& sign, int phase, int which) {
    constexpr float highest = 440, beside = 210; // on the screen: no title lies over it
    if (!sign->parent()) land->add(sign, signZ);
    const bool house = map::isBuilt(phase, which) || map::pieces(phase)[size_t(which)].base >= 0;
    Point at = piece(phase, which)->worldPosition() + Point{0, (house ? 190 : 110) * zoomed() + 100};
    if (at.y > highest) at = {at.x + (at.x < window->size().width / 2 ? beside : -beside), highest};
    sign->setPosition(land->ownPoint(at));
    sign->setScale(1 / zoomed());
}

// ---- Where one looks

float TownMap::zoomed() const {
    return zooms[step];
}

Point TownMap::middle() const {
    const Size seen = window->size();
    const Point inner = Point{seen.width / 2, seen.height / 2} - window->innerPosition() - land->position();
    return inner * (1 / zoomed());
}

int TownMap::inMiddle() const {
    return std::clamp(int(std::floor(middle().x / apart)), 0, map::phases - 1);
}

void TownMap::place(Point where) {
    constexpr float up = 10;
    const Size seen = window->size(), size{apart * map::phases * zoomed(), high * zoomed()};
    const float beside =
        std::max(seen.width - apart * zoomed(), 0.f); // so that the first and the last reach the middle
    land->setScale(zoomed());
    window->setInnerSize({size.width + beside, size.height});
    const Size inner = window->inner()->size();
    land->setPosition((inner.width - size.width) / 2, inner.height / 2 + up);
    window->setInnerPosition(Point{seen.width / 2, seen.height / 2} - land->position() - where * zoomed());
}

bool TownMap::canZoom(int by) const {
    return step + by >= 0 && step + by < int(std::size(zooms));
}

bool TownMap::zoom(int by) {
    if (!canZoom(by)) return false;
    const Point where = middle();
    step += by;
    place(where);
    return true;
}

void TownMap::look(int phase, Seconds lasts) {
    const Size seen = window->size(), inner = window->inner()->size();
    const float x = land->position().x + middleOfQuarter(phase).x * zoomed() - seen.width / 2;
    const float room = inner.width - seen.width;
    window->scrollToPercent(room > 0 ? std::clamp(100 * x / room, 0.f, 100.f) : 0, 50, lasts);
}
