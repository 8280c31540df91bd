#include "sales/wonder/WonderDeals.h"

#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"

namespace {

void deals(Evening& player) {
    if (player.sometimes(20) || (player.mood != player.plays && !wonder::waits()))
        return player.hammer("LayerWonderDeals/close_button");
    if (!screen::enabled("LayerWonderDeals/buy_button")) return player.hands.wait(player.look);
    const int before = wonder::first();
    const auto [product, goods] = wonder::deal(before);
    if (product) {
        if (player.sometimes(50)) return player.hammer("LayerWonderDeals/close_button");
        return player.buy("LayerWonderDeals/buy_button", goods);
    }
    Books::Changes brings;
    for (const Item& reward : goods) player.books.gets(reward, brings);
    if (!brings.empty()) player.books.expect("a free deal", brings);
    player.hammer("LayerWonderDeals/buy_button");
    if (wonder::first() == before) player.books.forget(); // the road was still opening
    player.books.settle();
}

const Habit wonderDeals{"LayerWonderDeals", deals};
const EndHabit deal{{.event = FeatureId::wonderDeals,
                     .stored = {"wonderdeals_config \"4*0*0\""},
                     .comes = {"wait 1", "tap LayerWonderDeals/buy_button"},
                     .takes = {"shell bought 46"}}};

} // namespace
