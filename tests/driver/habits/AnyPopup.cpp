#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"

namespace {

void close(Evening& player) {
    const std::string front = screen::popup();
    for (const char* const button : {"/action_button", "/close_button"})
        if (const auto* way = screen::seen(front + button); way && way->scale().x > 0) // not just coming
            return player.hammer(front + button);
    player.hands.wait(player.look); // it closes by itself
}

const Habit others{"any popup", close};

} // namespace
