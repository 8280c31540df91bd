#include "engine/core/WallClock.h"

#include <fstream>
#include <random>
#include <string>

namespace engine {

namespace {

struct Clocks {
    std::function<std::time_t()> date;
    std::function<Uptime()> uptime;
};
Clocks& own() {
    static Clocks clocks;
    return clocks;
}

/// A phone that doesn't tell counts as started with the game.
int startOfPhone() {
    std::string id;
    std::ifstream("/proc/sys/kernel/random/boot_id") >> id;
    return 1 + int((id.empty() ? std::random_device()() : std::hash<std::string>()(id)) % 2'000'000'000);
}

} // namespace

std::time_t wallClock() {
    return own().date ? own().date() : std::time(nullptr);
}
Uptime uptime() {
    if (own().uptime) return own().uptime();
    if (own().date) return {.seconds = own().date()};
    static const int start = startOfPhone();
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return {start, time.tv_sec};
}
void setWallClock(std::function<std::time_t()> date, std::function<Uptime()> uptime) {
    own() = {std::move(date), std::move(uptime)};
}

} // namespace engine
