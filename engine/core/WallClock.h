// The phone's clocks: its date, which is wrong now and then, and the time since it was started, which nobody can set.
// Tests and the driver put their own clocks in their place.
#pragma once

#include <ctime>
#include <functional>

namespace engine {

std::time_t wallClock();

struct Uptime {
    int start = 1;         // another number after each start of the phone; never 0
    long long seconds = 0; // since then, asleep or not
};
Uptime uptime();

/// Empty: the system's. With a date alone, the time passes as it says.
void setWallClock(std::function<std::time_t()>, std::function<Uptime()> = {});

} // namespace engine
