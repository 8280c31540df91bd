#include "sales/wonder/WonderDeals.h"

#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"

namespace {

Books::Changes broughtBy(const Evening& player, const std::vector<Item>& goods) {
    Books::Changes all;
    for (const Item& reward : goods) player.books.gets(reward, all);
    return all;
}

void deals(Evening& player) {
    player.books.forget();
    if (player.sometimes(20) || (player.mood != player.plays && !wonder::waits()))
        return player.hammer("LayerWonderDeals/close_button");
    if (!screen::enabled("LayerWonderDeals/buy_button")) return player.hands.wait(player.look);
    const int before = wonder::first();
    const auto [product, goods] = wonder::deal(before);
    if (product) {
        if (player.sometimes(50)) return player.hammer("LayerWonderDeals/close_button");
        player.buy("LayerWonderDeals/buy_button", goods);
        const auto [paid, next] = wonder::deal(wonder::first());
        if (!paid) player.books.hope("a free deal, by a thumb that still collects", broughtBy(player, next));
        return;
    }
    const auto brings = broughtBy(player, goods);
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
