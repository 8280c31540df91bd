#include "merge/rules/Storage.h"

#include <algorithm>

#include "Young/StarList.h"
#include "engine/core/Events.h"
#include "player/CoinsService.h"

namespace merge::storage {

namespace {

constexpr int few = 3;
const StoredNumber bought("merge_storage_count", few, {few, most});
/// Place by place, what lies there, and what is known of things that give others.
struct Gives {
    int charges, full, closed, putIn[2];
};
const StarRecords<MergeItemData> items("merge_storage", {{.most = kinds - 1}, {.most = topOfAll}});
const StarRecords<Gives> gives("merge_storage_birth", {{}, {}, {.most = 1}, {}, {}});

std::vector<Thing> read() {
    auto lying = items.get();
    auto giving = gives.get();
    lying.resize(size_t(places()));
    giving.resize(lying.size());
    std::vector<Thing> all;
    for (size_t i = 0; i < lying.size(); i++) {
        all.push_back(Thing::fresh(known(lying[i])));
        const auto& [charges, full, closed, putIn] = giving[i];
        all.back().recall(charges, full, closed, {putIn[0], putIn[1]});
    }
    return all;
}

void write(const std::vector<Thing>& all) {
    std::vector<MergeItemData> lying;
    std::vector<Gives> giving;
    for (const auto& [item, charges, full, closed, putIn, bursts] : all) {
        lying.push_back(item);
        giving.push_back({charges, full, closed, {putIn[0], putIn[1]}});
    }
    items.set(lying);
    gives.set(giving);
    engine::events::post(changed);
}

} // namespace

int places() {
    return bought.get();
}

Thing at(int place) {
    return place >= 0 && place < places() ? read()[size_t(place)] : Thing();
}

int used() {
    return int(std::ranges::count_if(read(), &Thing::operator bool));
}

int atHand(MergeItemData item) {
    return merge::count(item) + int(std::ranges::count(read(), item, &Thing::item));
}

bool use(MergeItemData item) {
    if (merge::remove(item)) return true;
    auto all = read();
    const auto found = std::ranges::find(all, item, &Thing::item);
    if (!item || found == all.end()) return false;
    *found = {};
    write(all);
    return true;
}

bool putIn(int cell) {
    auto all = read();
    const auto free = std::ranges::find(all, false, &Thing::operator bool);
    if (free == all.end() || !merge::at(cell) || merge::at(cell).bursts) return false;
    *free = lift(cell);
    write(all);
    return true;
}

int takeOut(int place) {
    auto all = read();
    if (place < 0 || place >= int(all.size())) return nowhere;
    const int cell = lay(all[size_t(place)]);
    if (cell == nowhere) return cell;
    all[size_t(place)] = {};
    write(all);
    return cell;
}

int price() {
    constexpr int prices[] = {100,     500,     1500,    6000,    12'000,  24'000,  36'000, 50'000,
                              100'000, 150'000, 200'000, 250'000, 300'000, 400'000, 500'000};
    constexpr int priced = few + int(std::size(prices)), round = 7; // then the last seven go round, and rise
    const int next = places();
    if (next >= most) return 0;
    if (next < priced) return prices[next - few];
    const int beyond = next - priced;
    return prices[priced - few - round + beyond % round] * 10 * (1 + beyond / round);
}

bool buy() {
    const int coins = price();
    if (!coins || !CoinsService::pay(coins)) return false;
    bought.change(1);
    engine::events::post(changed);
    return true;
}

void reset() {
    write(std::vector<Thing>(size_t(places())));
}

} // namespace merge::storage
