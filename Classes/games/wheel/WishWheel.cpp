#include "games/wheel/WishWheel.h"

#include <algorithm>

#include "Young/Random.h"
#include "Young/Settings.h"
#include "engine/core/Events.h"
#include "events/RewardShow.h"
#include "games/wheel/BottomWishWheel.h"
#include "made/names/wheel.h"
#include "made/texts/features/sales.h"

namespace {

constexpr int product = 31;

struct Sector {
    int percent;
    int from; // so many spins must have been before
};
constexpr Sector sectors[] = {{100, 3}, {50, 0}, {200, 10}, {30, 0}, {120, 5}, {90, 0}, {160, 7}, {70, 0}};
constexpr int least = 30, most = 200, apart = 45;

constexpr Item base[] = {
    {item::coins, 18'000}, {item::joker, 2}, {item::undo, 2}, {item::fiveCards, 2}, {item::dice, 2}};

const StoredNumber tickets("wwt", wheel::price);
const StoredNumber percent("wwreward", least, {least, most});
const StoredNumber spins("ww_spin_times");

void reset() {
    tickets.set(wheel::price);
    percent.set(least);
    spins.set(0);
    engine::events::post(wheel::changed);
}

Product packNow() {
    return {product, wheel::pack(wheel::LookupReward()), wishWheel.run.number()};
}

void MetaTicket(int by) {
    tickets.change(by);
    engine::events::post(wheel::changed);
}

} // namespace

const Feature wishWheel{
    .name = {txt::sales::wish_wheel},
    .run = {.type = EActivitiesType::wishWheel, .lasts = EventRun::day, .begins = reset},
    .tickets = {wheel::ticket, MetaTicket, [](int all) { return Plays::at(wheel::price, all); }},
    .icons = {{.turn = 8, .layout = res::wish_wheel_icon, .press = BottomWishWheel::open}},
    .quitRow = res::wish_wheel_quit_row,
    .sales = {{.products = {{product, wheel::pack(least)}},
               .paid =
                   [](const Product& pack) {
                       if (pack.note == wishWheel.run.number()) reset(); // else another one has begun since
                   },
               .bought = BottomWishWheel::thank}},
    .ticketRow = res::wish_wheel_win_row,
};

namespace wheel {

int ticket() {
    return tickets.get();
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

} // namespace wheel
