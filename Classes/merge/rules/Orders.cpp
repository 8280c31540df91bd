#include "merge/rules/Orders.h"

#include <algorithm>

#include "Young/Clock.h"
#include "Young/Random.h"
#include "Young/StarList.h"
#include "merge/rules/Album.h"
#include "merge/rules/MergeBoard.h"
#include "merge/rules/MergeConfig.h"
#include "merge/rules/MergeState.h"
#include "player/CoinsService.h"
#include "player/Rewards.h"

namespace merge {

namespace {

/// An order as it is stored, for up to n things.
template <size_t n>
struct Stored {
    int item, count;
    std::array<MergeItemData, n> wants;
};
constexpr StarEntry anItem{.most = item::count - 1}, aCount{.most = Item::most}, aKind{.most = kinds - 1},
    aLevel{.most = topOfAll};
const StarRecords<Stored<2>> stored("merge_order_datas", {anItem, aCount, aKind, aLevel, aKind, aLevel});
const StarRecords<Stored<3>> storedTown("merge_order_datas_pop",
                                        {anItem, aCount, aKind, aLevel, aKind, aLevel, aKind, aLevel});

template <size_t n>
OrdersInRow read(const StarRecords<Stored<n>>& from) {
    OrdersInRow row;
    for (const auto& [item, count, wants] : from.get()) {
        Order order{{GameItem(item), count}, {}};
        for (const MergeItemData& each : wants)
            if (known(each)) order.wants.push_back(known(each));
        if (!order.wants.empty()) row.push_back(order);
    }
    return row;
}

template <size_t n>
void write(const StarRecords<Stored<n>>& to, const OrdersInRow& row) {
    std::vector<Stored<n>> all;
    for (const auto& [reward, wants] : row) {
        all.push_back({reward.item, reward.count, {}});
        std::ranges::copy(wants, all.back().wants.begin());
    }
    to.set(all);
}

const StoredNumber ordersEnd("merge_order_end");

/// How many orders there are for whoever has made this.
struct Step {
    MergeItemData made;
    int orders;
};
template <size_t n>
int ordersFor(const Step (&steps)[n]) {
    const auto step = std::ranges::find_if(steps, [](const Step& s) { return !s.made || album::isKnown(s.made); });
    return step == std::end(steps) ? 0 : step->orders;
}
constexpr Step steps[] = {{{vacation, 14}, 7}, {{tasty, 13}, 5}, {{vacation, 9}, 4}, {{sand, 7}, 3}};
constexpr Step townSteps[] = {{{vacation, 14}, 12}, {{tasty, 13}, 9}, {{vacation, 9}, 8}, {{}, 4}};

// ---- The orders for two things

/// By the level of the first thing, from 7 on.
const std::vector<Item> rewards[] = {
    {{item::undo, 5},
     {item::coins, 4000},
     {item::lightning, 2},
     {item::twoJokers, 2},
     {item::dice, 2},
     {item::wand, 2}},
    {{item::undo, 8},
     {item::coins, 6000},
     {item::lightning, 4},
     {item::twoJokers, 3},
     {item::dice, 3},
     {item::wand, 4},
     {item::fiveCards, 1}},
    {{item::coins, 12'000},
     {item::lightning, 6},
     {item::twoJokers, 5},
     {item::dice, 5},
     {item::wand, 6},
     {item::fiveCards, 2}},
    {{item::coins, 15'000},
     {item::lightning, 8},
     {item::twoJokers, 7},
     {item::dice, 7},
     {item::wand, 9},
     {item::joker, 2},
     {item::fiveCards, 3}},
    {{item::coins, 26'000},
     {item::lightning, 12},
     {item::twoJokers, 10},
     {item::dice, 10},
     {item::wand, 12},
     {item::joker, 3},
     {item::fiveCards, 4}},
    {{item::coins, 40'000},
     {item::lightning, 24},
     {item::twoJokers, 20},
     {item::dice, 20},
     {item::wand, 24},
     {item::joker, 5},
     {item::fiveCards, 8}},
    {},
    {{item::coins, 60'000},
     {item::lightning, 30},
     {item::twoJokers, 25},
     {item::dice, 25},
     {item::wand, 25},
     {item::joker, 7},
     {item::fiveCards, 10}},
};
constexpr int firstLevel = 7;

int levelFor(int orders) {
    if (orders < 4) return firstLevel;
    int level;
    do level = firstLevel + chance::below(orders == 4 ? 3 : orders == 5 ? 6 : 8);
    while (orders == 7 && level == 12);
    return level == 13 ? firstLevel : level;
}

/// Something that the player has made before, if there is any of that level.
int kindOf(int level) {
    const int made = chainWhere([&](int type) { return album::isKnown({type, level}); });
    return made ? made : chainWhere([&](int type) { return topLevel(type) >= level; });
}

/// Of one of the first chains.
MergeItemData smallThing(int chains) {
    return {openChains()[size_t(chance::below(chains))], 1 + chance::below(5)};
}

Order usual(int orders) {
    const int level = levelFor(orders);
    const auto& pays = rewards[level - firstLevel];
    return {pays[size_t(chance::below(int(pays.size())))],
            {{kindOf(level), level}, smallThing(int(openChains().size()))}};
}

/// Pays with stones that copy.
Order special(int orders) {
    const bool far = album::isKnown({tasty, 13}) || album::isKnown({vacation, 14});
    const int stone = chance::below(far ? 3 : orders == 4 ? 2 : 1), count = chance::percent(20) ? 2 : 1;
    return {{GameItem(item::wildBlue + stone), count},
            {{vacation + chance::below(2), 8 + 2 * stone + count}, smallThing(8)}};
}

OrdersInRow draw() {
    OrdersInRow row;
    const int count = ordersFor(steps);
    for (int i = 0; i < count; i++) row.push_back(i == 1 ? special(count) : usual(count));
    return row;
}

// ---- The town's orders

struct Template {
    Item reward;
    std::vector<int> levels;
};
const Template templates[] = {
    {{item::piggy, 1}, {4}},
    {{item::ruby, 6}, {4}},
    {{item::mergeChest, 3}, {5}},
    {{item::mixedBag, 1}, {6}},
    {{item::mergeChest, 10}, {7, 6}},
    {{item::secondMergeChest, 1}, {7, 6}},
    {{item::secondMergeChest, 2}, {8, 7}},
    {{item::wildBlue, 1}, {7, 7}},
    {{item::wildChest, 1}, {7, 6, 5}},
    {{item::mergeChest, 20}, {8, 7, 6}},
    {{item::ruby, 10}, {5}},
    {{item::wildBlue, 2}, {8, 7, 6}},
};

Order townOrder() {
    const Template& drawn = templates[chance::below(int(std::size(templates)))];
    Order order{drawn.reward, {}};
    for (const int level : drawn.levels) {
        int type;
        do type = anyChain(level);
        while (std::ranges::count(order.wants, type, &MergeItemData::type));
        order.wants.push_back({type, level});
    }
    return order;
}

OrdersInRow drawTown() {
    OrdersInRow row(size_t(ordersFor(townSteps)));
    std::ranges::generate(row, townOrder);
    return row;
}

/// What can be delivered moves down a little.
OrdersInRow readTown() {
    auto row = read(storedTown);
    for (size_t k = row.size(); k-- > 0;)
        if (row[k].isReady())
            for (size_t j = k + 1; j < row.size(); j++)
                if (!row[j].isReady()) std::swap(row[k], row[j]);
    return row;
}

void replace(OrdersInRow& row, const Order& delivered) {
    row.erase(std::ranges::find(row, delivered));
    row.insert(row.begin(), townOrder());
}

constexpr int hour = 3600;

} // namespace

const OrderList orders(4 * hour, 500,
                       {.read = [] { return read(stored); },
                        .write = [](const OrdersInRow& row) { write(stored, row); },
                        .draw = draw,
                        .end = [] { return ordersEnd.get(); },
                        .setEnd = [](int end) { ordersEnd.set(end); }});
const OrderList townOrders(12 * hour, 6000,
                           {.read = readTown,
                            .write = [](const OrdersInRow& row) { write(storedTown, row); },
                            .draw = drawTown,
                            .end = [] { return kept::townOrdersEnd.get(); },
                            .setEnd = [](int end) { kept::townOrdersEnd.set(end); },
                            .delivered = replace});

bool Order::operator==(const Order& other) const {
    return reward.item == other.reward.item && reward.count == other.reward.count && wants == other.wants;
}

bool Order::isReady() const {
    return std::ranges::all_of(wants, [](MergeItemData item) { return count(item) > 0; });
}

OrdersInRow OrderList::all() const {
    secondsLeft();
    auto row = ways.read();
    if (!row.empty()) return row;
    ways.write(ways.draw()); // the player has just made what the first ones wait for
    return ways.read();
}

int OrderList::secondsLeft() const {
    const int now = DeferAllSecs(), left = ways.end() - now;
    if (left > 0 && left <= lasts) return left;
    if (MergeConfig::secondsLeft() < 1) return 0; // what was ready when the board closed still is
    ways.setEnd(now + lasts);
    if (left <= 0) ways.write(ways.draw()); // else it lay further ahead than it can: they stay
    return lasts;
}

bool OrderList::hasReady() const {
    return std::ranges::any_of(all(), &Order::isReady);
}

bool OrderList::deliver(const Order& order) const {
    auto row = all();
    if (!std::ranges::count(row, order) || !order.isReady()) return false;
    for (const MergeItemData& item : order.wants) remove(item);
    credit(order.reward);
    if (ways.delivered) {
        ways.delivered(row, order);
        ways.write(row);
    }
    return true;
}

bool OrderList::renew() const {
    if (!CoinsService::pay(price)) return false;
    ways.write(ways.draw());
    return true;
}

void resetOrders() {
    stored.set({});
    storedTown.set({});
    ordersEnd.set(0);
}

} // namespace merge
