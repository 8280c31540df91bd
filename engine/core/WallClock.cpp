#include "engine/core/WallClock.h"

namespace engine {

namespace {
std::function<std::time_t()>& own() {
    static std::function<std::time_t()> clock;
    return clock;
}
} // namespace

std::time_t wallClock() {
    return own() ? own()() : std::time(nullptr);
}
void setWallClock(std::function<std::time_t()> clock) {
    own() = std::move(clock);
}

} // namespace engine
