#include "cards/model/AutoPlayer.h"

#include <gtest/gtest.h>

#include "Game.h"
#include "cards/model/Rules.h"

TEST(Player, TakesTheLongestRun) {
    // From the 5, only the way over the 4 clears the table.
    Game game("4h 6s 3d 2c Ad Kc 6h(Kc)", "5c 7c 9h");
    EXPECT_EQ(Player(game).playOut(), Outcome::playing);
    EXPECT_EQ(game.waste().substr(0, 17), "5c 4h 3d 2c Ad Kc");
}

TEST(Player, KnowsTheSpecialCards) {
    const char* tables[] = {
        "volcano Kh Ks",     "windmill 4s+fl1", "moleCatcher mole", "gift",  "magnet+n1 Kd", "magnet+n2",
        "mirror 6d a=5h 6s", "4s+l1 joker",     "4s+cl2 joker",     "4s+b1", "windmill",
    };
    for (const auto* table : tables) {
        Game game(table, "5c 3c 5d 5h 5s");
        EXPECT_EQ(Player(game).playOut(), Outcome::won) << table;
    }
    for (const auto& [name, number] : kind::all) {
        Card card;
        card.t = number;
        const auto has = [word = std::string(name)](const std::string& table) {
            return table.find(word) != table.npos;
        };
        if (rules::kindOf(card).tapped != rules::refuse)
            EXPECT_TRUE(std::ranges::any_of(tables, has)) << "when is it worth a tap? " << name;
    }
}
