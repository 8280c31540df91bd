#include "games/boxes/OpenBox.h"

#include <gmock/gmock.h>

#include <map>

#include "../shell/RunningEvent.h"
#include "engine/store/Store.h"
#include "player/ItemService.h"

using boxes::Box;
using engine::Store;
using testing::ElementsAre;
using testing::Pair;

namespace {

constexpr const char* key = "open_box_config";

struct OpenBoxTest : RunningEvent<openBox> {
    static std::vector<int> purse() {
        std::vector<int> all;
        for (int item = 0; item < item::count; item++) all.push_back(ItemService::AlgorithmCount(GameItem(item)));
        return all;
    }
    static std::vector<int> closed() {
        std::vector<int> all;
        for (int i = 0; i < boxes::most; i++)
            if (boxes::getRevokeBoxTheunitedstatesState(i) == Box::closed) all.push_back(i);
        return all;
    }
    /// Crowns, what the pass is, and how many prizes of both lines have been taken.
    static void atThePass(int crowns, boxpass::Bought bought, int vip, int free) {
        Store::get().set(key, "0*1*" + std::to_string(crowns) + "*0*" + std::to_string(int(bought)) + "*6*" +
                                  std::to_string(vip) + "*" + std::to_string(free) + "*0*1*1");
    }
    static int countOf(const std::vector<Item>& goods, GameItem item) {
        int all = 0;
        for (const Item& one : goods) all += one.item == item ? one.count : 0;
        return all;
    }
};

// Who hurries through the lesson would find it every time.
TEST_F(OpenBoxTest, OnlyTheFirstCrownIsCertain) {
    boxes::setLesson(3);
    EXPECT_TRUE(boxes::open(1)->crown);
    int crowns = 0;
    for (int i = 0; i < 100; i++) {
        openBox.tickets.add(boxes::most);
        crowns += boxes::open(closed().front())->crown;
    }
    EXPECT_LT(crowns, 60);
}

TEST_F(OpenBoxTest, EachBoxIsPaidForAndPaysAndTheCrownComesWithItsChance) {
    std::map<int, std::pair<int, int>> chances; // by closed boxes: openings, crowns
    constexpr int counted = 1000;               // openings after which the purse is looked into
    int greatPrizes = 0;
    for (int i = 0; i < 10'000; i++) {
        const auto boxesLeft = closed();
        ASSERT_FALSE(boxesLeft.empty());
        const int board = boxes::ReferenceLevelId(), price = boxes::getIntegrityNeededTicket();
        openBox.tickets.add(price - openBox.tickets.count() - 1);
        ASSERT_FALSE(boxes::open(boxesLeft.back()));
        openBox.tickets.add(1);

        auto expected = i < counted ? purse() : std::vector<int>(item::count);
        const auto found = boxes::open(boxesLeft.back()).value();
        expected[item::openBox] = 0;
        for (const auto& goods : {found.goods, found.prizes})
            for (const Item& one : goods) expected[one.item] += one.count;
        expected[item::coins] += found.great ? boxes::greatPrize : 0;
        expected[item::crown] += found.crown;
        if (i < counted) ASSERT_EQ(purse(), expected);

        auto& [openings, crowns] = chances[int(boxesLeft.size())];
        openings++;
        crowns += found.crown;
        greatPrizes += found.great;
        EXPECT_EQ(found.great, found.crown && board == boxes::boards - 1);
        EXPECT_EQ(boxes::ReferenceLevelId(), (board + found.crown) % boxes::boards);
        EXPECT_EQ(boxes::getIntegrityNeededTicket(), found.crown ? 1 : price + 1);
    }
    EXPECT_GT(greatPrizes, 10);
    constexpr int expected[] = {0, 100, 54, 44, 15, 0, 0, 0, 0};
    for (const auto& [boxesLeft, seen] : chances)
        EXPECT_NEAR(100.0 * seen.second / seen.first, expected[boxesLeft], expected[boxesLeft] % 100 ? 5 : 0)
            << boxesLeft;
}

TEST_F(OpenBoxTest, ItsFirstLessonAlwaysFindsTheCrown) {
    for (int run = 0; run < 30; run++) {
        ActivitiesManager::begin(openBox.run);
        boxes::setLesson(3);
        EXPECT_TRUE(boxes::open(run % 2)->crown);
        EXPECT_THAT(closed(), ElementsAre(0, 1, 2));
    }
}

TEST_F(OpenBoxTest, WhateverIsStoredTheBoardGoesOn) {
    for (const char* stored : {"", "7", "5*3", "9*9*1*2*0*6*0*0*0*2*2*2*0*0*0*0*0", "90*-4*-1*77*12*9*99*-3*8*7*7*7"}) {
        Store::get().set(key, stored);
        openBox.tickets.add(10);
        ASSERT_FALSE(closed().empty()) << stored;
        EXPECT_TRUE(boxes::open(closed()[0])) << stored;
        EXPECT_FALSE(boxes::boardPrizes(boxes::ReferenceLevelId()).empty());
    }
}

TEST_F(OpenBoxTest, TicketsAreWorthTheBoxesOfBoardsOfEight) {
    struct Case {
        int next, tickets;
        Plays worth;
    };
    for (const auto& [next, tickets, worth] : {Case{1, 10, {4, 0, 5}}, {7, 12, {1, 5, 8}}, {8, 40, {8, 4, 8}}}) {
        Store::get().set(key, "0*" + std::to_string(next) + "*0*0*0*0*0*0*0*1*1");
        const auto [plays, left, price] = openBox.tickets.worth(tickets);
        EXPECT_THAT((std::vector{plays, left, price}), ElementsAre(worth.plays, worth.left, worth.price));
    }
}

TEST_F(OpenBoxTest, CrownsFillThePassTwice) {
    using enum boxpass::Bought;
    atThePass(3, never, 0, 0);
    EXPECT_EQ(boxpass::claim().size(), 3u);
    EXPECT_EQ(boxpass::getOpenHardwareCrown(), 3) << "they stay, for the next steps";
    EXPECT_FALSE(boxpass::waits());
    EXPECT_TRUE(boxpass::claim().empty());

    atThePass(4, once, 0, 4);
    EXPECT_EQ(countOf(boxpass::claim(), item::coins), 5000); // of the pass alone

    atThePass(12, once, 9, 9);
    EXPECT_EQ(boxpass::claim().size(), 2u);
    EXPECT_EQ(boxpass::checkActive(), finished);
    EXPECT_EQ(boxpass::getOpenHardwareCrown(), 2);
    EXPECT_EQ(boxpass::onSale(), 84);
    EXPECT_EQ(countOf(boxpass::vipPrizes(), item::coins), 20'000);

    openBox.sales[1].paid({84}); // all of it once more
    boxpass::changeCrowns(8);
    const auto all = boxpass::claim();
    EXPECT_EQ(countOf(all, item::coins), 22'000);
    EXPECT_EQ(countOf(all, item::openBox), 24);
    EXPECT_EQ(boxpass::checkActive(), done);
    EXPECT_FALSE(boxpass::waits());
    EXPECT_FALSE(boxpass::onSale());
}

} // namespace
