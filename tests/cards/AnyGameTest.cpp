// Thousands of small levels in which every special card and everything that a card can wear meets every other, played
// by somebody who taps anywhere, at any moment.
#include <gtest/gtest.h>

#include <algorithm>
#include <numeric>

#include "cards/model/CardTable.h"

namespace {

class Anything : public Outside {
public:
    explicit Anything(unsigned seed) : luck(seed) {}
    int questSuit() override { return luck.below(5) - 1; }
    bool running(int) override { return luck.percent(20); }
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
    constexpr int kinds[] = {5, 6, 7, 8, 9, 10, 11, 21, 22, 23, 24, 25, 26, 29, 30, 31, 32, 17, 99};
    CardData card;
    card.id = id;
    card.x = float(luck.below(3) - 1) * 100;
    card.i = id;
    card.t = luck.below(4);
    if (luck.percent(30)) card.num = luck.percent(10) ? wild : luck.below(15);
    if (luck.percent(25)) {
        card.t = kinds[luck.below(int(std::size(kinds)))];
        card.num = 1 + luck.below(3);
        card.sn = 1 + luck.below(4);
    }
    int CardData::*const worn[] = {&CardData::l,  &CardData::b,  &CardData::s,  &CardData::g,
                                   &CardData::st, &CardData::w,  &CardData::tu, &CardData::sf,
                                   &CardData::ti, &CardData::cl, &CardData::h,  &CardData::var};
    for (const auto field : worn)
        if (luck.percent(4)) card.*field = 1 + luck.below(4);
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
        if (card.faceUp && card.ordinary()) {
            EXPECT_NE(card.num, openRank);
        }
        keys += card.hasKey;
    }
    EXPECT_LE(keys, table.keyCardCount);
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
