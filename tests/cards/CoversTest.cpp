// What cards wear: some of it costs a waste card, some runs out by itself, some is worth having.
#include <gtest/gtest.h>

#include "Game.h"
#include "cards/model/Rules.h"

// A tap on a card that fits takes its cover off instead of playing it, and uses up the waste card.
TEST(Covers, CostAWasteCard) {
    const struct {
        const char* card;
        int taps;
    } cases[] = {{"4s+l1", 1}, {"4s+cl2", 2}, {"4s+h9", 1}};
    for (const auto& c : cases) {
        Game game(std::string("a=") + c.card + " Ks", "5c b=5d c=5h");
        game.draw();
        game.draw();
        for (int tap = 0; tap < c.taps; tap++) {
            EXPECT_EQ(game.table(), "a Ks") << c.card;
            game.play("a");
        }
        EXPECT_EQ(game.wasteCards().size(), 3u - size_t(c.taps)) << c.card;
        game.play("a");
        EXPECT_EQ(game.table(), "Ks") << c.card;
    }
}

TEST(Covers, ACardFromTheTableCanBeThrownOnceItLies) {
    Game game("6h 7s+l1 Ks", "5c 9d");
    game.tap("6h");
    game.tap("7s");
    EXPECT_EQ(game.at("7s").l, 1) << "it still flies";
    game.settle();
    EXPECT_EQ(game.at("7s").l, 0) << "the tap has waited";
    EXPECT_EQ(game.waste(), "5c");
}

TEST(Covers, ThrowingTheLastWasteCardDrawsAnother) {
    Game game("4s+l1 Ks", "5c 9d");
    game.play("4s");
    EXPECT_EQ(game.waste(), "9d");
    game.at("4s").l = 1;
    game.at("9d").num = 4;
    game.play("4s");
    EXPECT_EQ(game.waste(), "") << "the stock is empty too";
    game.play("4s");
    EXPECT_EQ(game.table(), "4s Ks");
}

TEST(Covers, ACardThatDoesNotFitTakesNothingOff) {
    Game game("9s+l1 8s+b3 Ks", "5c 9d");
    game.play("9s");
    game.play("8s");
    EXPECT_EQ(game.waste(), "5c");
    EXPECT_EQ(game.told(What::refuses), 2);
}

// What CardFields.inc says of a thing is what a tap finds.
TEST(Covers, DoWhatTheirListSays) {
    for (const CardField& field : cardFields) {
        Game game("9s", "5c");
        Card& card = game.at("9s");
        card.num = 3;
        card.*field.value = 1;
        EXPECT_EQ(rules::coverOn(card) != nullptr, field.does == CardField::covers) << field.name;
        EXPECT_EQ(game.canPlayToWaste(card), field.does != CardField::blocks) << field.name;
    }
}

TEST(Covers, UnderLeavesACardStaysOpenWhenAMoveIsUndone) {
    Game game("6h 9s+cl1(6h) Ks", "5c");
    game.play("6h");
    const int turned = game.told(What::turnsUp);
    game.undo();
    game.settle();
    game.play("6h");
    EXPECT_EQ(game.told(What::turnsUp), turned);
}

// An effect plays cards that the player couldn't.
TEST(Covers, StayOffTheWaste) {
    std::vector<std::string> all{"mirror", "?s+n-5", "9s+tu-3"};
    for (const CardField& field : cardFields)
        if (field.does != CardField::counts) all.push_back(std::string("9s+") + field.name + "9");
    for (const std::string& hidden : all) {
        Game game("volcano a=" + hidden + " 2h b=2s(2h) c=2c(b)", "5c 9d");
        game.play("volcano");
        const Card& card = game.at("a");
        EXPECT_EQ(card.phase, Phase::waste) << hidden;
        EXPECT_TRUE(card.ordinary() && card.num >= 0 && card.num < 13) << hidden << ": it shows its face";
        for (const CardField& field : cardFields)
            EXPECT_TRUE(card.*field.value == 0 || field.does == CardField::counts) << hidden << " keeps " << field.name;
    }
}

// ---- Bombs

TEST(Bomb, TicksWithEveryMoveWhileItIsFree) {
    Game game("6h a=9s+b3 b=9d+b3(6h) Kh", "5c 4d Jh");
    EXPECT_EQ(game.at("a").b, 3) << "the first card of the level is no move";
    game.draw();
    EXPECT_EQ(game.at("a").b, 2);
    game.undo();
    game.play("6h");
    EXPECT_EQ(game.at("a").b, 1);
    EXPECT_EQ(game.at("b").b, 2) << "free since this move";
    game.draw();
    EXPECT_EQ(game.outcome(), Outcome::lost);
}

TEST(Bomb, TwoTapsCostOneWasteCard) {
    Game game("4s+b3 Kh(4s)", "5c 5d 5h");
    game.draw();
    game.draw();
    game.tap("4s");
    game.tap("4s");
    EXPECT_EQ(game.waste(), "5c 5d");
    game.settle();
    EXPECT_EQ(game.waste(), "5c 5d");
    EXPECT_EQ(game.table(), "Kh");
}

// ---- What runs out

TEST(Hourglass, LetsGoAfterEnoughPlays) {
    Game game("4s 3s 5h+s2 2h+s1(4s) Kh", "5c 4d");
    game.play("4s");
    EXPECT_EQ(game.at("5h").s, 1);
    EXPECT_EQ(game.at("2h").s, 0) << "it turns from the play that frees it";
    game.play("5h");
    EXPECT_EQ(game.waste(), "5c 4s");
    game.draw();
    EXPECT_EQ(game.at("5h").s, 1);
}

TEST(Medusa, TurnsToStoneThatTwoWasteCardsBreak) {
    Game game("6h 4s+st1 Ks(6h)", "5c 5d 5h a=5h");
    game.draw();
    EXPECT_EQ(game.at("4s").st, 1) << "a draw is no play";
    game.play("6h");
    EXPECT_EQ(game.at("4s").medusaState, 2);
    game.draw();
    game.play("4s");
    EXPECT_EQ(game.at("4s").medusaState, 1);
    game.draw();
    game.play("4s");
    EXPECT_EQ(game.at("4s").medusaState, 0);
    EXPECT_EQ(game.waste(), "5c 5d 6h");
}

TEST(Snow, FreezesTwoOthers) {
    Game game("6h 9s+sf1(6h) a=7s b=7d c=7c+s5 Ks(9s)", "5c 8d");
    game.tap("6h");
    EXPECT_TRUE(game.isForbid());
    game.settle();
    int frozen = 0;
    for (const auto* card : {"9s", "a", "b", "c", "Ks"}) frozen += game.at(card).iceState;
    EXPECT_EQ(frozen, 2);
    game.at("a").iceState = 1;
    game.play("a");
    EXPECT_EQ(game.at("a").iceState, 0);
    EXPECT_EQ(game.waste(), "5c") << "the 6 broke the ice";
}

TEST(Drift, MovesTheRankRound) {
    Game game("6h Ks+var1 Ad+var2 Qc+var3 9h+var1(6h) 4c", "5c 3d");
    game.play("6h");
    EXPECT_EQ(game.at("Ks").num, 0);
    EXPECT_EQ(game.at("Ad").num, 12);
    EXPECT_EQ(game.at("Qc").num, 1);
    EXPECT_EQ(game.at("9h").num, 9) << "free since this move";
    game.draw();
    EXPECT_EQ(game.at("Ks").num, 1);
}

TEST(Generator, SpoilsTheNextStockCardAndBeginsAgain) {
    Game game("6h 9s+h2 Kd", "5c 3d 4d 8c Jh");
    game.play("6h");
    EXPECT_EQ(game.at("9s").h, 1);
    game.draw();
    EXPECT_EQ(game.stock(), "8c Jh");
    EXPECT_EQ(game.at("9s").h, 2);
}

// ---- What is worth having

TEST(Woodpecker, KnocksAPlainCardOffTheTable) {
    Game game("4s+w1 9s+s2 8h+w1 *h Qd 7c Kh(Qd)", "5c 3d");
    game.tap("4s");
    game.tap("Qd");
    game.settle();
    EXPECT_EQ(game.table(), "9s 8h *h 7c Kh");
}

TEST(TimedBonus, MakesAnotherCardAJoker) {
    // Whatever the card wore, the joker can be played.
    for (const auto* other : {"9s", "9s+fl1", "9s+st1", "9s+st3", "9s+b4", "9s+h3", "9s+var1", "mirror"}) {
        Game game(std::string("4s+ti20 a=") + other, "5c 3d");
        game.play("4s");
        EXPECT_EQ(game.at("a").t, kind::joker) << other;
        game.play("a");
        EXPECT_EQ(game.outcome(), Outcome::won) << other;
    }
}

TEST(TimedBonus, RunsOutWhileTheCardLiesOpen) {
    Game game("4s+ti20 a=9s 3h+ti10(a)", "5c 3d");
    game.advance(19);
    EXPECT_EQ(game.at("4s").ti, 20);
    game.advance(2);
    EXPECT_EQ(game.at("4s").ti, 0);
    EXPECT_EQ(game.at("3h").ti, 10) << "nobody has seen it yet";
    game.play("4s");
    EXPECT_EQ(game.at("a").t, 2);
}

TEST(Locks, LastAsLongAsTheLongestEffect) {
    // The bonus flies for 0.8 s, the snowballs for 1.8 s.
    Game game("4s+ti20 9s+sf1 a=7s b=7d 3h Kd", "5c 3d");
    game.tap("4s");
    game.advance(1);
    EXPECT_TRUE(game.isForbid());
    game.tap("3h");
    EXPECT_EQ(game.waste(), "5c 4s");
    game.advance(1);
    EXPECT_FALSE(game.isForbid());
}
