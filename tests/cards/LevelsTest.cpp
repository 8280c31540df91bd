// All levels that the game ships with, as it reads them.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <set>

#include "cards/model/AutoPlayer.h"
#include "cards/model/Rules.h"
#include "engine/files/Files.h"

namespace {

class Levels : public testing::Test {
protected:
    static void SetUpTestSuite() { engine::files::setRoot(std::filesystem::current_path() / "build/resources"); }
    static void TearDownTestSuite() { engine::files::setRoot({}); }

    static LevelData read(int number) { return LevelData::readLevelSubset(number).value_or(LevelData{}); }
    /// Whether a free card is what the lesson speaks of, and fits the first waste card where that is known.
    static bool begins(int number, int firstRank, bool (*about)(const CardData&)) {
        const auto cards = read(number).cards;
        return std::any_of(cards.begin(), cards.end(), [&](const CardData& c) {
            return c.o.empty() && about(c) && (firstRank < 0 || CardTable::isRankAdjacent(firstRank, c.num));
        });
    }
};

// Everything that lies on a card, and on what lies there.
void collectAbove(const std::vector<CardData>& cards, const CardData& card, std::set<int>& above) {
    for (const int id : card.o)
        if (above.insert(id).second) collectAbove(cards, cards[size_t(id - 1)], above);
}

void checkTable(const std::vector<CardData>& cards) {
    int moles = 0, catchers = 0, windmills = 0, flowers = 0;
    ASSERT_FALSE(cards.empty());
    for (const CardData& card : cards) {
        ASSERT_EQ(&card, &cards[size_t(card.id - 1)]);
        EXPECT_TRUE((card.t >= 0 && card.t <= 3) ||
                    std::ranges::find(kind::all, card.t, &kind::Kind::number) != std::end(kind::all))
            << card.t;
        EXPECT_LE(std::abs(card.x), 405);
        EXPECT_TRUE(card.y >= -127 && card.y <= 213) << card.y;
        moles += card.t == kind::mole;
        catchers += card.t == kind::moleCatcher;
        windmills += card.t == kind::windmill;
        flowers += card.fl > 0;
        EXPECT_TRUE(card.fl == 0 || card.o.empty()) << "a windmill may miss card " << card.id;
        for (const int id : card.o) EXPECT_GT(cards[size_t(id - 1)].z, card.z) << "card " << card.id;
        if (card.t != kind::moleCatcher && card.t != kind::windmill) continue;
        std::set<int> above;
        collectAbove(cards, card, above);
        for (const int id : above) {
            const CardData& other = cards[size_t(id - 1)];
            EXPECT_TRUE(other.t != kind::mole && other.fl == 0) << "its help lies under card " << id;
        }
    }
    EXPECT_EQ(moles, catchers) << "one without the other stays for ever";
    EXPECT_TRUE(flowers == 0 || windmills > 0);
}

/// Nobody pays for a wand or a lightning that finds no card: one for each lies free, the wand's beside the middle.
void checkForBoosters(const std::vector<CardData>& cards) {
    int plain = 0, beside = 0;
    for (const CardData& data : cards) {
        Card card;
        static_cast<CardData&>(card) = data;
        if (!data.o.empty() || !rules::plain(card)) continue;
        plain++;
        beside += data.x != 0;
    }
    EXPECT_GE(plain, 2);
    EXPECT_GE(beside, 1);
}

} // namespace

TEST_F(Levels, CanAllBeReadAndHoldWhatTheyNeed) {
    constexpr int firstWithBoosters = 9;
    for (int number = 1; number <= LevelData::last; number++) {
        SCOPED_TRACE("level " + std::to_string(number));
        const auto level = LevelData::readLevelSubset(number);
        ASSERT_TRUE(level);
        for (int t = 0; t < level->DecideCount(); t++) checkTable(level->table(t));
        if (number >= firstWithBoosters) checkForBoosters(level->cards);
        EXPECT_GE(level->bottomNum, 1);
        EXPECT_GT(level->wildCost, 0);
        EXPECT_FALSE(level->cancelCost.empty() || level->bottomCardCost.empty() ||
                     level->continuousRewardCoins.empty());
        EXPECT_EQ(level->boosterCost.size(), 4u);
        ASSERT_EQ(level->starScores.size(), 3u);
        EXPECT_TRUE(std::is_sorted(level->starScores.begin(), level->starScores.end()));
        if (HasFailure()) return;
    }
}

// Where a lesson begins, the card that it speaks of lies there.
TEST_F(Levels, HaveTheCardsOfTheirLessons) {
    const struct {
        int level, firstRank; // the waste card; -1: any
        bool (*about)(const CardData&);
    } lessons[] = {
        {1, 5, [](const CardData& c) { return c.num >= 0; }},
        {2, 12, [](const CardData& c) { return c.num >= 0; }},
        {3, 9, [](const CardData& c) { return c.num >= 0; }},
        {11, 1, [](const CardData& c) { return c.num >= 0; }},
        {23, 1, [](const CardData& c) { return c.l == 1; }},
        {41, -1, [](const CardData& c) { return c.b > 0; }},
        {81, -1, [](const CardData& c) { return c.t == kind::mole; }},
        {501, 6, [](const CardData& c) { return c.st > 0; }},
        {601, -1, [](const CardData& c) { return c.t == kind::magnet || c.t == kind::gift; }},
    };
    for (const auto& [level, firstRank, about] : lessons) EXPECT_TRUE(begins(level, firstRank, about)) << level;
    const auto coins = read(61).cards;
    int bags = 0;
    for (const CardData& card : coins) {
        if (card.g == 0) continue;
        bags++;
        EXPECT_FALSE(card.o.empty());
        for (const int above : card.o)
            EXPECT_TRUE(CardTable::isRankAdjacent(card.num, coins[size_t(above - 1)].num)) << "nobody could play it";
    }
    EXPECT_GT(bags, 0);
}

// Who wins in a row is hindered, and yet can win the next level at the first try: at least a fifth of a few tries, from
// all along the road.
TEST_F(Levels, CanBeWonAfterAnyNumberOfWins) {
    struct : Outside {
        int now() override { return 1000; }
        History history() override { return past; }
        History past{.lastWinTime = 900};
    } player;
    constexpr int stretches = 8, levels = 24, apart = 5, attempts = 3;
    for (int stretch = 0; stretch < stretches; stretch++) {
        const int from = 27 + stretch * (LevelData::last - 27 - levels * apart) / (stretches - 1);
        for (const int wins : {1, 2, 3, 6}) {
            int won = 0;
            player.past.winStreak = wins;
            for (int i = 0; i < levels * attempts; i++) {
                const int number = from + i / attempts * apart;
                CardTable table(read(number), number, &player, unsigned(i));
                table.startLevel();
                won += Player(table).playOut() == Outcome::won;
            }
            EXPECT_GE(won * 5, levels * attempts) << "after " << wins << " wins, from level " << from << " on";
        }
    }
}

// With cards enough, everybody gets through: no card waits for something that can't come any more.
TEST_F(Levels, CanAlwaysBeFinished) {
    for (int number = 1; number <= LevelData::last; number += 13) {
        CardTable table(read(number), number, nullptr, unsigned(number));
        table.startLevel();
        for (int more = 0; more < 5 && Player(table).playOut() == Outcome::playing; more++) table.addStockCards(50);
        EXPECT_NE(table.outcome(), Outcome::playing) << "level " << number;
    }
}
