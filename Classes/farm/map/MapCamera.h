// Which part of the farm one sees: dragged with one finger, flung, zoomed with two. It never shows what lies beyond the
// land's edges, and holds no node, so that it can be tried without a window.
//
// Places are points of the land; 0,0 is its middle, and y runs up. The screen shows `at()` in its middle.
#pragma once

#include <algorithm>
#include <vector>

#include "engine/core/Action.h"
#include "engine/ui/Touch.h"

class MapCamera {
public:
    static constexpr engine::Size land{4805.5f, 1200};
    static constexpr float largest = 1.1f;

    /// Begins at its smallest zoom, over the middle. A high screen shows so much more above and below.
    explicit MapCamera(engine::Size screen = {1280, 720}, float more = 0);

    engine::Point at() const { return middle; }
    float zoom() const { return scale; }
    float smallest() const { return std::min(1.39f * whole(), largest); } // as far out as fingers reach
    float whole() const;                                                  // all of the land's height, or of its width
    /// What the screen shows of the land.
    engine::Rect seen() const;

    // ---- the player's fingers. All of them count, whichever ends first
    void press(const engine::Touch&);
    void drag(const engine::Touch&);
    void release(const engine::Touch&); // ended or cancelled
    bool held() const { return !fingers.empty(); }

    // ---- the game
    void look(engine::Point place, float newZoom = 0); // at once; 0 keeps the zoom
    /// Glides there. A finger on the map ends the way.
    void travel(engine::Point place, float newZoom, engine::Seconds lasts);
    bool travels() const { return journey.lasts > 0; }

    /// Once a frame. False when nothing moves.
    bool step(engine::Seconds);

private:
    struct Finger {
        int number;
        engine::Point at;
    };
    struct Journey {
        engine::Point from, to;
        float zoomFrom = 1, zoomTo = 1;
        engine::Seconds lasts = 0, gone = 0;
    };
    engine::Point onLand(engine::Point screenPoint) const;
    void keepInside();

    engine::Size screen, shows;
    engine::Point middle;
    float scale = 1;
    std::vector<Finger> fingers;
    engine::Point before, speed; // the middle a frame ago; points in a 60th of a second
    Journey journey;
};
