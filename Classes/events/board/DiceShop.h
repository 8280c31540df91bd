// The shop of a board: three packs of dice, side by side, each with what else is in it.
//
//     constexpr DiceShop shop{res::town_shop_popup, res::LayerTownShop, txt::town_shop};
//     openDiceShop(*parent(), shop, diceTown.sales[0].products);
//
// Its layout is the piece `dice_shop` of resources/layouts/shared/board.layout, where the prices stand, too.
#pragma once

#include <vector>

#include "Young/Sound.h"
#include "engine/core/Node.h"
#include "shell/Purchases.h"
#include "shell/Words.h"

struct DiceShop {
    int layout, name; // as it stands over the board
    Words title;
    Words offer = {}, more = {}; // what every pack brings besides
    const char* sound = sounds::popupOpens;
};
void openDiceShop(engine::Node& over, const DiceShop&, const std::vector<Product>&);
