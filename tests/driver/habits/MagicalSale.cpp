#include "sales/magical/MagicalSale.h"

#include "../Evening.h"
#include "../Screen.h"

namespace {

void look(Evening& player) {
    if (player.sometimes(50) || !screen::enabled("LayerMagicalSale/buy_button"))
        return player.hammer("LayerMagicalSale/close_button");
    player.buy("LayerMagicalSale/buy_button", magicalSale.sales[0].products[0].goods);
}

const Habit glade{"LayerMagicalSale", look};
const EndHabit pack{{.event = FeatureId::magicalSale,
                     .stored = {"magical_sale_config \"4*0*0*0\""},
                     .comes = {"wait 1", "tap LayerMagicalSale/buy_button"},
                     .takes = {"shell bought 30"}}};

} // namespace
