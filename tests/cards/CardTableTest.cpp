// The moves that every level has: play, draw, undo, the next table, the end.
#include "cards/model/CardTable.h"

#include <gtest/gtest.h>

#include "Game.h"

TEST(CardTable, WhatFitsTheWaste) {
    const struct {
        const char *waste, *card;
        bool fits;
    } cases[] = {
        {"Kc", "Ah", true},          {"Ac", "Kh", true},          {"6c", "8h", false},
        {"4c", "5h", true},          {"4c", "4h", false},         {"*s", "9s", true},
        {"*s", "9c", false},         {"9s", "*s", true},          {"*s", "*s", true},
        {"*s", "*c", false},         {"9s", "joker", true},       {"*s", "joker", true},
        {"joker", "9s", true},       {"joker", "joker", true},    {"joker", "*d", true},
        {"joker", "mole", false},    {"9s", "mole", false},       {"9h", "redJoker", true},
        {"9s", "redJoker", false},   {"redJoker", "Kd", true},    {"redJoker", "Ks", false},
        {"9s", "blackJoker", true},  {"blackJoker", "3c", true},  {"blackJoker", "redJoker", false},
        {"joker", "redJoker", true}, {"redJoker", "joker", true}, {"redJoker", "redJoker", true},
        {"4c", "5h+s1", false},      {"4c", "5h+fl1", false},     {"4c", "joker+s1", false},
    };
    for (const auto& c : cases) {
        Game game(std::string("a=") + c.card + " Ts", std::string("b=") + c.waste);
        EXPECT_EQ(game.canPlayToWaste(game.at("a")), c.fits) << c.card << " onto " << c.waste;
    }
}

TEST(CardTable, PlaysUntilTheTableIsClear) {
    Game game("6h 7s(6h) Qd(7s)", "5c 9d Jh");
    EXPECT_EQ(game.waste(), "5c");
    game.play("7s");
    EXPECT_EQ(game.waste(), "5c") << "it lies under the 6";
    game.play("6h");
    game.play("7s");
    game.play("Qd");
    EXPECT_EQ(game.waste(), "5c 6h 7s");
    EXPECT_EQ(game.table(), "Qd");
    EXPECT_EQ(game.comboCount, 2);
    game.draw();
    game.draw();
    EXPECT_EQ(game.comboCount, 0);
    game.play("Qd");
    EXPECT_EQ(game.outcome(), Outcome::won);
    EXPECT_TRUE(game.isForbid());
}

TEST(CardTable, ACardThatTurnsUpGetsARankAndKeepsIt) {
    Game game("6h ?s(6h) Qd", "5c 9d");
    EXPECT_EQ(game.at("?s").num, openRank);
    game.play("6h");
    const int rank = game.at("?s").num, suit = game.at("?s").t;
    EXPECT_GE(rank, 0);
    game.undo();
    game.settle();
    EXPECT_FALSE(game.at("?s").faceUp);
    game.play("6h");
    EXPECT_EQ(game.at("?s").num, rank);
    EXPECT_EQ(game.at("?s").t, suit);
}

// ---- Fast fingers

TEST(CardTable, ACardFliesWhileTheNextOneIsPlayed) {
    Game game("6h 7s Qd", "5c 9d");
    game.tap("6h");
    game.tap("7s");
    EXPECT_EQ(game.waste(), "5c 6h 7s");
    game.settle();
    EXPECT_EQ(game.waste(), "5c 6h 7s");
}

TEST(CardTable, ATapWaitsForTheCardThatTurnsOver) {
    Game game("8h 6s Qd", "5c 9d 2h");
    game.tap("9d");
    game.tap("8h");
    game.tap("6s");
    EXPECT_EQ(game.waste(), "5c 9d") << "one tap waits, and one only";
    EXPECT_FALSE(game.canUndo());
    game.settle();
    EXPECT_EQ(game.waste(), "5c 9d 8h");
    EXPECT_EQ(game.table(), "6s Qd");
}

TEST(CardTable, ADoubleTapOnTheStockDrawsOneCard) {
    Game game("8h 6s Qd", "5c 9d 2h");
    game.tap("9d");
    game.tap("2h");
    game.settle();
    EXPECT_EQ(game.waste(), "5c 9d") << "it may fit";
}

TEST(CardTable, NothingIsTakenBackInFlight) {
    Game game("6h Qd", "5c 9d 2h");
    game.tap("6h");
    game.undo();
    EXPECT_EQ(game.waste(), "5c 6h");
    game.settle();
    game.undo();
    EXPECT_EQ(game.waste(), "5c");
    game.tap("6h");
    EXPECT_EQ(game.waste(), "5c") << "it is still on its way back";
}

// ---- Undo

TEST(CardTable, UndoGoesBackToTheFirstCard) {
    Game game("6h 7s(6h) Qd(7s)", "5c 9d Jh");
    EXPECT_FALSE(game.canUndo()) << "the first card stays";
    game.play("6h");
    game.draw();
    game.undo();
    EXPECT_EQ(game.stock(), "9d Jh");
    game.undo();
    EXPECT_EQ(game.waste(), "5c 6h") << "a second tap in a hurry takes nothing more back";
    game.settle();
    game.undo();
    game.settle();
    EXPECT_EQ(game.table(), "6h 7s Qd");
    EXPECT_FALSE(game.free(game.at("7s")));
    EXPECT_EQ(game.comboCount, 0);
    EXPECT_TRUE(game.streak.marks().empty());
    EXPECT_FALSE(game.canUndo());
}

TEST(CardTable, NoUndoAcrossADeal) {
    Game game("6h 7s / 2h 8s Jd", "5c 9d 3c");
    game.play("6h");
    game.play("7s");
    EXPECT_EQ(game.table(), "2h 8s Jd");
    EXPECT_FALSE(game.canUndo());
    game.undo();
    EXPECT_EQ(game.waste(), "5c 6h 7s");
    game.play("8s");
    game.undo();
    game.settle();
    EXPECT_EQ(game.table(), "2h 8s Jd");
    EXPECT_FALSE(game.canUndo());
}

TEST(CardTable, AUsedJokerStays) {
    Game game("9h Qd", "5c 3d");
    game.placeJokerOnWaste();
    game.settle();
    EXPECT_FALSE(game.canUndo());
    game.play("9h");
    game.undo();
    game.settle();
    EXPECT_EQ(game.wasteCards().size(), 2u);
    EXPECT_FALSE(game.canUndo()) << "what lies below it stays, too";
}

// Somebody who follows it would draw, and bury the joker.
TEST(CardTable, TheHandLeavesTheStockWhenAJokerComes) {
    Game game("9h Qd", "5c 3d", 4);
    game.advance(5.1f);
    EXPECT_EQ(game.happenings().back().what, What::hint);
    game.placeJokerOnWaste();
    EXPECT_EQ(game.told(What::hintEnds), 1);
    game.advance(4.9f);
    EXPECT_EQ(game.told(What::hint), 0);
    game.advance(0.2f);
    EXPECT_EQ(game.happenings().back().card, game["Qd"]);
}

// ---- What a combo pays

TEST(CardTable, ComboCoins) {
    struct : Outside {
        void earn(int coins) override { purse += coins; }
        int purse = 0;
    } world;
    LevelData level = Game::read("6h 7s 8h 9s 2d", "5c Jh 4d");
    level.continuousRewardCoins = {10, 20, 30};
    level.bottomCardRewardCoins = 7;
    Game game(level, "6h 7s 8h 9s 2d", "5c Jh 4d", 1, &world);
    for (const auto* card : {"6h", "7s", "8h", "9s"}) game.play(card);
    EXPECT_EQ(world.purse, 10 + 20 + 30 + 30);
    game.undo();
    game.settle();
    game.play("9s");
    EXPECT_EQ(world.purse, 10 + 20 + 30 + 30 + 30) << "paid again after an undo";
    game.draw();
    EXPECT_EQ(game.streakCoinsCount, 120);
    game.undo();
    game.at("2d").num = 9;
    game.play("2d");
    EXPECT_EQ(game.outcome(), Outcome::won);
    EXPECT_EQ(world.purse, 120 + 10 + 2 * 7) << "a new combo, and two cards left in the stock";
}

// ---- Tables and keys

TEST(CardTable, KeysOpenTheNextTable) {
    Game game("6h 7s(6h) 8d(6h) / 2h / Jd", "5c 9d 3c 2s");
    EXPECT_EQ(game.keyCardCount, 2) << "the cards that lie on no other";
    game.play("6h");
    EXPECT_EQ(game.keyCardCount, 2);
    game.play("7s");
    EXPECT_EQ(game.keyCardCount, 1);
    game.tap("8d");
    game.advance(1);
    EXPECT_EQ(game.tableIndex, 0) << "the key flies first";
    game.settle();
    EXPECT_EQ(game.tableIndex, 1);
    EXPECT_EQ(game.keyCardCount, 1);
}

TEST(CardTable, KeysOfCardsThatAnEffectTakesCountToo) {
    Game game("magnet+n1 6h 9d / 2h", "5c 9s");
    EXPECT_EQ(game.keyCardCount, 3);
    game.play("magnet");
    EXPECT_EQ(game.tableIndex, 1);
    EXPECT_EQ(game.told(What::keyArrives), 3);
}

TEST(CardTable, ATableIsClearedOnce) {
    struct : Outside {
        void earn(int coins) override { purse += coins; }
        int purse = 0;
    } world;
    // Several effects end at different times after the last card has left.
    Game game("magnet+n1 6h 9d volcano 7s / next=magnet+n1 3d 4h / last=magnet+n1 2h 4d eruption=volcano 4s", "5c 9s",
              30, &world);
    game.tap("magnet");
    game.play("volcano");
    EXPECT_EQ(game.tableIndex, 1);
    game.play("next");
    EXPECT_EQ(game.tableIndex, 2);
    EXPECT_EQ(world.purse, 0);
    game.tap("last");
    game.play("eruption");
    EXPECT_EQ(game.outcome(), Outcome::won);
    EXPECT_EQ(world.purse, 10 * int(game.stockCards().size())) << "for what is left in the stock, once";
}

// ---- Outcomes

TEST(CardTable, OneOutcome) {
    Game game("6h a=9s+b1 b=9d+b1", "5c 4d");
    game.play("6h");
    EXPECT_EQ(game.outcome(), Outcome::lost);
    EXPECT_EQ(game.told(What::lost), 1) << "two bombs cost one life";
    game.tap("4d");
    EXPECT_EQ(game.waste(), "5c 6h") << "nothing moves any more";

    // The last cards are already on their way when the bomb goes off.
    Game late("volcano 9s+b1 6h", "5c 4d");
    late.tap("volcano");
    late.settle();
    EXPECT_EQ(late.table(), "");
    EXPECT_EQ(late.outcome(), Outcome::won) << "a bomb that was hit is none";

    // A bottle washes the last card away while it explodes.
    Game both("4h bottle 9s+b2", "5c 6d");
    both.at("bottle").fill = 2;
    both.at("bottle").bottleSuit = 0;
    both.tap("4h");
    both.tap("6d");
    both.settle();
    EXPECT_EQ(both.table(), "");
    EXPECT_EQ(both.outcome(), Outcome::lost);
}

TEST(CardTable, TheLastCardDecides) {
    struct Purse : Outside {
        void earn(int coins) override { held += coins; }
        int held = 0;
    };
    const struct {
        const char* table;
        std::vector<std::string> taps;
        int left; // in the stock
    } cases[] = {
        {"6h", {"6h"}, 3},
        {"6h windmill", {"6h", "windmill"}, 3},
        {"collector+tu2 6h 7d", {"6h", "7d"}, 3},
        {"mole moleCatcher", {"moleCatcher"}, 3},
        {"6h addStock+n2(6h)", {"6h"}, 5},
        {"6h+b9", {"6h"}, 3}, // its bomb takes the only card of the waste
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.table);
        Purse purse;
        Game game(c.table, "5c 9d 3c Jh", 30, &purse);
        for (const auto& card : c.taps) game.tap(card);
        // Effects still play, and the player taps on.
        for (int i = 0; i < 100; i++) {
            game.advance(0.1f);
            if (std::any_of(game.cards().begin(), game.cards().end(), [](const Card& card) { return card.lies(); }))
                continue;
            game.tap(game.stockCards().front());
            game.undo();
            game.giveUp();
        }
        EXPECT_EQ(game.outcome(), Outcome::won);
        EXPECT_EQ(int(game.stockCards().size()), c.left);
        EXPECT_EQ(purse.held, 10 * c.left);
    }
}

TEST(CardTable, TheStockIsSpentHoweverItsLastCardLeaves) {
    Game game("6h+h1 2s", "5c 9d 3c");
    EXPECT_FALSE(game.stockSpent());
    game.draw();
    EXPECT_EQ(game.stock(), "") << "the generator has spoilt the last one";
    EXPECT_TRUE(game.stockSpent());
    game.addStockCards(5);
    EXPECT_FALSE(game.stockSpent());

    Game first("6h 8h 2s", "5c 9d", 1);
    first.draw();
    EXPECT_FALSE(first.stockSpent()) << "a beginner still has the 8";
    first.play("8h");
    EXPECT_TRUE(first.stockSpent()) << "... and must not be stuck for ever";

    Game last("magnet+n1 4h", "5c");
    EXPECT_TRUE(last.stockSpent());
    last.tap("magnet");
    EXPECT_FALSE(last.stockSpent()) << "the magnet wins without more cards";
}

TEST(CardTable, PlaysTheSameGameAgain) {
    const auto play = [] {
        std::string all;
        CardTable table(Game::read("?h ?h ?h ?h(?h) ?h volcano", "5c 5c 5c 5c 5c 5c"), 30, nullptr, 7);
        table.startLevel();
        for (int i = 0; i < 20 && !table.stockCards().empty(); i++) {
            table.settle();
            const Card* card = table.findPlayableCard();
            table.tap(card ? card->id : table.stockCards()[0]);
            all += std::to_string(table.card(table.wasteCards().back()).num) + " ";
        }
        return all;
    };
    EXPECT_EQ(play(), play());
}
