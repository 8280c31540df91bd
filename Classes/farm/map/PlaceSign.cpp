/*
 * Drives the one sign that already stands in the map's layout and moves it from place to place.
 * The constructor looks up its parts and starts the endless turning of the light; open() fills in
 * position, tool and cost and then plays the opening, close() plays the way back. Whether the
 * light shows is decided when light() is called, so it has to be called again when the player's
 * stars change.
 */
#include "farm/map/PlaceSign.h"

#include "Young/Effects.h"
#include "Young/Sound.h"
#include "engine/graphics/Sprite.h"
#include "engine/layout/Figure.h"
#include "farm/model/FarmProgress.h"
#include "made/names/farm_map.h"
#include "made/names/parts.h"
#include "shell/Find.h"

using namespace engine;

namespace {

constexpr float leftmost = -1860, rightmost = 2000; // further out the hub's icons stand over the land's edges

const char* toolFor(farm::Kind kind) {
    switch (kind) {
        case farm::Kind::house:
            return "review/backup/attr_bang.png";
        case farm::Kind::animal:
            return "review/backup/attr_and.png";
        case farm::Kind::plant:
            return "review/backup/attr_light.png";
        case farm::Kind::person:
            return "review/backup/attr_translate.png";
        case farm::Kind::thing:
            // Leaves the switch for the picture below, which also serves a value outside the enum.
            break;
    }
    return "review/backup/attr_twentyfirst.png";
}

} // namespace

PlaceSign::PlaceSign(const NodePtr& s, std::function<void()> press)
    : sign(s), opening(nodeRunActual(sign, PartName(res::build_sign_layout), 0, 0, false)) {
    const NodePtr body = sign->children().empty() ? sign : sign->children().front();
    affordable = find(body, res::affordable);
    affordable->run(forever(rotateBy(8, 360)));
    hammer = find<Button>(body, res::build_button);
    cost = find<Text>(hammer, "star", res::star_cost);
    hammer->onPress(std::move(press));
}

void PlaceSign::open(const farm::Place& place, Point at) {
    playSoundHelp("quillmoor_equ_more");
    sign->setVisible(true);
    sign->setPosition(std::clamp(at.x, leftmost, rightmost), at.y);
    find<Sprite>(hammer, "tool")->setPicture(toolFor(place.kind));
    cost->setString(std::to_string(place.stars));
    light();
    opening->play("opens");
}

void PlaceSign::close() {
    opening->play("closes");
}

void PlaceSign::light() {
    affordable->setVisible(FarmProgress::canBuild());
}

void PlaceSign::point(bool on) {
    // The figure is made at the first point(true) and then kept; point(false) before that does
    // nothing.
    if (on && !hand) {
        const auto figure = create<Figure>("hon_rowset/hon_illinois/dq_doily_beenies.skel");
        figure->play("animation", true);
        figure->setPosition(0, 190);
        sign->add(figure, 1);
        hand = figure;
    }
    if (hand) hand->setVisible(on);
}
