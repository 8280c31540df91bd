// What the game takes of a phone: every frame is drawn, as in a window, and measured.
#pragma once

#include <memory>
#include <string>

#include "platform/Window.h"

class Meter {
public:
    /// Width to height, in percent; a slow phone reads pictures slowly.
    Meter(int shape, bool slowly);
    void frame(float seconds);
    /// What it came to, with a line for each slow frame and each hole. A Mistake when a phone has less memory.
    std::string report() const;

private:
    void draw(float seconds, double moved);

    std::unique_ptr<Window> window;
    const bool slowly;
    std::string slow, holes, holeAt;
    int frames = 0;
    int lacking = 0, inARow = 0; // frames in which something was still being read
};
