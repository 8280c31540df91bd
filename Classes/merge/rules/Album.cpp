#include "merge/rules/Album.h"

#include <algorithm>
#include <ranges>

#include "Young/StarList.h"
#include "engine/core/Events.h"
#include "player/Rewards.h"

namespace merge::album {

namespace {

constexpr int levels = topOfAll + 1;
const int pages = int(std::ranges::count_if(std::views::iota(1, int(kinds)), pageOf));
const std::vector<StarEntry> flags{{.most = 1, .times = (pages + 1) * levels}};
StarList made("merge_item_unlock", flags), taken("merge_item_claim", flags);

int place(MergeItemData item) {
    return pageOf(item.type) * levels + item.level;
}
bool belongs(MergeItemData item) {
    return pageOf(item.type) && known(item) == item;
}

} // namespace

bool isKnown(MergeItemData item) {
    return pageOf(item.type) ? belongs(item) && made.get(place(item)) : bool(item);
}

void discover(MergeItemData item) {
    if (!belongs(item) || isKnown(item)) return;
    made.set(place(item), 1);
    engine::events::post(changed);
}

Item reward(MergeItemData item) {
    constexpr int coins[levels] = {0,    0,      0,      500,    0,      0,       1800,    2500,   5000,
                                   8000, 12'000, 22'000, 45'000, 80'000, 150'000, 280'000, 600'000};
    if (!belongs(item)) return {item::coins, 0};
    if (item.level == 5) return {item::mergeChest, 2};
    return {item::coins, coins[item.level]};
}

bool isTaken(MergeItemData item) {
    return belongs(item) && taken.get(place(item));
}

bool canTake(MergeItemData item) {
    return reward(item).count && isKnown(item) && !isTaken(item);
}

int waiting() {
    int all = 0;
    for (int type = 1; type < kinds; type++)
        for (int level = 1; level <= topLevel(type); level++) all += canTake({type, level});
    return all;
}

Item take(MergeItemData item) {
    if (!canTake(item)) return {item::coins, 0};
    const Item won = reward(item);
    taken.set(place(item), 1);
    credit(won);
    engine::events::post(changed);
    return won;
}

void reset() {
    made.reset();
    taken.reset();
    engine::events::post(changed);
}

} // namespace merge::album
