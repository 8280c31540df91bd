#include "cards/model/Difficulty.h"

#include <gtest/gtest.h>

#include "Game.h"

TEST(Difficulty, FollowsThePlayer) {
    constexpr int now = 1'000'000, hour = 3600;
    const struct {
        const char* who;
        int level;
        History history; // wins in a row, carried, last win, tries, failures
        int percent, carried;
    } cases[] = {
        {"a beginner is helped by the level alone", 20, {5, -100, now - hour, 0, 0}, 0, -100},
        {"after a win", 27, {1, -100, now - hour, 0, 0}, -39, -100},
        {"each failure helps", 27, {0, -100, now - hour, 2, 1}, -79, -100},
        {"... up to always", 27, {0, -100, now - hour, 9, 5}, -100, -100},
        {"a day away helps", 101, {4, -100, now - 25 * hour, 0, 0}, -49, -100},
        {"a streak hinders on odd levels", 201, {4, -100, now - hour, 0, 0}, 26, 26},
        {"... up to a point", 1001, {9, -100, now - hour, 0, 0}, 60, 60},
        {"... and not on even ones", 202, {4, -100, now - hour, 0, 0}, 0, -100},
        {"a short one only takes help away", 27, {3, -100, now - hour, 0, 0}, -25, -25},
        {"what hindered wears off with each attempt", 201, {0, 26, now - hour, 1, 0}, -4, -4},
        {"... slowly later on", 4001, {0, 60, now - hour, 1, 0}, 55, 55},
        {"... or overnight", 4001, {0, 60, now - 13 * hour, 1, 0}, -16, 60},
        {"nobody has won yet", 26, {0, -100, 0, 0, 0}, -39, -100},
    };
    for (auto c : cases) {
        Difficulty difficulty;
        difficulty.adjust(c.level, c.history, now);
        EXPECT_EQ(difficulty.difficultyPercent, c.percent) << c.who;
        EXPECT_EQ(c.history.difficulty, c.carried) << c.who;
    }
}

TEST(Difficulty, RunsFollowTheHighestCardThatFits) {
    EXPECT_EQ(runLength({3, 4, 5, 6, 8}, 2), 4);
    EXPECT_EQ(runLength({0, 11, 12}, 1), 3) << "past the ace to the king";
    EXPECT_EQ(runLength({2, 4, 5}, 3), 2) << "not down to the 2";
    EXPECT_EQ(runLength({3, wild}, 8), 0);
}

// Shares of the draws that fit a free card.
TEST(Difficulty, HelpsAndHindersAsOftenAsItSays) {
    const auto fitting = [](int level, int percent) {
        int fits = 0;
        for (unsigned seed = 0; seed < 500; seed++) {
            CardTable table(Game::read("7h 7s Qd", "5c"), level, nullptr, seed);
            table.startLevel();
            table.settle();
            table.difficulty.difficultyPercent = percent;
            const int rank = nextStockNumber(table, false);
            fits += CardTable::isRankAdjacent(rank, 6) || CardTable::isRankAdjacent(rank, 11);
        }
        return fits / 5;
    };
    EXPECT_EQ(fitting(2, 0), 100);
    EXPECT_EQ(fitting(100, -100), 100);
    EXPECT_EQ(fitting(100, 100), 0);
    EXPECT_NEAR(fitting(100, 0), 100 * 4 / 13, 6);
}

// Help that comes too late for a drifting card, or is for a card that nobody can play, would make a level harder.
TEST(Difficulty, HelpsWithWhatCanBePlayed) {
    for (unsigned seed = 0; seed < 50; seed++) {
        CardTable table(Game::read("7h+var1 7s+var1 Kd+s9 Kc+fl1", "5c 5c"), 100, nullptr, seed);
        table.startLevel();
        table.settle();
        table.difficulty.difficultyPercent = -100;
        table.tap(table.stockCards()[0]);
        table.settle();
        EXPECT_FALSE(table.playableCards().empty()) << seed;
    }
}

TEST(Difficulty, FirstLevelsTeachWithFixedCards) {
    const struct {
        int level;
        std::vector<int> ranks; // of the whole stock, in order; -1: any
    } cases[] = {
        {1, {5, -1, -1}}, {2, {12, -1, 12, 7}}, {3, {9, -1}}, {11, {1, -1}}, {23, {1, -1}}, {501, {6, -1}},
    };
    for (const auto& c : cases) {
        LevelData level = Game::read("*s Kh", "");
        level.bottomNum = int(c.ranks.size());
        CardTable table(level, c.level);
        table.startLevel();
        table.settle();
        for (const int rank : c.ranks) {
            if (rank >= 0) {
                EXPECT_EQ(table.card(table.wasteCards().back()).num, rank) << "level " << c.level;
            }
            if (!table.stockCards().empty()) table.tap(table.stockCards()[0]);
            table.settle();
        }
    }
}
