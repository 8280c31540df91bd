#include "cards/model/Boosters.h"

#include <gtest/gtest.h>

#include "Game.h"

namespace {

struct Chosen : Outside {
    explicit Chosen(std::vector<int> items) : chosen(std::move(items)) {}
    std::vector<int> takeBoosters() override { return std::exchange(chosen, {}); }
    std::vector<int> chosen;
};

} // namespace

TEST(Boosters, LightningPlaysThreePlainCards) {
    Chosen world({3});
    Game game("4s 6h+s3 9h Kd 8c(4s)", "5c Jh", 30, &world);
    EXPECT_EQ(game.wasteCards().size(), 4u);
    EXPECT_EQ(game.comboCount, 3);
    EXPECT_FALSE(game.isForbid());

    Chosen again({3});
    Game none("4s+s9 6h+b9", "5c Jh", 30, &again);
    EXPECT_EQ(none.table(), "4s 6h");
    EXPECT_FALSE(none.isForbid());
}

// The next card may still lie under the one that is being struck.
TEST(Boosters, LightningWaitsForTheCardsBelow) {
    const std::pair<const char*, std::vector<int>> cases[] = {
        {"4s 6h(4s) 9h(6h) Kd(9h)", {3}},
        {"4s 6h(4s) 9h(6h) Kd(9h) 3c 7c(3c) 2d(7c) Jd(2d)", {3, 4, 5, 6}},
    };
    for (const auto& [cards, items] : cases) {
        Chosen world(items);
        CardTable table(Game::read(cards, "5c Jh"), 30, &world);
        table.startLevel();
        for (float waited = 0; table.isForbid() && waited < 20; waited += 0.1f) table.advance(0.1f);
        EXPECT_EQ(table.comboCount, 3) << items.size() << " boosters: the player's turn comes after them";
    }
}

TEST(Boosters, JokerTakesTheSeatOfAPlainCard) {
    Chosen world({4});
    Game game("4s+s9 9h 8c(9h)", "5c Jh", 30, &world);
    EXPECT_EQ(game.at("9h").t, kind::joker);
    EXPECT_FALSE(game.free(game.at("8c")));
}

TEST(Boosters, DieAndJokersFillTheStock) {
    for (unsigned seed = 1; seed < 50; seed++) {
        Chosen world({5, 6});
        CardTable table(Game::read("4s 9h", "5c Jh 2c 3c"), 30, &world, seed);
        table.startLevel();
        table.settle();
        EXPECT_GE(table.stockCards().size(), 3u + 1 + 2);
        EXPECT_LE(table.stockCards().size(), 3u + 6 + 2);
        int jokers = 0;
        for (const int id : table.stockCards()) jokers += !table.card(id).ordinary();
        EXPECT_EQ(jokers, 2);
    }
}

TEST(Boosters, TheTableWaitsForOneAfterAnother) {
    const auto locks = [](std::vector<int> items) {
        Chosen world(std::move(items));
        CardTable table(Game::read("4s 6s 9h 9d 9c Kh", "5c Jh"), 30, &world);
        table.startLevel();
        float locked = 0;
        for (; table.isForbid(); locked += 0.1f) table.advance(0.1f);
        return locked;
    };
    const float deal = locks({});
    constexpr float joker = 2.06f, colourJokers = 1.5f, lightning = 2.3f;
    EXPECT_NEAR(locks({3}), deal + lightning, 0.4f);
    EXPECT_NEAR(locks({3, 4, 6}), deal + joker + colourJokers + lightning, 0.4f);
}
