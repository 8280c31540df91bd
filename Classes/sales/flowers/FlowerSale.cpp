#include "sales/flowers/FlowerSale.h"

#include <algorithm>

#include "Young/StarList.h"
#include "engine/core/Events.h"

using namespace flowers;

namespace {

struct Pack {
    int product, coins;
    std::vector<Item> slots[mostSlots];
};

const std::vector<Pack>& table() {
    using namespace item;
    static const std::vector<Pack> all{
        {34,
         30'000,
         {{{fiveCards, 8}, {joker, 5}, {lifeRefill, 5}}, //
          {{lightning, 10}, {wand, 8}, {twoJokers, 8}}}},
        {35,
         42'000,
         {{{fiveCards, 12}, {joker, 8}, {dice, 25}}, //
          {{wand, 11}, {twoJokers, 7}, {lifeRefill, 2}}}},
        {36,
         66'000,
         {{{joker, 9}, {fiveCards, 13}, {lifeRefill, 8}, {twoJokers, 28}},
          {{undo, 50}, {lightning, 20}, {wand, 15}, {dice, 15}},
          {{item::coins, 24'000}, {dice, 12}, {twoJokers, 8}, {lifeRefill, 3}}}},
    };
    return all;
}

const Pack& at(int pack) {
    return table()[size_t(std::clamp(pack, 0, packs - 1))];
}

constexpr int none = -1;
enum Entry { choice = 0, bought = packs * mostSlots, timesShown = bought + packs };

std::vector<StarEntry> entries() {
    std::vector<StarEntry> all;
    for (const Pack& pack : table())
        for (const auto& slot : pack.slots) all.push_back({.least = none, .most = int(slot.size()) - 1, .first = none});
    all.push_back({.most = mostTimes, .times = packs});
    all.push_back({});
    return all;
}
StarList configs("flower_sale_config", entries());

/// What a pack holds; `pick` says which of its choices, by their slot.
std::vector<Item> contents(const Pack& pack, const auto& pick) {
    std::vector<Item> all{{item::coins, pack.coins}};
    for (int slot = 0; slot < mostSlots; slot++) {
        if (pack.slots[slot].empty()) continue;
        const Item picked = pick(slot);
        if (picked.item == item::coins)
            all.front().count += picked.count;
        else
            all.push_back(picked);
    }
    return all;
}

} // namespace

namespace flowers {

void reset() {
    configs.reset();
    engine::events::post(changed);
}

int coins(int pack) {
    return at(pack).coins;
}

const std::vector<Item>& choices(int pack, int slot) {
    return at(pack).slots[std::clamp(slot, 0, mostSlots - 1)];
}

std::optional<Item> chosen(int pack, int slot) {
    const int picked = configs.get(choice + pack * mostSlots + slot);
    if (choices(pack, slot).empty() || picked == none) return {};
    return choices(pack, slot)[size_t(picked)];
}

void choose(int pack, int slot, int picked) {
    configs.set(choice + pack * mostSlots + slot, picked);
    engine::events::post(changed);
}

std::optional<int> openSlot(int pack) {
    for (int slot = 0; slot < mostSlots; slot++)
        if (!choices(pack, slot).empty() && !chosen(pack, slot)) return slot;
    return {};
}

bool nothingChosen() {
    for (int pack = 0; pack < packs; pack++)
        for (int slot = 0; slot < mostSlots; slot++)
            if (chosen(pack, slot)) return false;
    return true;
}

int getHappyTimes(int pack) {
    return configs.get(bought + pack);
}

std::vector<Item> goods(int pack) {
    return contents(at(pack), [=](int slot) { return chosen(pack, slot).value_or(choices(pack, slot).front()); });
}

void buy(int pack) {
    order({at(pack).product, goods(pack), flowerSale.run.number()});
}

void PearBuyTimes(const Product& product) {
    if (product.note && product.note != flowerSale.run.number()) return; // another sale has begun since
    configs.change(bought + product.number - table().front().product, 1);
    engine::events::post(changed);
}
std::vector<Product> products() {
    std::vector<Product> all;
    for (const Pack& pack : table())
        all.push_back({pack.product, contents(pack, [&](int slot) { return pack.slots[slot].front(); })});
    return all;
}

bool HoorayShow() {
    constexpr int hour = 3600, lastHour = 23;
    const int hoursLeft = std::min(flowerSale.left() / hour, lastHour);
    return flowerSale.running() && configs.get(timesShown) + hoursLeft == lastHour;
}
void OdrShowed() {
    configs.change(timesShown, 1);
}

} // namespace flowers
