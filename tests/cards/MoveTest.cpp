#include <gtest/gtest.h>

#include "Game.h"

// From the waste's side: what may lie on what.
TEST(CardTable, MoveRule) {
    const struct {
        const char *waste, *card;
        bool fits;
    } cases[] = {
        {"Kc", "Ah", true},
        {"Ac", "Kh", true},
        {"6c", "8h", false},
        {"4c", "5h", true},
        {"4c", "4h", false},
        {"*s", "9s", true},
        {"*s", "9c", false},
        {"9s", "*s", true},
        {"*s", "*s", true},
        {"*s", "*c", false},
        {"9s", "joker", true},
        {"joker", "9s", true},
        {"joker", "joker", true},
        {"joker", "*d", true},
        {"joker", "mole", false},
        {"9s", "mole", false},
        {"9h", "redJoker", true},
        {"9s", "redJoker", false},
        {"redJoker", "Kd", true},
        {"redJoker", "Ks", false},
        {"9s", "blackJoker", true},
        {"blackJoker", "3c", true},
        {"blackJoker", "redJoker", false},
        {"joker", "redJoker", true},
        {"redJoker", "joker", true},
        {"redJoker", "redJoker", true},
        {"4c", "5h+s1", false},
        {"4c", "5h+fl1", false},
        {"4c", "joker+s1", false},
    };
    for (const auto& c : cases) {
        Game game(std::string("a=") + c.card + " Ts", std::string("b=") + c.waste);
        EXPECT_EQ(game.canPlayToWaste(game.at("a")), c.fits) << c.card << " onto " << c.waste;
    }
}

TEST(CardTable, PlaysDrawsAndWins) {
    Game game("6h 7s(6h) Qd(7s)", "5c 9d Jh");
    EXPECT_EQ(game.waste(), "5c");
    game.play("7s");
    EXPECT_EQ(game.waste(), "5c") << "it lies under the 6";
    game.play("6h");
    game.play("7s");
    EXPECT_EQ(game.waste(), "5c 6h 7s");
    EXPECT_EQ(game.comboCount, 2);
    game.play("Qd");
    EXPECT_EQ(game.table(), "Qd");
    game.draw();
    EXPECT_EQ(game.comboCount, 0);
    game.draw();
    game.play("Qd");
    EXPECT_EQ(game.outcome(), Outcome::won);
    EXPECT_TRUE(game.isForbid());
}

TEST(CardTable, UndoGoesBackMoveByMove) {
    Game game("6h 7s(6h) Qd(7s)", "5c 9d Jh");
    EXPECT_FALSE(game.canUndo()) << "the first card stays";
    game.play("6h");
    game.draw();
    game.undo();
    EXPECT_EQ(game.stock(), "9d Jh");
    game.undo();
    game.settle();
    EXPECT_EQ(game.table(), "6h 7s Qd");
    EXPECT_FALSE(game.free(game.at("7s")));
    EXPECT_FALSE(game.canUndo());
}
