#include "sales/wonder/WonderDeals.h"

#include <algorithm>

#include "Young/Moment.h"
#include "cards/LevelData.h"
#include "engine/core/Events.h"
#include "player/Rewards.h"

namespace {

using namespace item;
const std::vector<wonder::Deal>& road() {
    static const std::vector<wonder::Deal> all{
        {0, {{coins, 1000}}},
        {0, {{twoJokers, 1}}},
        {0, {{coins, 1000}}},
        {0, {{undo, 2}}},
        {wonder::product, {{lightning, 2}, {wand, 2}, {coins, 10'000}, {fiveCards, 2}}},
        {0, {{coins, 2000}}},
        {0, {{undo, 2}}},
        {0, {{twoJokers, 2}, {wand, 2}, {joker, 1}, {dice, 2}}},
        {0, {{lightningTime, 20}}},
        {0, {{twoJokers, 1}}},
        {0, {{dice, 1}}},
        {0, {{coins, 1000}, {lightningTime, 20}}},
        // From here on it begins again
        {wonder::product, {{wand, 2}, {twoJokers, 2}, {joker, 1}, {lightning, 2}}},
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
        {wonder::product, {{wand, 2}, {twoJokers, 2}, {coins, 10'000}, {fiveCards, 2}}},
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
    return all;
}
constexpr int again = 12;

constexpr int farthest = 9987; // a sold one: nobody stands before a free deal for good
StarList configs("wonderdeals_config");
const StarNumber place(configs, {.most = farthest, .stays = true});
const StarMoment shownAt(configs, {});
const StarNumber askedFor(configs, {}); // a deal; now the order knows it

void next() {
    place.change(1);
    engine::events::post(wonder::changed);
}

/// One deal of one run.
int openDeal() {
    return wonderDeals.run.number() * (farthest + 1) + wonder::first();
}

} // namespace

namespace wonder {

void begin() {
    if (!waits()) place.reset();
    configs.reset();
    engine::events::post(changed);
}

Deal deal(int at) {
    const int all = int(road().size());
    return road()[size_t(at < all ? std::max(at, 0) : again + (at - all) % (all - again))];
}

int first() {
    return place.get();
}

bool waits() {
    return first() > firstSold && !deal(first()).product;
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

void paid(const Product& bought) {
    const bool isOpen = bought.note ? bought.note == openDeal() : deal(first()).product;
    if (isOpen) next(); // else it has been paid for before, or in another run
}

bool HoorayShow() {
    constexpr int rests = 1200, leastLevel = 32;
    return wonderDeals.running() && LevelData::level() >= leastLevel && shownAt.secondsSince() > rests;
}
void OdrShowed() {
    shownAt.isNow();
}

} // namespace wonder
