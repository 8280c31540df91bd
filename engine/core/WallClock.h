// The time of day. Tests and the driver put their own clock in its place.
#pragma once

#include <ctime>
#include <functional>

namespace engine {

std::time_t wallClock();
/// Empty: the system's.
void setWallClock(std::function<std::time_t()>);

} // namespace engine
