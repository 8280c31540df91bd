#include "games/wheel/WishWheel.h"

#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"

namespace {

void spin(Evening& player) {
    if (!screen::enabled("LayerWishWheel/spin_button")) return player.hands.wait(player.look);
    if (player.sometimes(30)) return player.hammer("LayerWishWheel/close_button");
    if (player.sometimes(80))
        return player.hammer("LayerWishWheel/spin_button"); // or on to the next level, for tickets
    player.buy("LayerWishWheel/buy_button", wheel::pack(wheel::LookupReward()));
}

const Habit wishWheel{"LayerWishWheel", spin};
const EndHabit pack{{.event = FeatureId::wishWheel,
                     .stored = {"wwreward 160"},
                     .comes = {"wait 1", "tap LayerWishWheel/buy_button"},
                     .takes = {"shell bought 31"}}};

} // namespace
