#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "games/express/TreasureExpress.h"

namespace {

/// Loads wagons, takes some trains, and empties the others.
void load(Evening& player) {
    const std::string layer = "LayerTreasureExpress/";
    if (screen::seen(layer + "show") && player.sometimes(50)) return player.hands.tap({640, 360}); // can't wait
    if (!screen::enabled(layer + "close_button")) return player.hands.wait(player.look);
    if (player.sometimes(20)) return player.hammer(layer + "close_button");
    if (!express::isFull()) return player.hammer(layer + "spin_button");
    if (player.sometimes(60)) return player.buy(layer + "buy_button", express::load());
    if (!player.considers(layer + "load_button")) return;
    const bool paid = !express::freeRefreshes() && player.books.owned()[item::coins] > express::refreshPrice;
    if (paid) player.books.expect("another load", {{item::coins, -express::refreshPrice}});
    player.hammer(layer + "load_button");
}

const Habit treasureExpress{"LayerTreasureExpress", load};
const EndHabit fullTrain{{.event = FeatureId::treasureExpress,
                          .stored = {"te_guide 9", "treasure_express_config \"25*0*8*4*2*6*3*9*1\""},
                          .comes = {"wait 1", "tap LayerTreasureExpress/buy_button"},
                          .takes = {"shell bought 33"}}};

} // namespace
