/*
 * Carries touches to the camera, and the camera to the nodes of the map, once each frame. It also
 * runs the one show that may play: play stores what follows, and skip calls it, after the time is
 * up or on a tap. The derived class must set land before a frame runs or look is called.
 */
#include "farm/map/LandLayer.h"

#include <utility>

#include "engine/core/Stage.h"
#include "engine/layout/Layout.h"
#include "made/names/farm_map.h"
#include "made/names/shell.h"
#include "shell/Find.h"
#include "shell/Popup.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

constexpr float slack = 10;    // a finger that moves less than this presses
constexpr int playing = 0xfa4; // tag of what plays

} // namespace

bool LandLayer::init() {
    // The flag is static and outlives a map, so one left in the middle of a show would block the
    // next.
    isForbid = false;
    const Size screen = Stage::get().size();
    camera = MapCamera(screen, float(furtherUp));
    const auto map = layout::load(PartName(res::farm_map));
    add(map);
    zoomed = find(map, res::content, res::zoomed);
    zoomed->setPosition(screen.width / 2, screen.height / 2);
    content = find(zoomed, res::farm_land);
    listenToFingers();
    everyFrame([this](Seconds dt) { frame(dt); });
    return true;
}

// ---- the camera

void LandLayer::frame(Seconds dt) {
    camera.step(dt);
    zoomed->setScale(camera.zoom());
    content->setPosition(Point{} - camera.at());
    land->see(camera.seen());
}

void LandLayer::look(Point place, float zoom) {
    camera.look(place, zoom);
    // A step of no time: the nodes follow now, not a frame later.
    frame(0);
}

Point LandLayer::overview(const FarmProgress::Area& area, int place) const {
    constexpr float beside = 200; // as far a place reaches
    float left = land->placeAt(place).x, right = left;
    for (int p = area.first; p < area.end; p++) {
        left = std::min(left, land->placeAt(p).x);
        right = std::max(right, land->placeAt(p).x);
    }
    // Half the width in view, less the margin. With 1280 points at a zoom of 0.5 that is 1080, so
    // a place at 1500 lets the view's middle go no further left than 420.
    const float reach = Stage::get().size().width / camera.whole() / 2 - beside, at = land->placeAt(place).x;
    return {std::clamp((left + right) / 2, at - reach, at + reach), 0};
}

void LandLayer::listenToFingers() {
    TouchListener ear;
    ear.follows = true; // a drag may begin on a sign
    ear.began = [this](const Touch& t) {
        // Noted as the finger comes down, so that a tap which starts a show doesn't skip it as
        // well.
        skips = next != nullptr;
        if (!directed) camera.press(t);
        return true;
    };
    ear.moved = [this](const Touch& t) {
        if (directed) return;
        if (!pulled) {
            if ((t.at - t.start).length() < slack) return;
            pulled = true;
            camera.press(t); // from here on, without a jump
        }
        // Takes the finger from a button on which the drag began.
        Touches::get().claim(t.finger, *this);
        camera.drag(t);
    };
    ear.cancelled = [this](const Touch& t) {
        camera.release(t);
        if (!camera.held()) pulled = false;
    };
    ear.ended = [this, cancelled = ear.cancelled](const Touch& t) {
        // Before the release below, which resets pulled: the end of a drag would otherwise count
        // as a tap.
        if (!pulled && skips) skip();
        cancelled(t);
    };
    listen(std::move(ear));
}

// ---- what plays

void LandLayer::play(Seconds lasts, std::function<void()> then) {
    isForbid = true;
    next = std::move(then);
    meanwhile(lasts, [this] { skip(); });
}

void LandLayer::meanwhile(Seconds later, std::function<void()> what) {
    run(sequence({wait(later), call(std::move(what))}), playing);
}

// What follows a show may start another one, so this goes on until none is left.
bool LandLayer::finishShow() {
    while (next) skip();
    return !isForbid && !(parent() && hasPopup(*parent()));
}

bool LandLayer::isInFront() const {
    return parent() && !hasPopup(*parent());
}

void LandLayer::skip() {
    if (!next) return;
    stopAction(playing);
    // Cleared before the call, since what follows may start a new show and set both again.
    isForbid = false;
    std::exchange(next, nullptr)();
}
