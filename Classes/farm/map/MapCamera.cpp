/*
 * Keeps the middle of the view and its zoom, moved by fingers, by a fling or by a journey of the
 * game. Fingers and look change the view at once; step moves it on with time, and a journey goes
 * before fingers and fling. A press or a look ends a journey and stops a fling. Each move ends in
 * keepInside, which holds the view within the land.
 */
#include "farm/map/MapCamera.h"

#include <cmath>

using namespace engine;

namespace {

constexpr float damping = 0.95f; // of a fling, each 60th of a second
constexpr float slowest = 0.1f;

float distance(Point a, Point b) {
    return std::hypot(a.x - b.x, a.y - b.y);
}

} // namespace

MapCamera::MapCamera(Size s, float more) : screen(s), shows{s.width, s.height + 2 * more}, scale(smallest()) {}

float MapCamera::whole() const {
    // The larger ratio, so that the view fits into the land both ways.
    return std::max(shows.width / land.width, shows.height / land.height);
}

Rect MapCamera::seen() const {
    const Size size = shows * (1 / scale);
    return {middle.x - size.width / 2, middle.y - size.height / 2, size.width, size.height};
}

Point MapCamera::onLand(Point p) const {
    return middle + Point{p.x - screen.width / 2, p.y - screen.height / 2} * (1 / scale);
}

void MapCamera::keepInside() {
    // With a land 3000 wide and 1000 of it in view, x stays within -1000 and 1000. A view larger
    // than the land gives 0, which holds it in the middle.
    const float x = std::max(0.f, (land.width - shows.width / scale) / 2),
                y = std::max(0.f, (land.height - shows.height / scale) / 2);
    middle = {std::clamp(middle.x, -x, x), std::clamp(middle.y, -y, y)};
}

// ---- fingers

void MapCamera::press(const Touch& touch) {
    // The same finger may be pressed again when its drag begins; it must not be listed twice.
    release(touch);
    fingers.push_back({touch.finger, touch.at});
    speed = {};
    before = middle;
    journey = {};
}

/// The land stays under the fingers: one carries it along, two also stretch it.
void MapCamera::drag(const Touch& touch) {
    const auto finger = std::ranges::find(fingers, touch.finger, &Finger::number);
    if (finger == fingers.end()) return;
    const Point from = finger->at;
    finger->at = touch.at;
    if (fingers.size() == 1) {
        middle = middle - (touch.at - from) * (1 / scale);
    } else if (finger - fingers.begin() < 2) {
        // The land under the middle of both fingers is noted before the zoom changes, and brought
        // back under their new middle after it. Further fingers are followed but move nothing.
        const Point other = fingers[finger == fingers.begin() ? 1 : 0].at, held = onLand((from + other) * 0.5f);
        // Fingers almost on one spot would make the ratio explode.
        if (const float was = distance(from, other); was > 1) {
            scale = std::clamp(scale * distance(touch.at, other) / was, smallest(), largest);
        }
        middle = middle + held - onLand((touch.at + other) * 0.5f);
    }
    keepInside();
}

void MapCamera::release(const Touch& touch) {
    std::erase_if(fingers, [&](const Finger& f) { return f.number == touch.finger; });
}

// ---- the game

void MapCamera::look(Point place, float newZoom) {
    journey = {};
    if (newZoom > 0) scale = newZoom;
    speed = {};
    middle = place;
    keepInside();
    // Otherwise a finger that is held down would turn this jump into speed at the next step.
    before = middle;
}

void MapCamera::travel(Point place, float newZoom, Seconds lasts) {
    speed = {};
    // The least time keeps step from dividing by zero.
    journey = {middle, place, scale, newZoom > 0 ? newZoom : scale, std::max(lasts, 0.001f), 0};
}

bool MapCamera::step(Seconds dt) {
    if (travels()) {
        journey.gone += dt;
        const float part = eased(Ease::sineInOut, std::min(1.f, journey.gone / journey.lasts));
        scale = std::lerp(journey.zoomFrom, journey.zoomTo, part);
        middle = journey.from + (journey.to - journey.from) * part;
        keepInside();
        if (journey.gone >= journey.lasts) journey = {};
        return true;
    }
    // Speed is counted in land points for each 60th of a second. A drag of 20 points within two of
    // them gives 20 * 0.6 / 2 = 6, from rest.
    const float frames = dt * 60;
    if (held()) {
        // A finger that rests before it lets go flings nothing.
        if (frames > 0) speed = speed * 0.4f + (middle - before) * (0.6f / frames);
        before = middle;
        return true;
    }
    if (std::hypot(speed.x, speed.y) < slowest) return false;
    middle = middle + speed * frames;
    // The power makes a fling fade alike at any frame rate: two 60ths in one step leave 0.9025 of
    // the speed.
    speed = speed * std::pow(damping, frames);
    keepInside();
    return true;
}
