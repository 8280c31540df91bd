// The special cards, each in the smallest situation that shows its rule.
#include <gtest/gtest.h>

#include "Game.h"

// ---- Suits

// The quest's suit turns up more often, also where the level has fixed the rank alone.
TEST(Suits, FollowTheQuestWhereTheLevelNamesNone) {
    struct : Outside {
        int questSuit() override { return 2; }
    } world;
    LevelData level = Game::read("5h 4d(5h) 3d(5h) 2d(5h)", "6c");
    level.cards[1].anySuit = level.cards[2].anySuit = true;
    int wanted = 0;
    for (unsigned seed = 0; seed < 200; seed++) {
        CardTable table(level, 30, &world, seed);
        table.startLevel();
        table.settle();
        table.card(table.wasteCards()[0]).num = 5;
        table.tap(0);
        table.settle();
        wanted += (table.card(1).t == 2) + (table.card(2).t == 2);
        EXPECT_EQ(table.card(1).num, 3);
        EXPECT_EQ(table.card(3).t, 1);
    }
    EXPECT_NEAR(wanted, 400 * (0.39 + 0.61 / 4), 40);
}

// ---- Volcano

TEST(Volcano, PlaysFourCardsFreeOnesFirst) {
    Game game("volcano 2h 4s ?d(volcano) 9c 8h(2h) 7s(2h,4s) Td(4s) Jh", "5c 6d");
    game.play("volcano");
    EXPECT_EQ(game.waste(), "5c 2h 4s ?d 9c");
    EXPECT_GE(game.at("?d").num, 0);
    EXPECT_EQ(game.table(), "8h 7s Td Jh");
    EXPECT_EQ(game.comboCount, 4);
}

TEST(Volcano, HitsCardsUnderASingleCardToo) {
    Game game("volcano 4s+s9 9c(4s) 8h(4s,9c) ?d(9c) 3h(8h)", "5c 6d");
    game.play("volcano");
    EXPECT_EQ(game.waste(), "5c 4s 9c ?d 3h");
    EXPECT_GE(game.at("?d").num, 0) << "it turned up in flight";
    EXPECT_EQ(game.table(), "8h");
}

TEST(Volcano, ChosenCardsTakeNoTaps) {
    Game game("volcano 4s 6h 9h 9d Kh(4s)", "5c 6d");
    game.tap("volcano");
    game.tap("4s");
    EXPECT_EQ(game.waste(), "5c");
    game.settle();
    EXPECT_EQ(game.waste(), "5c 4s 6h 9h 9d") << "each in one pile, once";
}

TEST(Volcano, ACardThatPaysOutDoesSoWhenItIsTakenBack) {
    Game game("volcano 4s 6h 9h plus=addStock+n3(9h) 3c(plus)", "5c 6d 7d");
    game.play("volcano");
    EXPECT_EQ(game.wasteCards().back(), game["plus"]);
    game.undo();
    game.settle();
    EXPECT_EQ(game.table(), "3c");
    EXPECT_EQ(game.stockCards().size(), 2u + 3);
}

TEST(Volcano, ThePlayerGoesOnMeanwhile) {
    Game game("volcano 2h 4s 9h 9c 6d Kh", "5c 5d 5h 5s");
    game.tap("volcano");
    game.tap("5d");
    game.settle();
    EXPECT_EQ(game.waste(), "5c 5d 2h 4s 9h 9c") << "what is drawn lies below what is thrown";
}

TEST(Volcano, TheLastCardEndsTheTable) {
    Game game("volcano", "5c");
    game.play("volcano");
    EXPECT_EQ(game.outcome(), Outcome::won);
}

// ---- Magnets

TEST(Magnet, PullsTheFreeCardsOfItsColour) {
    Game game("magnet+n1 2h *d 4s 6h(2h) Qh+s3 9d(magnet)", "5c 6d");
    game.play("magnet");
    EXPECT_EQ(game.table(), "4s 6h 9d") << "what came free meanwhile stays";
    EXPECT_EQ(game.waste(), "5c");

    Game black("magnet+n2 2h 4s 9c", "5c 6d");
    black.play("magnet");
    EXPECT_EQ(black.table(), "2h");
}

TEST(Magnet, ChosenCardsTakeNoTaps) {
    Game game("magnet+n1 4h 6d Ks", "5c 9d");
    game.tap("magnet");
    game.tap("6d");
    game.tap("4h");
    game.settle();
    EXPECT_EQ(game.waste(), "5c");
    EXPECT_EQ(game.table(), "Ks");
}

// ---- Mole, windmill

TEST(Mole, LeavesWithACatcher) {
    Game game("a=moleCatcher b=moleCatcher 4s m=mole(4s) n=mole 9h(n) 3h", "5c 6d");
    game.tap("a");
    game.tap("4s");
    EXPECT_TRUE(game.isForbid());
    game.settle();
    EXPECT_EQ(game.table(), "b 4s m 9h 3h") << "the mole under the 4 is safe, and the 4 was locked";
    game.play("b");
    EXPECT_EQ(game.table(), "b 4s m 9h 3h");
    game.play("4s");
    game.play("b");
    EXPECT_EQ(game.table(), "9h 3h");
}

TEST(Windmill, BlowsTheFlowersOffFreeCards) {
    Game game("windmill 4s+fl1 3h+fl1(4s) 6h+fl1(windmill)", "5c 6d");
    game.play("4s");
    EXPECT_EQ(game.waste(), "5c");
    EXPECT_EQ(game.findPlayableCard()->id, game["windmill"]);
    game.play("windmill");
    EXPECT_EQ(game.at("4s").fl, 0);
    EXPECT_EQ(game.at("3h").fl, 1);
    EXPECT_EQ(game.at("6h").fl, 1) << "it came free too late";
}

// ---- More stock cards

TEST(ExtraStock, PaysOutWhenItComesFree) {
    Game game("4s addStock+n3(4s) 9h(addStock)", "5c 6d");
    game.play("4s");
    EXPECT_EQ(game.stockCards().size(), 1u + 3u);
    EXPECT_EQ(game.table(), "9h");

    Game dice("4s dice(4s) Ks", "5c 6d");
    const int shown = dice.at("dice").num;
    dice.play("4s");
    EXPECT_EQ(dice.stockCards().size(), 1u + size_t(shown));
}

TEST(ExtraStock, TheLastCardOfATable) {
    for (const auto* table : {"addStock+n2", "4s addStock+n2(4s)", "4s addStock+n0(4s)", "dice"}) {
        Game game(table, "5c 6d");
        if (game.outcome() == Outcome::playing) game.play("4s");
        EXPECT_EQ(game.outcome(), Outcome::won) << table;
    }
}

TEST(Gift, OpensWhenItComesFree) {
    Game game("4s gift(4s) 9h(gift)", "5c 6d");
    game.play("4s");
    EXPECT_EQ(game.table(), "9h");
    EXPECT_GE(game.stockCards().size(), 1u + 3u);
    EXPECT_LE(game.stockCards().size(), 1u + 4u);
}

TEST(Gift, WaitsForATapWhenItIsDealtFreeOrLiesUnderLeaves) {
    Game game("4s a=gift b=gift+cl1(4s)", "5c 6d");
    game.play("4s");
    EXPECT_EQ(game.table(), "a b");
    game.play("a");
    game.play("b");
    EXPECT_EQ(game.outcome(), Outcome::won);
}

// ---- Countdown, bottle, collectors

TEST(Countdown, StrikesAfterEnoughPlays) {
    Game game("4s 3h countdown+sn2 9h Kd ?s(9h) 8c+s5", "5c 6d");
    game.draw();
    EXPECT_EQ(game.at("countdown").sn, 2) << "a draw is no play";
    game.undo();
    game.play("4s");
    EXPECT_EQ(game.at("countdown").sn, 1);
    game.play("3h");
    EXPECT_EQ(game.outcome(), Outcome::won) << "four others left with it";
}

TEST(Countdown, AStrikeMakesNoOtherCardMissItsTurn) {
    Game game("4s countdown+sn1 9h 9d Kd Ks 8c+s5 Qc+s5", "5c 6d");
    game.play("4s");
    EXPECT_EQ(game.table(), "8c Qc");
    EXPECT_EQ(game.at("8c").s, 4);
    EXPECT_EQ(game.at("Qc").s, 4);
}

TEST(Bottle, BurstsWithTheThirdPour) {
    Game game("a=4h b=3h c=2h d=Ad bottle Kh Kd+s9 Ks Kc", "5c 6d");
    game.at("bottle").bottleSuit = 2;
    game.play("a");
    EXPECT_EQ(game.at("bottle").fill, 0);
    for (const auto* card : {"b", "c", "d"}) {
        game.at("bottle").bottleSuit = game.at(card).t;
        game.play(card);
    }
    EXPECT_EQ(game.tableCards().size(), 1u) << "three of four kings went with it";
    EXPECT_FALSE(game.isForbid());
}

TEST(Bottle, TheLevelEndsWithTheBottleAndItsVictims) {
    Game game("4h 3h 2h bottle Kh", "5c 6d");
    for (const auto* card : {"4h", "3h", "2h"}) {
        game.at("bottle").bottleSuit = 0;
        game.play(card);
    }
    EXPECT_EQ(game.outcome(), Outcome::won);
}

TEST(Bottle, IsNeverLeftAlone) {
    Game game("4c 3c 2c bottle Kh(bottle)", "5c 6d");
    for (const auto* card : {"4c", "3c", "2c"}) {
        game.at("bottle").bottleSuit = 0;
        game.play(card);
    }
    EXPECT_EQ(game.table(), "Kh");

    // What could still fill it waits for what it hides, or went with another one.
    EXPECT_EQ(Game("bottle 9h+fl1 windmill(bottle) 8c(9h)", "5c 6d").table(), "windmill 8c");
    EXPECT_EQ(Game("bottle mole moleCatcher(bottle)", "5c 6d").table(), "mole moleCatcher");
    Game two("4h 3h 2h a=bottle b=bottle 9h 9d 9s Kh(b)", "5c 6d");
    for (const auto* card : {"4h", "3h", "2h"}) {
        two.at("a").bottleSuit = 0;
        two.play(card);
    }
    EXPECT_EQ(two.table(), "Kh");
}

TEST(Collector, TakesCardsOfItsColourOnTheirWay) {
    Game game("6h 7d 8h 9s red=collector+tu2 black=collector+tu1 2c(red)", "5c 6d");
    game.play("6h");
    EXPECT_EQ(game.at("red").tu, 1);
    game.play("7d");
    EXPECT_EQ(game.table(), "8h 9s black 2c");
    game.play("8h");
    game.play("9s");
    EXPECT_EQ(game.table(), "2c");
    EXPECT_EQ(game.waste(), "5c 6h 7d 8h 9s");
}

// ---- Faces

TEST(TwoFaced, TurnsWithEveryMoveAndBackWithAnUndo) {
    LevelData level = Game::read("4s 9h Kh", "5c 6d");
    level.cards[1].inversed = {27, 3}; // the 2 of the third suit, the 4 of hearts
    Game game(level, "4s 9h Kh", "5c 6d");
    Card& card = game.at("9h");
    EXPECT_EQ(card.num, 1);
    EXPECT_EQ(card.t, 2);
    game.play("4s");
    EXPECT_EQ(card.num, 3);
    EXPECT_EQ(card.t, 0);
    game.undo();
    game.settle();
    EXPECT_EQ(card.num, 1);
    game.draw();
    EXPECT_EQ(card.num, 3);
    game.undo();
    EXPECT_EQ(card.num, 1);
}

TEST(Mirror, TakesTheFaceOfTheWasteCard) {
    for (const auto* table : {"mirror 4s Ks", "4s mirror(4s) Ks", "4s mirror+n7(4s) Ks"}) {
        Game game(table, "5c 6d");
        game.play("4s");
        EXPECT_TRUE(game.at("mirror").ordinary()) << table << ": it has a face under its mirror";
        game.play("mirror");
        EXPECT_EQ(game.at("mirror").num, 3) << table;
        EXPECT_EQ(game.at("mirror").mirrorState, 0);
        game.draw();
        game.at("6d").num = 2;
        game.play("mirror");
        EXPECT_EQ(game.table(), "Ks") << table;
    }
}
