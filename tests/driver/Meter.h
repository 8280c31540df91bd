// What the game takes of a phone: every frame is drawn, as in a window, and measured.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "platform/desktop/Window.h"

class Meter {
public:
    Meter();
    void frame(float seconds);
    /// What it came to, with the causes of slow frames. A Mistake when a phone has less.
    std::string report() const;

private:
    struct Cause {
        int frames = 0;
        double most = 0; // milliseconds
    };
    std::unique_ptr<Window> window;
    std::map<std::string, Cause> causes;
    int frames = 0, slow = 0, tooSlow = 0;
    int lacking = 0, inARow = 0, longest = 0; // frames in which something was still being read
};
