#include "games/dream/DreamDash.h"

#include <gmock/gmock.h>

#include <map>
#include <numeric>

#include "../shell/RunningEvent.h"
#include "Young/Clock.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"

using engine::Store;
using namespace dream;

namespace {

struct DreamDashTest : RunningEvent<dreamDash> {
    void SetUp() override {
        RunningEvent::SetUp();
        Store::get().set("card_level", 60);
    }
    static Purse purse() {
        Purse all = RunningEvent::purse();
        all[item::dreamDice] = dice.get();
        return all;
    }
    static void gets(Purse& books, const Item& goods) {
        const int id = item::isCoins(goods.item) ? item::coins : goods.item;
        if (const auto counted = books.find(id); counted != books.end()) counted->second += goods.count;
    }
};

TEST_F(DreamDashTest, AThousandBoardsArePlayedAndEveryStepIsInTheBooks) {
    constexpr int prizes[] = {12'000, 15'000, 18'000, 21'000, 25'000};
    arrive();
    std::map<int, int> lay;
    Purse books = purse();
    for (int boardsDone = 0; boardsDone < 1000;) {
        if (!dice.get()) {
            ItemService::CompileCount(item::dreamDice, 5);
            books[item::dreamDice] += 5;
        }
        const int now = board(), had = coins(), chestsHad = opened(), all = prize();
        const auto thrown = roll();
        ASSERT_GT(thrown.walks(), 1);
        const bool purseLay = thrown.lay.item == item::coinBag || thrown.lay.item == item::bigCoinBag;
        const int bonus = thrown.found.item == item::dreamBonus ? thrown.found.count : 0;
        lay[thrown.lay.item]++;
        if (thrown.lay.item == item::timeGift) EXPECT_NE(timeGift().square, square()); // it lies there once
        books[item::dreamDice]--;
        if (!purseLay) gets(books, thrown.found);
        for (const Item& goods : thrown.chest) gets(books, goods);
        const int steps = std::accumulate(thrown.steps.begin(), thrown.steps.end(), purseLay ? thrown.found.count : 0);
        ASSERT_EQ((thrown.from + thrown.walks()) % squares, square());
        if (thrown.boardPrize) {
            EXPECT_EQ(chestsHad, 2);
            EXPECT_EQ(thrown.boardPrize, all + bonus);
            EXPECT_EQ(board(), (now + 1) % boards);
            EXPECT_EQ(coins() + opened(), 0);
            EXPECT_EQ(prize(), prizes[board()]); // nothing has been won for the next one yet
            EXPECT_EQ(roll().walks(), 0);        // not before the next board has been laid
            const auto news = way();
            EXPECT_EQ(std::tuple(news.now, news.cleared, news.finished), std::tuple(board(), now, now == 4));
            EXPECT_EQ(way().cleared, -1);
            books[item::coins] += thrown.boardPrize + (now == 4 ? grandPrize : 0);
            arrive();
            boardsDone++;
        } else {
            EXPECT_EQ(coins(), had + steps);
            EXPECT_EQ(opened(), chestsHad + !thrown.chest.empty());
            EXPECT_EQ(prize(), all + bonus + (thrown.chest.empty() ? 0 : 1500));
            EXPECT_LT(coins(), chestCoins() * (opened() + 1));
        }
        ASSERT_EQ(purse(), books);
    }
    for (const int thing : {item::timeGift, item::wildcard, item::coinBag, item::dreamDice}) EXPECT_GT(lay[thing], 100);
}

TEST_F(DreamDashTest, TheFirstThrowEverLeadsToAPurse) {
    arrive();
    const auto thrown = roll();
    EXPECT_EQ(thrown.walks(), 6);
    EXPECT_EQ(thrown.lay.item, item::coinBag);
    EXPECT_EQ(coins(), std::accumulate(thrown.steps.begin(), thrown.steps.end(), 200));
    ItemService::CompileCount(item::dreamDice, -dice.get());
    EXPECT_EQ(roll().walks(), 0);
}

TEST_F(DreamDashTest, TicketsPacksAndPatienceBringDice) {
    for (int level = 0; level < 9; level++) dreamDash.won({});
    EXPECT_EQ(dreamDash.tickets.plays(), 9);
    EXPECT_EQ(arrive(), 0);
    EXPECT_EQ(std::pair(dice.get(), tickets()), std::pair(9, 3));
    Store::get().set("intervalTime", Store::get().number("intervalTime") - 2 * EventRun::day);
    EXPECT_EQ(arrive(), 1);
    EXPECT_EQ(arrive(), 0);
    EXPECT_EQ(dice.get(), 10);
    const auto& sale = dreamDash.sales.front();
    for (const int more : {5, 0}) { // the first one of a day
        const int before = dice.get();
        sale.paid(sale.products.front());
        EXPECT_EQ(dice.get(), before + more);
        EXPECT_EQ(takeBonusDice(), more);
    }
}

TEST_F(DreamDashTest, TheGiftsOfTenMinutesHoldOneThingAfterTheOther) {
    constexpr int things = 15, place = 23;
    std::map<int, int> held;
    arrive();
    roll();
    while (std::ssize(held) < things) {
        for (const auto& [key, value] : {std::pair{"dice_count", 9},
                                         {"collect_money", 0},
                                         {"m_arrowIndex", place - 7},
                                         {"timeGiftPos", place},
                                         {"showGiftTime", 1},
                                         {"getGiftTime", 0}})
            Store::get().set(key, value);
        Store::get().set("giftTime_endTime", double(DeferAllSecs() + 300));
        const auto thrown = roll();
        if (thrown.lay.item == item::timeGift) ASSERT_EQ(held[thrown.found.item]++, 0);
    }
}

TEST_F(DreamDashTest, HomeShowsItAsItBeginsAndWithTheTwelfthTicket) {
    struct Case {
        int left, tickets, since;
        bool comes;
    };
    constexpr int run = 5 * EventRun::day, half = run / 2;
    for (const Case& c : {Case{run - 10, 0, 1021, true},
                          {run - 20, 0, 1021, false},
                          {half, 11, 1021, false},
                          {half, 12, 1021, true},
                          {half, 12, 1020, false},
                          {half, 13, 1021, false}}) {
        ActivitiesManager::NecessaryEndTime(dreamDash.run.type, DeferAllSecs() + c.left);
        Store::get().set("dream_ticket", c.tickets);
        Store::get().set("dream_showtime", DeferAllSecs() - c.since);
        EXPECT_EQ(HoorayShow(), c.comes) << c.left << " s left, " << c.tickets << " tickets, " << c.since << " s ago";
    }
}

TEST_F(DreamDashTest, AFirstPackThatIsPaidTooLateBringsItsDiceToTheNextRun) {
    ActivitiesManager::NecessaryEndTime(dreamDash.run.type, 1);
    const auto& sale = dreamDash.sales.front();
    sale.paid(sale.products.front());
    EXPECT_EQ(takeBonusDice(), 0); // nobody shows them now
    ActivitiesManager::begin(dreamDash.run);
    EXPECT_EQ(dice.get(), 3 + 5);
}

TEST_F(DreamDashTest, ANewRunBeginsOnTheFirstBoard) {
    arrive();
    Store::get().set("dice_level_1", 3);
    Store::get().set("collect_money", 700);
    Store::get().set("dream_ticket", 5);
    roll();
    ActivitiesManager::begin(dreamDash.run);
    EXPECT_EQ(std::tuple(board(), square(), coins(), opened(), dice.get(), tickets(), prize()),
              std::tuple(0, 0, 0, 0, 3, 0, 12'000));
    Store::get().set("show_dash_tool_2", 9999);
    arrive();
    for (int thing = 0; thing < 12; thing++) Store::get().set("show_dash_tool_" + std::to_string(thing), 9999);
    for (int throws = 0; throws < 3; throws++) EXPECT_GT(roll().walks(), 0);
}

} // namespace
