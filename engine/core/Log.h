// What the game has to say to whoever looks after it: one line a message, in order.
#pragma once

#include <functional>
#include <string>

namespace engine {

/// printf-style; the line break is added.
[[gnu::format(printf, 1, 2)]] void log(const char* format, ...);

/// Where messages go besides the platform's own log: the driver and the tests listen here. Empty: nowhere.
void setLogListener(std::function<void(const std::string&)> listener);

/// printf-style formatting into a string, as the game's texts use it.
[[gnu::format(printf, 1, 2)]] std::string format(const char* format, ...);

} // namespace engine
