#include "games/wheel/WishWheel.h"

#include <algorithm>

#include "Young/Random.h"
#include "Young/Settings.h"
#include "engine/core/Events.h"

namespace {

struct Sector {
    int percent;
    int from; // so many spins must have been before
};
constexpr Sector sectors[] = {{100, 3}, {50, 0}, {200, 10}, {30, 0}, {120, 5}, {90, 0}, {160, 7}, {70, 0}};
constexpr int apart = 45;

constexpr Item base[] = {
    {item::coins, 18'000}, {item::joker, 2}, {item::undo, 2}, {item::fiveCards, 2}, {item::dice, 2}};

const StoredNumber tickets("wwt", wheel::price);
const StoredNumber percent("wwreward", wheel::least, {wheel::least, wheel::most});
const StoredNumber spins("ww_spin_times");

Product packNow() {
    return {wheel::product, wheel::pack(wheel::LookupReward()), wishWheel.run.number()};
}

/// A new pack, and a wheel that is kind again.
void fillPack() {
    percent.set(wheel::least);
    spins.set(0);
    engine::events::post(wheel::changed);
}

} // namespace

namespace wheel {

void reset() {
    tickets.set(price);
    fillPack();
}

int ticket() {
    return tickets.get();
}
void MetaTicket(int by) {
    tickets.change(by);
    engine::events::post(changed);
}
int LookupReward() {
    return percent.get();
}
int getRotationFishingClientReward() {
    const auto held = std::ranges::find(sectors, LookupReward(), &Sector::percent);
    return held == std::end(sectors) ? 0 : apart * int(held - sectors);
}

std::optional<Spin> spin() {
    if (ticket() < price) return {};
    int sector = 0;
    do sector = chance::below(int(std::size(sectors)));
    while (spins.get() < sectors[sector].from);
    const int won = sectors[sector].percent;
    const bool raises = won > LookupReward();
    tickets.change(-price);
    spins.change(1);
    if (raises) percent.set(won);
    if (raises) orderHolds(packNow()); // the shop may take hours
    return Spin{sector, won, raises};
}

std::vector<Item> pack(int onTop) {
    constexpr int round = 1000;
    std::vector<Item> goods;
    for (const auto& [item, count] : base) {
        const int all = int((float(onTop) / 100.f + 1.f) * float(count));
        goods.push_back({item, all > round ? all / round * round : all});
    }
    return goods;
}

void buy() {
    order(packNow());
}
void paid(const Product& itsPack) {
    if (itsPack.note != wishWheel.run.number()) return; // another one has begun since
    tickets.set(std::max(ticket(), price));
    fillPack();
}

} // namespace wheel
