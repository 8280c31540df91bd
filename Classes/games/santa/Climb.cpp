#include "games/santa/Climb.h"

#include <algorithm>

namespace {

constexpr float takeOff = 0.4f, lifts = 24; // the speed of a jump, which loses a step's time each step
constexpr float touches = 102.5f;           // so near the middle a present meets the panda's feet ...
constexpr float clears = 70, stays = 60;    // ... unless they are above it; a little below its edge they still hold
constexpr float dropTakes = 0.14545f;

} // namespace

bool Climb::jump() {
    if (now != stands) return false;
    now = jumps;
    speed = takeOff;
    return true;
}

void Climb::pass(engine::Seconds frame) {
    constexpr double longest = 0.1, rounding = 1e-5; // after a hitch it goes on where the player saw it last
    owed += std::min(double(frame), longest);
    for (; owed > step - rounding; owed -= step) moveOn();
    owed = std::max(owed, 0.0);
}

float Climb::present(int behind) const {
    const float since = float(steps) * step - float(count + behind) * apart;
    return std::clamp(-away + since * away / slides, -away, 0.f);
}

bool Climb::calls() const {
    constexpr float near = 28;
    return now == stands && present() > -touches - near;
}

void Climb::moveOn() {
    if (now == fallen) return;
    steps++;
    if (now == jumps) {
        speed -= step;
        y += speed * lifts;
        if (y <= 0 && speed < 0) {
            y = 0;
            now = stands;
        }
    } else if (now == lands) {
        y = std::max(y - drop * step / dropTakes, 0.f);
        if (y <= 0) now = stands;
    }
    if (present() <= -touches || y > clears) return;
    if (now == jumps && y >= stays) {
        caught = present();
        count++;
        y = drop;
        now = lands;
    } else {
        now = fallen;
    }
}
