#include "games/express/TreasureExpress.h"

#include <algorithm>

#include "Young/Random.h"
#include "Young/StarList.h"
#include "engine/core/Events.h"
#include "player/CoinsService.h"

namespace {

StarList state("treasure_express_config");

} // namespace

const Counter express::tickets{{state, {.first = price}}, changed};

namespace {

const StarNumber freeLoads(state, {.least = -1'000'000, .most = 1, .first = 1});
const StarNumber light(state, {.most = express::slots - 1, .first = 8});
const StarNumber loads(state, {.most = express::wagons});
const StarNumber wagon(state, {.most = express::slots - 1, .times = express::wagons});
const StarNumber run(state, {.stays = true});

struct Prize {
    GameItem item;
    int count[2]; // in runs of an even number, and of an odd one
};
constexpr Prize prizes[express::slots] = {
    {item::fiveCards, {1, 3}},       {item::lightning, {2, 4}}, {item::coins, {20'000, 50'000}}, {item::wand, {2, 4}},
    {item::joker, {1, 3}},           {item::undo, {5, 10}},     {item::joker, {3, 5}},           {item::dice, {2, 4}},
    {item::coins, {10'000, 30'000}}, {item::twoJokers, {2, 4}}, {item::fiveCards, {3, 5}},       {item::undo, {5, 10}},
};

constexpr int packs[] = {32, 33}; // products

int kind() {
    return run.get() % 2;
}

void empty() {
    loads.set(0);
    engine::events::post(express::changed);
}

/// The same slots of another run would bring other amounts.
int loadNumber() {
    int number = kind();
    for (int i = 0; i < express::wagons; i++) number = number * express::slots + wagon.get(i);
    return number;
}

/// Half of the trains without coins get some with the third wagon, and all others with the fourth.
bool needsCoins() {
    const auto load = express::load();
    if (std::ranges::count(load, item::coins, &Item::item)) return false;
    return load.size() == 3 || (load.size() == 2 && chance::percent(50));
}

} // namespace

namespace express {

void begin() {
    state.reset();
    run.change(1);
    engine::events::post(changed);
}

Item prize(int slot) {
    return {prizes[slot].item, prizes[slot].count[kind()]};
}
int litSlot() {
    return light.get();
}
int loaded() {
    return loads.get();
}

std::vector<Item> load() {
    std::vector<Item> goods;
    for (int i = 0; i < loaded(); i++) goods.push_back(prize(wagon.get(i)));
    return goods;
}

std::optional<Spin> spin() {
    constexpr int atLeast = 2 * slots + 1, firstCoins = 2, apart = 6; // the coins lie across from each other
    if (isFull() || tickets.get() < price) return {};
    const int from = litSlot();
    const int ahead = needsCoins() ? slots + firstCoins - 1 - from + apart * chance::below(2) : chance::below(slots);
    const Spin spun{atLeast + ahead, (from + atLeast + ahead) % slots};
    light.set(spun.slot);
    wagon.set(loaded(), spun.slot);
    loads.change(1);
    tickets.change(-price);
    return spun;
}

int freeRefreshes() {
    return std::max(freeLoads.get(), 0);
}

bool refresh() {
    if (!isFull()) return false;
    if (freeRefreshes() == 0) {
        if (CoinsService::count() <= refreshPrice) { // the last coins stay with the player
            engine::events::post("show_coins_store");
            return false;
        }
        if (!CoinsService::pay(refreshPrice)) return false;
    }
    freeLoads.change(-1);
    empty();
    return true;
}

void buy() {
    if (isFull()) order({product(), load(), loadNumber()});
}
int product() {
    return packs[kind()];
}

Product anyTrain(int ofKind) {
    Product train{packs[ofKind]};
    for (int i = 0; i < wagons; i++) train.goods.push_back({prizes[i].item, prizes[i].count[ofKind]});
    return train;
}
void paid(const Product& train) {
    if (isFull() && train.note == loadNumber()) empty();
}

} // namespace express
