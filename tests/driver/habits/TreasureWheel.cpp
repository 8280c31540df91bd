#include "games/treasure_wheel/TreasureWheel.h"
#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"

namespace {

void pressSpin(Evening& player, const std::string& button) {
    if (!treasure::hasWorry()) return player.buy(button, {});
    if (!player.considers(button)) return; // home may just have opened the wheels once more
    player.books.hope("two wheels", {{item::coins, 22'000}, {item::fiveCards, 100}});
    player.hammer(button);
}

void spin(Evening& player) {
    if (!screen::enabled("LayerTreasureWheel/spin_button")) return player.hands.wait(player.look);
    if (player.sometimes(40)) return player.hammer("LayerTreasureWheel/close_button");
    pressSpin(player, "LayerTreasureWheel/spin_button");
}

void stay(Evening& player) {
    if (player.sometimes(70)) return player.hammer("LayerTreasureWheelLeave/close_button");
    pressSpin(player, "LayerTreasureWheelLeave/action_button");
}

const Habit wheels{"LayerTreasureWheel", spin};
const Habit leave{"LayerTreasureWheelLeave", stay};
const EndHabit turning{{.event = FeatureId::treasureWheel,
                        .stored = {"treasure_wheel_bought 1"},
                        .comes = {"tap LayerTreasureWheel/spin_button"}}};

} // namespace
