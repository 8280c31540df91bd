#include "farm/map/ChapterLand.h"

#include <utility>

#include "Young/Effects.h"
#include "Young/Sound.h"
#include "engine/audio/Audio.h"
#include "engine/core/Stage.h"
#include "engine/graphics/Sprite.h"
#include "engine/layout/Layout.h"
#include "farm/model/ChapterTables.h"
#include "made/names/farm_map.h"
#include "shell/Find.h"

using namespace engine;

namespace {

struct Look {
    int layout;
    const char* folder; // of its figures and their sounds
};
constexpr Look looks[farm::chapterCount] = {
    {res::farm_meadow, "hon_bang/hon_light/"},  {res::farm_vineyard, "hon_bang/hon_fractal/"},
    {res::farm_railway, "hon_bang/hon_metre/"}, {res::farm_seaside, "hon_bang/hon_item/"},
    {res::farm_harbour, "hon_bang/hon_corba/"},
};

/// The corners of all pictures that are to be seen below a node.
void span(const Node& node, const Transform& parent, Point& least, Point& most) {
    if (!node.visible()) return;
    const Transform own = parent * node.toParent();
    if (dynamic_cast<const Sprite*>(&node)) {
        const Size size = node.size();
        for (const Point corner : {Point{0, 0}, {size.width, 0}, {0, size.height}, {size.width, size.height}}) {
            const Point at = own(corner);
            least = {std::min(least.x, at.x), std::min(least.y, at.y)};
            most = {std::max(most.x, at.x), std::max(most.y, at.y)};
        }
    }
    for (const auto& child : node.children()) span(*child, own, least, most);
}

/// What was made long ago will soon be seen: its pictures may have left the GPU.
void readAhead(const Node& node) {
    const auto* sprite = dynamic_cast<const Sprite*>(&node);
    if (sprite && sprite->picture()) pictures::find(sprite->picture()->name);
    for (const auto& part : node.children()) readAhead(*part);
}

constexpr float placeReach = 430, fieldReach = 640;
constexpr Seconds sweeping = 1.6f, drive = 16.66f; // the red car leaves so often

} // namespace

bool ChapterLand::init(int chapter, int built, const std::function<void()>& harvest,
                       const std::function<void(FarmFactoryType)>& openFactory) {
    number = chapter;
    land = layout::load(PartName(looks[chapter].layout));
    add(land);
    for (const auto& part : land->children()) {
        if (std::dynamic_pointer_cast<Sprite>(part)) ground.push_back(part);
    }
    const farm::Chapter& plan = farm::chapters[chapter];
    for (int p = 0; p < plan.size(); p++) {
        Spot& spot = spots.emplace_back();
        spot.node = find(land, series(res::farm_place, p + 1));
        spot.name = plan.places[size_t(p)].name;
        spot.state = p < built ? State::built : State::bare;
        const bool second = p == plan.fields[1];
        spot.reach = second || p == plan.fields[0] ? fieldReach : placeReach;
        if (spot.reach == fieldReach)
            spot.field = std::make_unique<CropField>(spot.node, chapter * 2 + second, harvest);
        if (spot.field) spot.field->show(CropField::Stage::bare);
    }
    constexpr std::pair<int, int> signs[] = {{res::first_factory, res::first_factory_button},
                                             {res::second_factory, res::second_factory_button}};
    for (const size_t n : {0, 1}) {
        if (const auto factory = plan.factories[n].factory; factory != farm::noFactory)
            factories[n].emplace(find(land, signs[n].first), find<Button>(land, signs[n].second), factory, openFactory);
    }
    showFactories(built);
    return true;
}

void ChapterLand::see(const Rect& area) {
    constexpr float ahead = 400;
    const bool travels = std::exchange(seen, area) != area;
    for (const auto& part : ground) {
        const float x = part->position().x, reach = part->size().width / 2;
        const float away = std::max(area.x - x, x - area.x - area.width) - reach;
        part->setVisible(away < 0);
        if (travels && away >= 0 && away < ahead) readAhead(*part);
    }
    for (Spot& spot : spots) {
        const Point at = spot.node->position();
        const bool near = at.x > area.x - spot.reach && at.x < area.x + area.width + spot.reach;
        if (near && !spot.figure && !spot.field) make(spot);
        spot.node->setVisible(near);
        if (running() && spot.state != State::rising) spot.node->setRunning(near);
        if (near && spot.field && spot.state != State::bare) spot.field->sway(Stage::get().time());
    }
    for (auto& factory : factories)
        if (factory) factory->keepInSight();
}

Point ChapterLand::placeAt(int place) const {
    return spots[size_t(std::clamp(place, 0, places() - 1))].node->position();
}

void ChapterLand::make(Spot& spot) {
    spot.figure = create<Figure>(looks[number].folder + spot.name + "/figure.skel");
    find(spot.node, "figure")->add(spot.figure);
    if (const auto under = spot.node->child("sweep")) {
        spot.rubble = create<Figure>("hon_bang/hon_inorder/sweep.skel");
        under->add(spot.rubble);
    }
    spot.state == State::built ? live(spot) : spot.figure->setVisible(false);
}

/// No two figures live in step.
void ChapterLand::live(Spot& spot) {
    if (spot.rubble) spot.rubble->setVisible(false);
    spot.figure->setVisible(true);
    spot.figure->setSpeed(0.9f + 0.04f * float((&spot - spots.data()) % 6));
    spot.figure->play("idle", true);
    if (!spot.figure->has("step")) return;
    spot.figure->every(
        drive,
        [figure = spot.figure.get()](Seconds) {
            figure->play("step", false);
            figure->queue("idle", true);
        },
        "drive");
}

void ChapterLand::sound(const Spot& spot) const {
    if (PolygonSoundOn()) audio::play(looks[number].folder + spot.name + "/build.ogg");
}

Seconds ChapterLand::build(int place, bool swept) {
    Spot& spot = spots[size_t(place)];
    spot.state = State::rising;
    spot.node->setVisible(true);
    if (running()) spot.node->setRunning(true);
    if (spot.field) {
        sound(spot);
        return spot.field->plant();
    }
    if (!spot.figure) make(spot);
    readAhead(*spot.figure);
    const auto rise = [this, &spot] {
        if (spot.rubble) spot.rubble->setVisible(false);
        sound(spot);
        spot.figure->setVisible(true);
        spot.figure->setSpeed(1);
        spot.figure->play("build", false);
    };
    const Seconds first = swept && spot.rubble ? sweeping : 0;
    if (first > 0) {
        playSoundHelp("quillmoor_bur_rim");
        spot.rubble->play("animation", false);
        spot.figure->after(first, rise);
    } else {
        rise();
    }
    return first + spot.figure->lasts("build");
}

void ChapterLand::finish(int place) {
    Spot& spot = spots[size_t(place)];
    spot.state = State::built;
    if (spot.field) return spot.field->show(CropField::Stage::ripe);
    if (!spot.figure) return;
    spot.figure->stopActions(); // the sweeping that it waits for
    live(spot);
}

void ChapterLand::clear(int place) {
    Spot& spot = spots[size_t(place)];
    spot.state = State::bare;
    if (spot.field) return spot.field->show(CropField::Stage::bare);
    if (spot.figure) spot.figure->setVisible(false);
}

CropField* ChapterLand::field(int n) const {
    const Spot& spot = spots[size_t(farm::chapters[number].fields[n])];
    return spot.state == State::bare ? nullptr : spot.field.get();
}

void ChapterLand::growCrops(CropField::Stage stage, bool atOnce) {
    for (const int n : {0, 1}) {
        CropField* const crops = field(n);
        if (crops) atOnce ? crops->show(stage) : crops->become(stage);
    }
}

void ChapterLand::showFactories(int built) {
    for (const size_t n : {0, 1})
        if (factories[n]) factories[n]->show(built >= farm::chapters[number].factories[n].built);
}

void ChapterLand::hideFactory(int n) {
    if (auto& factory = factories[size_t(n)]) factory->show(false);
}

void ChapterLand::refreshFactories() {
    for (auto& factory : factories)
        if (factory) factory->refresh();
}

NodePtr ChapterLand::factoryButton(int n) const {
    const auto& factory = factories[size_t(n)];
    return factory ? factory->button() : nullptr;
}

NodePtr ChapterLand::icon(int chapter, int place, Size box) {
    const farm::Chapter& plan = farm::chapters[chapter];
    const auto holder = create<Node>();
    NodePtr shown;
    if (place == plan.fields[0] || place == plan.fields[1]) {
        shown = create<Sprite>(CropField::picture(chapter * 2 + (place == plan.fields[1])));
    } else {
        shown = create<Figure>(looks[chapter].folder + std::string(plan.places[size_t(place)].name) + "/figure.skel");
    }
    holder->add(shown);
    Point least{1e6f, 1e6f}, most{-1e6f, -1e6f};
    span(*shown, {}, least, most);
    const Point size = most - least;
    if (size.x <= 0 || size.y <= 0) return holder;
    const float scale = std::min(box.width / size.x, box.height / size.y);
    shown->setScale(scale);
    shown->setPosition(shown->position() - (least + size * 0.5f) * scale);
    return holder;
}
