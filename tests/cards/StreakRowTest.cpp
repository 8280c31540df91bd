#include "cards/model/StreakRow.h"

#include <gtest/gtest.h>

#include "Game.h"

namespace {

// A row that pays stock cards has five slots.
StreakRow rowOfFive(Luck& luck) {
    StreakRow row;
    do row.reset(luck);
    while (row.reward() != StreakRow::Reward::stockCards);
    return row;
}

} // namespace

TEST(StreakRow, PaysMoreForOneSuitOrColour) {
    const struct {
        std::vector<int> played;
        int times;
    } cases[] = {
        {{1, 1, 1, 1, 1}, 4}, {{0, 1, 1, 0, 1}, 2}, {{2, 3, 3, 2, 2}, 2}, {{0, 0, 0, 2, 0}, 1},
        {{0, 0, 5, 0, 5}, 4}, {{0, 1, 5, 0, 5}, 2}, {{5, 5, 5, 5, 5}, 4},
    };
    for (const auto& c : cases) {
        Luck luck(3);
        StreakRow row = rowOfFive(luck);
        for (size_t i = 0; i < 5; i++) EXPECT_EQ(row.mark(c.played[i]), i == 4);
        EXPECT_EQ(row.multiplier(), c.times);
    }
}

TEST(StreakRow, NothingCountsWhileItPays) {
    Luck luck(3);
    StreakRow row = rowOfFive(luck);
    for (int i = 0; i < 5; i++) row.mark(0);
    row.unmark();
    EXPECT_FALSE(row.mark(0)) << "taken back and played again: paid once";
    row.next(luck);
    EXPECT_TRUE(row.marks().empty());
    row.mark(1);
    EXPECT_EQ(row.marks(), std::vector{2});
    row.clear();
    EXPECT_TRUE(row.marks().empty());
}

TEST(StreakRow, RewardsTakeTurns) {
    int coinsFirst = 0;
    for (unsigned seed = 0; seed < 1000; seed++) {
        Luck luck(seed);
        StreakRow row;
        row.reset(luck);
        const auto first = row.reward();
        coinsFirst += first == StreakRow::Reward::coins;
        row.next(luck);
        EXPECT_NE(row.reward(), first);
        EXPECT_EQ(row.target(), row.reward() == StreakRow::Reward::coins ? 4 : 5);
        row.next(luck);
        EXPECT_EQ(row.reward(), StreakRow::Reward::jokers);
    }
    EXPECT_NEAR(coinsFirst, 100, 30);
}

TEST(StreakRow, FillsTheStock) {
    for (const int level : {2, 3}) {
        Game game("6h 7d 8h 9d Th 2s", "5c 4s", level);
        for (const auto* card : {"6h", "7d", "8h", "9d", "Th"}) game.play(card);
        EXPECT_EQ(game.stockCards().size(), level == 2 ? 1u : 3u) << "it isn't there on level 2";
    }
}

TEST(StreakRow, EachRowPaysWhatItPromises) {
    struct : Outside {
        void earn(int coins) override { purse += coins; }
        int purse = 0;
    } world;
    Game game("6h 7d 8h 9d Th Jd Qh Kd Ah 2d 3h 4d 5h 6d 9s", "5c 4s", 3, &world);
    for (const auto* card : {"6h", "7d", "8h", "9d", "Th", "Jd", "Qh", "Kd", "Ah", "2d", "3h", "4d", "5h", "6d"})
        game.play(card);
    EXPECT_EQ(world.purse, 2 * StreakRow::coins) << "all of them are red";
    EXPECT_EQ(game.streakCoinsCount, 0) << "no coins of a combo";
    const auto& stock = game.stockCards();
    EXPECT_EQ(stock.size(), 1u + 2 + 2);
    EXPECT_EQ(std::ranges::count(stock, kind::joker, [&](int id) { return game.card(id).t; }), 2);
}
