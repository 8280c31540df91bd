#include "passes/wheel/TreasureWheel.h"

#include <algorithm>

#include "Young/Random.h"
#include "Young/StarList.h"
#include "engine/core/Events.h"
#include "made/names/treasure_wheel.h"
#include "made/texts/features/treasure_wheel.h"
#include "passes/wheel/TableSaleRemoteWheel.h"
#include "player/Rewards.h"

using namespace item;

namespace {

constexpr int product = 12;
constexpr int coinsWon[treasure::fields] = {22'000, 13'000, 16'000, 19'000, 11'500, 20'500, 17'500, 14'500};
constexpr int cardsWon[treasure::fields] = {100, 12, 16, 14, 10, 12, 16, 14};
constexpr int hundred = 100;

const StoredNumber waiting("treasure_wheel_bought", 0, {0, 1000}); // spins
const StoredNumber bought("treasure_wheel_bought_times");          // in this run
const StoredNumber offered("treasure_wheel_canshow", 0, {0, 1});
StarList claimed("treasure_wheel_elite", {{.most = 1, .times = treasure::fields}});

void begin() {
    claimed.reset();
    bought.set(waiting.get());
    engine::events::post(treasure::changed);
}

/// The first three purchases win on a new field each, the fourth doesn't; from then on every field can win.
int drawRight() {
    constexpr int onNew = 3;
    std::vector<int> among;
    for (int field = 0; field < treasure::fields; field++) {
        const bool is = treasure::isLevel(field);
        if (bought.get() > onNew + 1 || is == (bought.get() > onNew)) among.push_back(field);
    }
    return among.empty() ? 0 : among[size_t(chance::below(int(among.size())))];
}

/// Once, for who doesn't know it yet.
bool offer(engine::Node& home) {
    if (!treasureWheel.running() || offered.get()) return false;
    offered.set(1);
    TableSaleRemoteWheel::open(home);
    return true;
}

} // namespace

const Feature treasureWheel{
    .name = {txt::treasure_wheel::treasure_wheel},
    .run = {.type = EActivitiesType::treasureWheel, .lasts = EventRun::day, .begins = begin},
    .icons = {{.turn = 7,
               .layout = res::treasure_wheel_icon,
               .press = TableSaleRemoteWheel::open,
               .badge = [] { return waiting.get(); },
               .there = [] { return treasureWheel.running() || treasure::hasWorry(); }}},
    .screens = {{ELayers::treasureWheel, TableSaleRemoteWheel::open}},
    .offers = {{28, HomeOffer::afterLevel, offer}},
    .sales = {{.products = {{product}},
               .paid =
                   [](const Product&) {
                       bought.change(1);
                       waiting.change(1);
                       engine::events::post(treasure::changed);
                   },
               .bought = [](engine::Node& home, const Product&) { TableSaleRemoteWheel::open(home); },
               .offer = res::LayerTreasureWheelLeave,
               .onlyAtHome = true}},
};

namespace treasure {

Item leftPrize(int field) {
    return {coins, coinsWon[field]};
}
Item rightPrize(int field) {
    return {fiveCards, isLevel(field) ? hundred : cardsWon[field]};
}
bool isLevel(int field) {
    return field == 0 || claimed.get(field);
}
int getSessionCount() {
    int count = 0;
    for (int field = 0; field < fields; field++) count += isLevel(field);
    return count;
}

bool hasWorry() {
    return waiting.get();
}
void buy() {
    order({product});
}

std::optional<Spin> spin() {
    if (!hasWorry()) return {};
    Spin won{.left = chance::below(fields), .right = drawRight(), .goods = {}, .claims = false};
    won.goods = {leftPrize(won.left), rightPrize(won.right)};
    won.claims = !isLevel(won.right);
    waiting.change(-1);
    claimed.set(won.right, 1);
    std::ranges::for_each(won.goods, credit);
    return won;
}

} // namespace treasure
