#include "engine/core/Log.h"

#include <SDL_log.h>

#include <cstdarg>
#include <cstdio>
#include <mutex>

namespace engine {

namespace {

std::function<void(const std::string&)>& listener() {
    static std::function<void(const std::string&)> one;
    return one;
}

std::string formatList(const char* format, va_list values) {
    va_list again;
    va_copy(again, values);
    std::string text(std::max(0, std::vsnprintf(nullptr, 0, format, again)), '\0');
    va_end(again);
    std::vsnprintf(text.data(), text.size() + 1, format, values);
    return text;
}

} // namespace

std::string format(const char* format, ...) {
    va_list values;
    va_start(values, format);
    std::string text = formatList(format, values);
    va_end(values);
    return text;
}

void log(const char* format, ...) {
    va_list values;
    va_start(values, format);
    const std::string text = formatList(format, values);
    va_end(values);
    static std::mutex one; // pictures are read on several threads
    const std::lock_guard guard(one);
    SDL_Log("%s", text.c_str());
    if (listener()) listener()(text);
}

void setLogListener(std::function<void(const std::string&)> heard) {
    listener() = std::move(heard);
}

} // namespace engine
