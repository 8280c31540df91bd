#include "merge/rules/MergeItems.h"

#include <algorithm>
#include <vector>

#include "Young/Random.h"
#include "made/texts/features/merge.h"
#include "made/texts/merge_board.h"
#include "merge/rules/BuildTrack.h"

namespace merge {

namespace {

struct Kind {
    const char* picture; // as its files are called
    int top;
    Words name, page = {}; // page: of the album, for what players build up
};
constexpr Kind table[kinds] = {
    {"", 0, {}},
    {"sand", 7, txt::merge_sand, txt::merge::sand},
    {"chair", 8, txt::merge_seat, txt::merge::seats},
    {"coconut", 10, txt::merge_palm, txt::merge::palms},
    {"flower", 10, txt::merge_flower, txt::merge::flowers},
    {"food", 11, txt::merge_food, txt::merge::food},
    {"building", 12, txt::merge_building, txt::merge::buildings},
    {"vacation", 14, txt::merge_travel, txt::merge_travel},
    {"tasty", 14, txt::merge_sweets, txt::merge::sweets},
    {"shell", 11, txt::merge_shell, txt::merge::shells},
    {"apparel", 13, txt::merge_clothes, txt::merge::clothes},
    {"swimring", 9, txt::merge_swim_toy, txt::merge::swim_toys},
    {"seaside", 14, txt::merge_seaside, txt::merge::seaside},
    {"treasure", 15, txt::merge_treasure, txt::merge::treasures},
    {"adventure", 16, txt::merge_adventure, txt::merge::adventures},
    {"magicstone", 3, txt::merge_magic_stone, txt::merge::magic_stones},
    {"money", 6, txt::merge_money},
    {"toolhouse", 1, txt::merge_kiosk},
    {"printer", 1, txt::merge_printer},
    {"safetybox", 1, txt::merge_safe},
    {"clock", 1, txt::merge_clock},
    {"funnel", 4, txt::merge_funnel},
    {"coins", 6, txt::merge_coins},
    {"wild1", 4, txt::merge_blue},
    {"wild2", 4, txt::merge_green},
    {"wild3", 4, txt::merge_violet},
    {"coins_box", 4, txt::merge_coin_pig},
    {"wild_box", 3, txt::merge_gem_chest},
    {"mix_box", 3, txt::merge_backpack},
    {"cookingbook", 3, txt::merge_cookbook},
};

constexpr int minute = 60, hour = 3600;

// clang-format off
const Generator generators[] = {
    // what              charges rests     skip locked stays  needs                products
    {{toolhouse, 1},     18, 4 * hour,     10, false, true,  {},                  {{{{swimring, 1}, 30}, {{swimring, 2}, 25}, {{swimring, 3}, 20}, {{seaside, 1}, 25}}}},
    {{printer, 1},       16, 4 * hour,     10, false, true,  {},                  {{{{treasure, 1}, 95}, {{cookbook, 1}, 5}}}},
    {{safetybox, 1},     13, 6 * hour,     10, false, true,  {},                  {{{{magicStone, 1}, 60}, {{magicStone, 2}, 23}, {{money, 1}, 17}}}},
    {{coinPig, 1},       7,  0,            0,  false, false, {},                  {{{{coinHeap, 1}, 33}, {{coinHeap, 2}, 33}, {{coinHeap, 3}, 33}}}},
    {{coinPig, 2},       11, 0,            0,  false, false, {},                  {{{{coinHeap, 1}, 25}, {{coinHeap, 2}, 25}, {{coinHeap, 3}, 25}, {{coinHeap, 4}, 25}}}},
    {{coinPig, 3},       16, 0,            0,  false, false, {},                  {{{{coinHeap, 2}, 25}, {{coinHeap, 3}, 25}, {{coinHeap, 4}, 25}, {{coinHeap, 5}, 25}}}},
    {{coinPig, 4},       16, 0,            0,  false, false, {},                  {{{{coinHeap, 3}, 25}, {{coinHeap, 4}, 25}, {{coinHeap, 5}, 25}, {{coinHeap, 6}, 25}}}},
    {{gemChest, 1},      4,  0,            0,  false, false, {},                  {{{{blueStone, 1}, 80}, {{greenStone, 1}, 20}}}},
    {{gemChest, 2},      7,  0,            0,  false, false, {},                  {{{{blueStone, 2}, 40}, {{blueStone, 3}, 40}, {{greenStone, 1}, 10}, {{greenStone, 2}, 10}}}},
    {{gemChest, 3},      9,  0,            0,  false, false, {},                  {{{{blueStone, 2}, 35}, {{blueStone, 3}, 35}, {{greenStone, 2}, 10}, {{greenStone, 3}, 10}, {{violetStone, 1}, 10}}}},
    {{treasure, 6},      6,  0,            0,  false, false, {{{{cookbook, 3}, 1}}}, {{{{adventure, 1}, 100}}}},
    {{backpack, 1},      14, 10 * minute,  4,  true,  false, {},                  {{{{coinHeap, 1}, 21}, {{coinHeap, 2}, 21}, {{cookbook, 1}, 8}, {{swimring, 1}, 50}}}},
    {{backpack, 2},      20, 25 * minute,  10, true,  false, {},                  {{{{coinHeap, 2}, 25}, {{coinHeap, 3}, 10}, {{cookbook, 1}, 10}, {{swimring, 1}, 20}, {{swimring, 2}, 20}, {{seaside, 1}, 8}, {{seaside, 2}, 7}}}},
    {{backpack, 3},      24, hour,         20, true,  false, {},                  {{{{coinHeap, 3}, 20}, {{coinHeap, 4}, 8}, {{cookbook, 1}, 16}, {{swimring, 2}, 20}, {{swimring, 3}, 20}, {{seaside, 2}, 8}, {{seaside, 3}, 8}}}},
};
// clang-format on

constexpr MergeItemData twice[] = {
    {sand, 5},     {chair, 5},     {chair, 8},     {coconut, 6},   {coconut, 9},   {flower, 6},    {flower, 9},
    {food, 7},     {food, 9},      {building, 5},  {building, 8},  {building, 10}, {shell, 6},     {shell, 8},
    {apparel, 6},  {apparel, 9},   {apparel, 11},  {swimring, 7},  {seaside, 7},   {seaside, 10},  {treasure, 5},
    {treasure, 8}, {treasure, 11}, {treasure, 14}, {adventure, 6}, {adventure, 9}, {adventure, 12}};

constexpr int sells[] = {0,    20,   40,   80,     160,    320,    600,    1000,  2000,
                         3000, 5000, 7000, 12'000, 18'000, 25'000, 35'000, 50'000};
constexpr int frees[] = {0,      0,       0,       0,       0,       4000,      7500,      14'500,   28'000,
                         55'000, 100'000, 190'000, 375'000, 800'000, 1'500'000, 3'200'000, 6'400'000};
constexpr int heaps[] = {0, 10, 30, 80, 200, 500, 1200};

template <size_t n>
int atLevel(const int (&prices)[n], int level) {
    return prices[std::clamp(level, 0, int(n) - 1)];
}

} // namespace

int topLevel(int type) {
    return type > 0 && type < kinds ? table[type].top : 0;
}

Words nameOf(int type) {
    return table[type].name;
}

int pageOf(int type) {
    if (!topLevel(type) || !titleOf(type)) return 0;
    return int(std::count_if(table, table + type + 1, [](const Kind& kind) { return bool(kind.page); }));
}
Words titleOf(int type) {
    return table[type].page;
}

std::span<const int> openChains() {
    static const std::vector<int> chains = [] {
        std::vector<int> all;
        for (int type = 1; type < kinds; type++)
            if (pageOf(type) && type != magicStone) all.push_back(type);
        return all;
    }();
    return std::span(chains).first(size_t(track::openChains()));
}

int anyChain(int level) {
    const auto open = openChains();
    int type;
    do type = open[size_t(chance::below(int(open.size())))];
    while (topLevel(type) < level);
    return type;
}

int chainWhere(const std::function<bool(int type)>& is) {
    const auto open = openChains();
    const int all = int(open.size()), from = chance::below(all);
    for (int i = 0; i < all; i++)
        if (const int type = open[size_t((from + i) % all)]; is(type)) return type;
    return 0;
}

MergeItemData known(MergeItemData item) {
    if (!topLevel(item.type) || item.level < 1) return {};
    return {item.type, std::min(item.level, topLevel(item.type))};
}

std::string picture(MergeItemData item) {
    if (!known(item)) return {};
    const std::string folder = item.type <= magicStone ? "operation/takeaway/" : "scheme/takeaway/";
    return folder + std::to_string(item.type) + "_" + table[item.type].picture + std::to_string(item.level) + ".png";
}

MergeItemData Generator::draw() const {
    int all = 0;
    for (const Product& product : products) all += product.weight;
    int drawn = chance::below(all);
    return std::ranges::find_if(products, [&](const Product& product) { return (drawn -= product.weight) < 0; })->item;
}

const Generator* generator(MergeItemData item) {
    const auto found = std::ranges::find(generators, item, &Generator::item);
    return found == std::end(generators) ? nullptr : found;
}

MergeItemData merged(MergeItemData item) {
    const int next = item.level + 1;
    if (next <= topLevel(item.type)) return {item.type, next};
    if (!leadsOn(item)) return {};
    return {chainWhere([&](int chain) { return topLevel(chain) >= next; }), next};
}

bool leadsOn(MergeItemData item) {
    const int type = item.type, top = topLevel(type);
    const bool ends =
        type == treasure || (type >= toolhouse && type <= safetybox) || (type >= coinHeap && type <= backpack);
    return item && item.level == top && !ends &&
           std::ranges::any_of(openChains(), [top](int chain) { return topLevel(chain) > top; });
}

bool canMerge(MergeItemData item) {
    return item && (item.level < topLevel(item.type) || leadsOn(item));
}

bool comesTwice(MergeItemData item) {
    return std::ranges::find(twice, item) != std::end(twice);
}

int copiesUpTo(MergeItemData item) {
    const bool copies = item.type >= blueStone && item.type <= violetStone && item.level == topLevel(item.type);
    return copies ? 8 + 2 * (item.type - blueStone) : 0;
}

int sellPrice(int level) {
    return atLevel(sells, level);
}
int bubblePrice(int level) {
    return atLevel(frees, level);
}
int coinsIn(int level) {
    return atLevel(heaps, level);
}

MergeItemData onBoard(GameItem reward) {
    struct Row {
        int first, last, type, level;
    };
    constexpr Row rows[] = {
        {item::wildBlue, item::wildBlue, blueStone, 4},       {item::wildGreen, item::wildGreen, greenStone, 4},
        {item::wildPurple, item::wildPurple, violetStone, 4}, {item::piggy, item::fourthPiggy, coinPig, 1},
        {item::mixedBag, item::thirdMixedBag, backpack, 1},   {item::wildChest, item::thirdWildChest, gemChest, 1}};
    for (const Row& row : rows)
        if (reward >= row.first && reward <= row.last) return {row.type, row.level + reward - row.first};
    return {};
}

} // namespace merge
