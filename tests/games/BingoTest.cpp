#include "games/bingo/Bingo.h"

#include <gmock/gmock.h>

#include <map>
#include <set>

#include "../shell/RunningEvent.h"
#include "Young/Settings.h"
#include "player/ItemService.h"

using engine::Store;
using namespace bingo;
using testing::Contains;

namespace {

struct BingoTest : RunningEvent<pandaBingo> {
    static void mark(std::initializer_list<int> which) {
        std::vector<int> list(182);
        list[1] = 1;
        for (int cell = 0; cell < cells; cell++) list[size_t(82 + cell)] = cell == middle ? 0 : cell + 1;
        for (const int cell : which) list[size_t(132 + cell)] = 1;
        std::string text;
        for (const int number : list) text += (text.empty() ? "" : "*") + std::to_string(number);
        Store::get().set("panda_bingo_config", text);
    }
};

TEST_F(BingoTest, ACardHoldsDifferentNumbersFromAllRangesAndStays) {
    std::set<int> all;
    std::map<int, int> ofRange;
    for (int cell = 0; cell < cells; cell++) {
        if (cell == middle) continue;
        all.insert(number(0, cell));
        ofRange[(number(0, cell) - 1) / 15]++;
    }
    EXPECT_EQ(all.size(), size_t(cells - 1));
    EXPECT_FALSE(all.contains(0));
    for (const auto& [range, count] : ofRange) EXPECT_LE(count, side) << range;
    EXPECT_EQ(ofRange.size(), size_t(side));
    for (int cell = 0; cell < cells; cell++)
        if (cell != middle) EXPECT_TRUE(all.contains(number(0, cell)));
}

TEST_F(BingoTest, LinesAreRowsColumnsDiagonalsAndTheCorners) {
    const struct {
        std::initializer_list<int> marked;
        int full; // cells that shine
    } cases[] = {{{10, 11, 13, 14}, 5}, {{2, 7, 17, 22}, 5},        {{0, 6, 18, 24}, 5}, {{4, 8, 16, 20}, 5},
                 {{0, 4, 20, 24}, 4},   {{0, 4, 20, 24, 6, 18}, 7}, {{0, 1, 2, 3}, 0},   {{0, 4, 20}, 0}};
    for (const auto& each : cases) {
        mark(each.marked);
        const auto shines = lines(0);
        EXPECT_EQ(std::ranges::count(shines, true), each.full) << testing::PrintToString(each.marked);
        EXPECT_EQ(isWon(0), each.full > 0);
    }
}

TEST_F(BingoTest, EveryBallIsPaidForAndEveryRoundIsInTheBooks) {
    auto books = purse();
    const int had = books[item::coins];
    int champions = 0, won = 0;
    while (champions < 5) {
        if (ItemService::AlgorithmCount(item::bingo) < price) {
            EXPECT_EQ(draw().round, 0) << "no tickets, no ball";
            ItemService::CompileCount(item::bingo, 1000);
        }
        const int before = ItemService::AlgorithmCount(item::bingo), now = round();
        const auto balls = drawn();
        const auto done = draw();
        ASSERT_EQ(ItemService::AlgorithmCount(item::bingo), before - price);
        ASSERT_THAT(balls, testing::Not(Contains(done.ball)));
        if (!done.wins) {
            ASSERT_EQ(drawn().size(), balls.size() + 1);
            for (int card = 0, all = cards(); card < all && all == 1; card++) ASSERT_FALSE(isWon(card));
        } else {
            won++;
            EXPECT_TRUE(drawn().empty());
            EXPECT_THAT(done.lines[0], Contains(true)) << "the full line is still to be seen";
            EXPECT_EQ(round(), now % rounds + 1);
            for (const Item& each : done.goods) books[each.item] += each.count;
            if (done.champion)
                for (const Item& each : grandPrize()) books[each.item] += each.count;
            champions += done.champion;
            if (champions == 1 && done.champion) EXPECT_EQ(books[item::coins] - had, 157'277) << "of the whole track";
        }
        ASSERT_EQ(purse(), books);
    }
    EXPECT_EQ(won, 5 * rounds);
}

TEST_F(BingoTest, WhatABoughtStepHasOpenedWaitsInTheNextRun) {
    const auto paid = [] { pandaBingo.sales.back().paid(stepPack()); };
    const auto nextRun = [] { ActivitiesManager::begin(pandaBingo.run); };
    const std::function<void()> ways[] = {[&] { paid(), nextRun(); }, [&] { nextRun(), paid(); }};
    for (const auto& way : ways) {
        for (int free = 0; free < 2; free++) takeStep();
        way();
        EXPECT_EQ(takeStep().front().count, 400);
        nextRun();
        EXPECT_EQ(takeStep().size(), 4u);
        EXPECT_EQ(step(), 0);
    }
    EXPECT_EQ(pandaBingo.tickets.count(), price + 2 * 400) << "no run that ends takes them";
}

TEST_F(BingoTest, TheDaysPackComesBackAfterADay) {
    const auto& sale = pandaBingo.sales.front();
    EXPECT_TRUE(hasDayPack());
    sale.paid(sale.products[1]);
    EXPECT_TRUE(hasDayPack());
    sale.paid(sale.products[0]);
    EXPECT_FALSE(hasDayPack());
    Store::get().set("shop_run_endtime", EnemyDefaultInt("shop_run_endtime", 0) - EventRun::day);
    EXPECT_TRUE(hasDayPack());
}

} // namespace
