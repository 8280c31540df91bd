#include "games/treasure_wheel/TreasureWheel.h"

#include <algorithm>

#include "Young/Random.h"
#include "Young/StarList.h"
#include "engine/core/Events.h"
#include "player/Rewards.h"

using namespace item;

namespace {

constexpr int coinsWon[treasure::fields] = {22'000, 13'000, 16'000, 19'000, 11'500, 20'500, 17'500, 14'500};
constexpr int cardsWon[treasure::fields] = {100, 12, 16, 14, 10, 12, 16, 14};
constexpr int hundred = 100;
constexpr int onNewFields = 3; // spins

const StoredNumber waiting("treasure_wheel_bought", 0, {0, 1000}); // spins
const StoredNumber bought("treasure_wheel_bought_times");          // in this run
const StoredNumber offered("treasure_wheel_canshow", 0, {0, 1});
StarList claimed("treasure_wheel_elite", {{.most = 1, .times = treasure::fields}});

int spun() {
    return bought.get() - waiting.get();
}

/// The first spins win on a new field each, the next one doesn't; from then on every field can win.
int drawRight() {
    std::vector<int> among;
    for (int field = 0; field < treasure::fields; field++) {
        const bool is = treasure::isLevel(field);
        if (spun() > onNewFields || is == (spun() == onNewFields)) among.push_back(field);
    }
    return among.empty() ? 0 : among[size_t(chance::below(int(among.size())))];
}

} // namespace

namespace treasure {

void begin() {
    if (hasWorry()) return; // a spin that is paid for turns the wheel for which it was
    claimed.reset();
    bought.set(0);
    engine::events::post(changed);
}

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

bool isLocked() {
    return spun() < onNewFields;
}

bool HoorayShow() {
    return treasureWheel.running() && !offered.get();
}
void OdrShowed() {
    offered.set(1);
}

bool hasWorry() {
    return waiting.get();
}
void buy() {
    order({product});
}
void paid(const Product&) {
    bought.change(1);
    waiting.change(1);
    engine::events::post(changed);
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
