#include "games/town/DiceTown.h"

#include <gmock/gmock.h>

#include <map>
#include <numeric>

#include "../shell/RunningEvent.h"
#include "Young/Clock.h"
#include "engine/store/Store.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"

using engine::Store;
using namespace town;

namespace {

struct DiceTownTest : RunningEvent<diceTown> {
    /// What the player counts: items, and behind them the town's own numbers.
    enum { cashes = item::count, prizes };
    static Purse purse() {
        Purse all = RunningEvent::purse();
        all[cashes] = cash();
        all[prizes] = grandPrize();
        all[item::monopolyDice] = dice.get();
        return all;
    }
    static void gets(Purse& books, const Item& goods) {
        if (const auto counted = books.find(goods.item); counted != books.end()) counted->second += goods.count;
    }
    static void putOn(int square) { Store::get().set("monopoly_user_pos", square); }
};

TEST_F(DiceTownTest, AThousandTownsAreBuiltAndEveryStepIsInTheBooks) {
    Purse books = purse();
    std::map<int, int> ends; // how often a throw has ended on a square
    for (int towns = 0; towns < 1000; towns++) {
        while (!isComplete()) {
            if (picksLeft()) {
                for (int box = 0; picksLeft(); box++) gets(books, open(box));
            } else if (canBuild()) {
                books[cashes] -= price(built());
                for (const Item& goods : build()) gets(books, goods);
            } else if (!dice.get()) {
                ItemService::CompileCount(item::monopolyDice, 5);
                books[item::monopolyDice] += 5;
            } else {
                const auto thrown = roll();
                books[item::monopolyDice]--;
                books[cashes] += std::accumulate(thrown.steps.begin(), thrown.steps.end(), thrown.found.cash);
                books[prizes] += thrown.found.prize;
                gets(books, thrown.found.goods);
                ASSERT_EQ((thrown.from + int(thrown.steps.size())) % squares, square());
                ends[square()]++;
            }
            ASSERT_EQ(purse(), books);
        }
        EXPECT_FALSE(canThrow());
        books[item::coins] += grandPrize();
        EXPECT_EQ(collect(), books[prizes]);
        EXPECT_EQ(collect(), 0);
        EXPECT_EQ(built() + square() + cash(), 0);
        books[cashes] = 0;
        books[prizes] = 40'000;
        books[item::monopolyDice] = std::max(books[item::monopolyDice], 3);
        ASSERT_EQ(purse(), books);
    }
    EXPECT_FALSE(ends.contains(plane));
    EXPECT_EQ(ends.size(), size_t(squares - 1));
    EXPECT_GT(ends[lands], 2 * ends[lands + 1]); // most come by plane
}

TEST_F(DiceTownTest, WhatACardOrASquareHoldsIsAsThePlayerSeesIt) {
    struct Case {
        int square;
        Found found;
    };
    for (const Case& c : {Case{0, {.cash = 3000}},
                          {1, {.goods = {item::lightning, 1}}},
                          {9, {.goods = {item::coins, 1000}}},
                          {11, {.goods = {item::joker, 1}}},
                          {17, {.goods = {item::coins, 1500}}},
                          {21, {.goods = {item::fiveCards, 1}}},
                          {23, {.goods = {item::coins, 1500}}},
                          {2, {}}}) {
        Throw thrown;
        do {
            Store::get().set("monopoly_cash_count", 0);
            Store::get().set("monopoly_dice_count", 9);
            putOn((c.square + squares - 7) % squares);
            thrown = roll();
        } while (square() != c.square);
        EXPECT_EQ(thrown.found.cash, c.found.cash) << c.square;
        EXPECT_EQ(thrown.found.goods.count, c.found.goods.count) << c.square;
        if (c.found.goods.count) EXPECT_EQ(thrown.found.goods.item, c.found.goods.item) << c.square;
    }
}

TEST_F(DiceTownTest, WithCashForAHouseItIsBuiltFirst) {
    Store::get().set("monopoly_cash_count", 2999);
    EXPECT_TRUE(canThrow());
    EXPECT_TRUE(build().empty());
    Store::get().set("monopoly_cash_count", 3000);
    EXPECT_EQ(roll().walks(), 0);
    EXPECT_EQ(dice.get(), 3);
    EXPECT_EQ(build().size(), 3u);
    EXPECT_TRUE(build().empty());
    EXPECT_EQ(cash(), 0);
    Store::get().set("monopoly_dice_count", 0);
    EXPECT_EQ(roll().walks(), 0);
}

TEST_F(DiceTownTest, PresentsWaitUntilThreeAreOpen) {
    do {
        Store::get().set("monopoly_cash_count", 0);
        Store::get().set("monopoly_dice_count", 2);
        putOn(5);
        roll();
    } while (square() != 12);
    EXPECT_EQ(picksLeft(), 3);
    EXPECT_FALSE(canThrow());
    for (const int box : {2, 2, 0, 1, 3}) open(box);
    EXPECT_FALSE(isOpen(3));
    EXPECT_TRUE(canThrow());
}

TEST_F(DiceTownTest, TwelveTicketsBringThreeDiceAndStayForTheNextRun) {
    diceTown.tickets.add(25);
    EXPECT_EQ(diceTown.tickets.plays(), 9);
    ActivitiesManager::begin(diceTown.run);
    changeTickets();
    changeTickets();
    EXPECT_EQ(dice.get(), 9);
    EXPECT_EQ(tickets(), 1);
    Store::get().set("monopoly_finish_count", 7);
    ActivitiesManager::begin(diceTown.run);
    EXPECT_EQ(dice.get(), 3);
    EXPECT_EQ(built(), 0);
    EXPECT_EQ(tickets(), 1);
}

TEST_F(DiceTownTest, HomeShowsItForTwoDaysAndThenWithTheTwelfthTicket) {
    struct Case {
        int left, tickets, since;
        bool comes;
    };
    for (const Case& c : {Case{300'000, 0, 721, true},
                          {300'000, 0, 720, false},
                          {100'000, 11, 721, false},
                          {100'000, 12, 721, true},
                          {100'000, 13, 721, false}}) {
        ActivitiesManager::NecessaryEndTime(diceTown.run.type, DeferAllSecs() + c.left);
        Store::get().set("monopoly_ticket", c.tickets);
        Store::get().set("monopoly_showtime", DeferAllSecs() - c.since);
        EXPECT_EQ(HoorayShow(), c.comes) << c.left << " s left, " << c.tickets << " tickets, " << c.since << " s ago";
    }
}

TEST_F(DiceTownTest, AGrandPrizeThatWasNotTakenInTimeComesWithTheNextRun) {
    Store::get().set("monopoly_finish_count", houses);
    Store::get().set("monopoly_extra_coin", 5000);
    const int before = CoinsService::count();
    for (int run = 0; run < 2; run++) ActivitiesManager::begin(diceTown.run);
    EXPECT_EQ(CoinsService::count(), before + 45'000);
    EXPECT_EQ(std::pair(built(), grandPrize()), std::pair(0, 40'000));
}

} // namespace
