// Thousands of small levels in which every special card and everything that a card can wear meets every other, played
// by somebody who taps anywhere, at any moment.
#include <gtest/gtest.h>

#include "cards/model/CardTable.h"

namespace {

class Anything : public Outside {
public:
    explicit Anything(unsigned seed) : luck(seed) {}
    int questSuit() override { return luck.below(5) - 1; }
    CardTokens tokens(FeatureId) override { return {.cards = luck.percent(20) ? 5 : 0}; }
    std::vector<int> takeBoosters() override {
        std::vector<int> chosen;
        for (int item = 3; item <= 6; item++)
            if (luck.percent(20)) chosen.push_back(item);
        return chosen;
    }
    void earn(int coins) override {
        EXPECT_GE(coins, 0);
        purse += coins;
    }
    Luck luck;
    int purse = 0;
};

CardData anyCard(Luck& luck, int id) {
    constexpr int nobodyKnows[] = {17, 99};
    CardData card;
    card.id = id;
    card.x = float(luck.below(3) - 1) * 100;
    card.i = id;
    card.t = luck.below(4);
    if (luck.percent(30)) card.num = luck.percent(10) ? wild : luck.below(15);
    if (luck.percent(25)) {
        constexpr int known = int(std::size(kind::all));
        const int which = luck.below(known + 2);
        card.t = which < known ? kind::all[which].number : nobodyKnows[which - known];
        card.num = 1 + luck.below(3);
        card.sn = 1 + luck.below(4);
    }
    for (const CardField& field : cardFields)
        if (field.inFiles && luck.percent(4)) card.*field.value = 1 + luck.below(4);
    if (luck.percent(4)) card.inversed = {luck.below(52), luck.below(60)};
    for (int above = 0; above < id; above++)
        if (luck.percent(150 / (id + 1))) card.o.push_back(above);
    return card;
}

LevelData anyLevel(Luck& luck) {
    LevelData level;
    for (int id = 0, n = 1 + luck.below(16); id < n; id++) level.cards.push_back(anyCard(luck, id));
    while (luck.percent(20)) {
        auto& next = level.extraTablesCards.emplace_back();
        for (int id = 0, n = luck.below(8); id < n; id++) next.push_back(anyCard(luck, id));
    }
    level.bottomNum = 1 + luck.below(12);
    level.continuousRewardCoins = {10, 20};
    return level;
}

// Everything that must hold between any two steps.
void check(const CardTable& table) {
    std::vector<int> seen(table.cards().size());
    for (const int id : table.stockCards()) {
        seen[size_t(id)]++;
        EXPECT_EQ(table.card(id).phase, Phase::stock);
    }
    for (const int id : table.wasteCards()) {
        seen[size_t(id)]++;
        const Phase phase = table.card(id).phase;
        EXPECT_TRUE(phase == Phase::waste || phase == Phase::flying || phase == Phase::drawing);
    }
    int keys = 0;
    for (const Card& card : table.cards()) {
        const bool piled = card.phase == Phase::stock || card.phase == Phase::waste || card.phase == Phase::flying ||
                           card.phase == Phase::drawing;
        EXPECT_EQ(seen[size_t(card.id)], piled ? 1 : 0) << "card " << card.id;
        if (table.free(card) && card.ordinary()) {
            EXPECT_TRUE(card.faceUp) << "card " << card.id;
            EXPECT_NE(card.num, openRank) << "card " << card.id;
        }
        keys += card.hasKey;
    }
    EXPECT_LE(keys, table.keyCardCount);
    // These can't be tapped: one that lay free for ever would keep its table from being cleared.
    if (table.settled())
        for (const int id : table.tableCards())
            EXPECT_FALSE(table.free(table.card(id)) &&
                         (table.card(id).t == kind::addStock || table.card(id).t == kind::dice))
                << "card " << id;
    EXPECT_GE(table.comboCount, 0);
    EXPECT_GE(table.playedCount, 0);
}

} // namespace

TEST(AnyGame, EndsAndKeepsEveryCardInOnePlace) {
    int won = 0, lost = 0, spent = 0;
    for (unsigned seed = 1; seed <= 3000 && !testing::Test::HasFailure(); seed++) {
        SCOPED_TRACE("seed " + std::to_string(seed));
        Anything world(seed);
        Luck& luck = world.luck;
        CardTable table(anyLevel(luck), 1 + luck.below(700), &world, seed);
        table.startLevel();
        int steps = 0;
        // The last cards may be out of reach; then the player gives up with the stock spent.
        for (; table.outcome() == Outcome::playing && steps < 2000; steps++) {
            switch (luck.below(12)) {
                case 0:
                    table.undo();
                    break;
                case 1:
                    table.settle();
                    break;
                case 2:
                    if (luck.percent(3)) table.placeJokerOnWaste();
                    break;
                case 3:
                case 4:
                    if (!table.stockCards().empty()) table.tap(table.stockCards()[0]);
                    break;
                case 5:
                    table.advance(float(luck.below(200)) / 100);
                    break;
                case 6:
                    if (const Card* card = table.findPlayableCard()) table.tap(card->id);
                    break;
                default:
                    table.tap(luck.below(int(table.cards().size())));
            }
            check(table);
            if (steps > 500 && table.stockCards().empty()) break;
        }
        table.settle();
        check(table);
        EXPECT_LT(steps, 2000);
        (table.outcome() == Outcome::won ? won : table.outcome() == Outcome::lost ? lost : spent)++;
    }
    std::printf("won %d lost %d spent %d\n", won, lost, spent);
}

// However long a frame takes, the same taps lead to the same table.
TEST(AnyGame, GoesTheSameWayAtAnyFrameRate) {
    for (unsigned seed = 1; seed <= 1000 && !testing::Test::HasFailure(); seed++) {
        SCOPED_TRACE("seed " + std::to_string(seed));
        Luck luck(seed);
        LevelData level = anyLevel(luck);
        for (CardData& card : level.cards) card.ti = 0; // the only thing that watches the clock
        CardTable fast(level, 30, nullptr, seed), slow(level, 30, nullptr, seed);
        const float frame = 0.01f * float(1 + luck.below(60));
        for (int move = 0; move < 60; move++) {
            if (move == 0) {
                fast.startLevel();
                slow.startLevel();
            } else {
                const int card = luck.below(int(fast.cards().size()));
                fast.tap(card);
                slow.tap(card);
            }
            fast.settle();
            while (!slow.settled()) slow.advance(frame);
            ASSERT_EQ(fast.cards().size(), slow.cards().size());
            for (const Card& card : fast.cards()) {
                ASSERT_EQ(card.phase, slow.card(card.id).phase) << card.id;
                ASSERT_EQ(card.num, slow.card(card.id).num) << card.id;
            }
        }
    }
}

TEST(AnyGame, UndoRestoresPlainTables) {
    for (unsigned seed = 1; seed <= 300; seed++) {
        Luck luck(seed);
        LevelData level = anyLevel(luck);
        level.extraTablesCards.clear();
        for (CardData& card : level.cards) {
            CardData plain;
            plain.id = card.id;
            plain.o = card.o;
            card = plain;
        }
        CardTable table(level, 3, nullptr, seed);
        table.startLevel();
        table.settle();
        for (int move = 0; move < 30 && table.outcome() == Outcome::playing && !table.stockCards().empty(); move++) {
            const CardTable before = table.rehearsal();
            const Card* fits = table.findPlayableCard();
            table.tap(fits ? fits->id : table.stockCards()[0]);
            const CardTable played = table.rehearsal();
            table.settle();
            // A full streak bar has filled the stock meanwhile.
            if (table.cards().size() != before.cards().size() || !table.canUndo()) continue;
            table.undo();
            table.settle();
            EXPECT_EQ(table.stockCards(), before.stockCards());
            EXPECT_EQ(table.wasteCards(), before.wasteCards());
            EXPECT_EQ(table.tableCards(), before.tableCards());
            for (const Card& card : before.cards()) EXPECT_EQ(table.card(card.id).faceUp, card.faceUp) << card.id;
            table = played;
            table.settle();
        }
    }
}
