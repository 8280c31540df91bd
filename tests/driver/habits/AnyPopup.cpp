#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "shell/Popup.h"

namespace {

void close(Evening& player) {
    const std::string front = screen::inFront(
        [](const engine::Node& node) { return dynamic_cast<const Popup*>(&node) ? screen::label(node) : ""; });
    for (const char* const button : {"/action_button", "/close_button"})
        if (screen::seen(front + button)) return player.hammer(front + button);
    player.hands.wait(player.look); // it closes by itself
}

const Habit others{"any popup", close};

} // namespace
