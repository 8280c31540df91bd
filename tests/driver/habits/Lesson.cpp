#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"

namespace {

void follow(Evening& player) {
    for (const auto expect : Evening::lessons()) expect(player);
    if (screen::enabled("LayerGuide/button"))
        player.hammer("LayerGuide/button");
    else // the player has done what it asks for
        player.hands.wait(player.look);
}

const Habit lesson{"LayerGuide", follow};

} // namespace
