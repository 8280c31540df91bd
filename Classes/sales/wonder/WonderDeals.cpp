#include "sales/wonder/WonderDeals.h"

#include <algorithm>

#include "Young/Clock.h"
#include "Young/StarList.h"
#include "cards/LevelData.h"
#include "engine/core/Events.h"
#include "made/names/wonder.h"
#include "made/texts/features/treasure_wheel.h"
#include "player/Rewards.h"
#include "sales/wonder/LayerWonderSoftware.h"

namespace {

constexpr int product = 46;

using namespace item;
const std::vector<wonder::Deal> road{
    {0, {{coins, 1000}}},
    {0, {{twoJokers, 1}}},
    {0, {{coins, 1000}}},
    {0, {{undo, 2}}},
    {product, {{lightning, 2}, {wand, 2}, {coins, 10'000}, {fiveCards, 2}}},
    {0, {{coins, 2000}}},
    {0, {{undo, 2}}},
    {0, {{twoJokers, 2}, {wand, 2}, {joker, 1}, {dice, 2}}},
    {0, {{lightningTime, 20}}},
    {0, {{twoJokers, 1}}},
    {0, {{dice, 1}}},
    {0, {{coins, 1000}, {lightningTime, 20}}},
    // From here on it begins again
    {product, {{wand, 2}, {twoJokers, 2}, {joker, 1}, {lightning, 2}}},
    {0, {{wandTime, 20}}},
    {0, {{twoJokers, 1}}},
    {0, {{dice, 2}, {wand, 2}, {fiveCards, 2}, {lightning, 2}}},
    {0, {{undo, 2}}},
    {0, {{coins, 2000}}},
    {0, {{wand, 1}}},
    {0, {{coins, 2000}}},
    {0, {{coins, 1000}}},
    {0, {{lightning, 1}}},
    {0, {{undo, 2}}},
    {product, {{wand, 2}, {twoJokers, 2}, {coins, 10'000}, {fiveCards, 2}}},
    {0, {{coins, 2000}}},
    {0, {{undo, 2}}},
    {0, {{wand, 2}, {lightning, 2}, {joker, 2}, {twoJokers, 2}}},
    {0, {{dice, 2}}},
    {0, {{lightningTime, 20}}},
    {0, {{wand, 1}}},
    {0, {{coins, 2000}}},
    {0, {{coins, 1000}}},
    {0, {{lightning, 1}}},
};
constexpr int again = 12, firstSold = 4;

constexpr int farthest = 9987; // a sold one: nobody stands before a free deal for good
StarList configs("wonderdeals_config");
const StarNumber place(configs, {.most = farthest});
const StarNumber shownAt(configs, {});
const StarNumber askedFor(configs, {}); // a deal; now the order knows it

void begin() {
    configs.reset();
    engine::events::post(wonder::changed);
}

void next() {
    place.change(1);
    engine::events::post(wonder::changed);
}

/// One deal of one run.
int openDeal() {
    return wonderDeals.run.number() * (farthest + 1) + wonder::first();
}

bool show(engine::Node& home) {
    if (!wonder::HoorayShow()) return false;
    wonder::OdrShowed();
    LayerWonderSoftware::open(home);
    return true;
}

} // namespace

const Feature wonderDeals{
    .name = {txt::treasure_wheel::wonder_deals},
    .run = {.type = EActivitiesType::wonderDeals, .lasts = 2 * EventRun::day, .begins = begin},
    .icons = {{.turn = 14, .layout = res::wonder_deals_icon, .press = LayerWonderSoftware::open}},
    .screens = {{ELayers::wonderDeals, LayerWonderSoftware::open}},
    .offers = {{.turn = 25, .when = HomeOffer::afterLevel, .show = show}},
    .sales = {{.products = {{product, road[firstSold].goods}},
               .paid =
                   [](const Product& paid) {
                       const bool isOpen = paid.note ? paid.note == openDeal() : wonder::deal(wonder::first()).product;
                       if (isOpen) next(); // else it has been paid for before, or in another run
                   }}},
};

namespace wonder {

Deal deal(int at) {
    const int all = int(road.size());
    return road[size_t(at < all ? std::max(at, 0) : again + (at - all) % (all - again))];
}

int first() {
    return place.get();
}

std::vector<Item> take() {
    const Deal open = deal(first());
    if (open.product) return {};
    std::ranges::for_each(open.goods, credit);
    next();
    return open.goods;
}

void buy() {
    order({product, deal(first()).goods, openDeal()});
}

bool HoorayShow() {
    constexpr int rests = 1200, leastLevel = 32;
    return wonderDeals.running() && LevelData::level() >= leastLevel && DeferAllSecs() - shownAt.get() > rests;
}
void OdrShowed() {
    shownAt.set(DeferAllSecs());
}

} // namespace wonder
