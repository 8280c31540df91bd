#include "cards/LevelData.h"

#include <gtest/gtest.h>

#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <random>
#include <set>

#include "cards/LevelKey.h"
#include "cards/model/CardTable.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/store/Store.h"

namespace {

constexpr auto small = R"({
    "bottomNum": 12, "bottomCardRewardCoins": [25], "wildCost": [700], "passRate": 0.9,
    "bottomCardCost": [200, 400], "continuousRewardCoins": [10, 20, 30], "cardControl": [4],
    "desk": [
        {"id": 3, "t": 2, "x": -40, "y": 90, "r": -15, "i": 2, "o": [5, 4], "b": -2, "fl": -2, "special": {"num": 7}},
        {"id": 4, "t": 7, "special": {"num": -1}},
        {"id": 5, "t": -1, "special": {"inversedUp": 27, "inversedDown": 3}},
        {"id": 6, "fl": 1, "ti": 20}
    ],
    "spare": {"desks": [{"desk": [{"id": 1}]}, {"desk": []}]}
})";

LevelData parsed(const std::string& json) {
    return LevelData::parse(json, "a level").value_or(LevelData{});
}

} // namespace

TEST(LevelData, ReadsALevel) {
    const LevelData level = parsed(small);
    EXPECT_EQ(level.bottomNum, 12);
    EXPECT_EQ(level.bottomCardRewardCoins, 25);
    EXPECT_EQ(level.wildCost, 700);
    EXPECT_EQ(level.passRate, 0);
    EXPECT_EQ(level.continuousRewardCoins, (std::vector{10, 20, 30}));
    EXPECT_EQ(level.firstCardNum, 4);

    const CardData first = level.tableCard(0, 0);
    EXPECT_EQ(first.num, 7);
    EXPECT_EQ(first.t, 2);
    EXPECT_EQ(first.x, -40);
    EXPECT_EQ(first.r, -15);
    EXPECT_EQ(first.o, (std::vector{5, 4}));
    EXPECT_EQ(first.b, -2);
    EXPECT_EQ(first.fl, 0);
    EXPECT_EQ(level.tableCard(0, 1).num, wild);
    EXPECT_EQ(level.tableCard(0, 2).num, openRank);
    EXPECT_EQ(level.tableCard(0, 2).inversed, (std::vector{27, 3}));

    EXPECT_EQ(level.DecideCount(), 3);
    EXPECT_EQ(level.tableCardCount(1), 1);
    EXPECT_EQ(level.tableCardCount(2), 0);
    EXPECT_EQ(level.tableCardCount(5), 4) << "no such table: the first";
}

TEST(LevelData, MissingKeysHaveTheirDefaults) {
    const LevelData level = parsed("{}");
    EXPECT_EQ(level.bottomCardRewardCoins, 10);
    EXPECT_EQ(level.firstCardNum, -1);
    EXPECT_EQ(level.DecideCount(), 1);
    EXPECT_EQ(level.DisplayAdd5Cost(0), 1000);
    EXPECT_EQ(level.getLifeboatCost(0), 100);
    const LevelData priced = parsed(small);
    EXPECT_EQ(priced.DisplayAdd5Cost(0), 200);
    EXPECT_EQ(priced.DisplayAdd5Cost(7), 400);
}

TEST(LevelData, SuitsLeftOpenDiffer) {
    std::string cards = "{}";
    for (int i = 0; i < 60; i++) cards += ",{}";
    std::set<int> suits;
    for (const CardData& card : parsed("{\"desk\":[" + cards + "]}").cards) suits.insert(card.t);
    EXPECT_EQ(suits, (std::set{0, 1, 2, 3}));
}

TEST(LevelData, RemembersTheLevelReached) {
    constexpr int most = 2'147'483'647;
    constexpr int cases[][3] = {{0, 1, 0},          {-most, 1, 0},      {1, 1, 0},         {500, 500, 499},
                                {4600, 4600, 4599}, {4601, 4600, 4600}, {most, 4600, 4600}};
    engine::Store::get().clear();
    EXPECT_EQ(LevelData::level(), 1);
    for (const auto& [stored, reached, won] : cases) {
        LevelData::setTwostory(stored);
        EXPECT_EQ(LevelData::level(), reached);
        EXPECT_EQ(LevelData::won(), won); // home shows it until its star has flown
    }
    engine::Store::get().clear();
}

TEST(LevelData, FilesAreScrambledAndOfTwoFamilies) {
    const auto folder = std::filesystem::temp_directory_path() / ("levels" + std::to_string(getpid()));
    std::filesystem::create_directories(folder / "composition");
    std::filesystem::create_directories(folder / "coffee");
    std::ofstream(folder / "composition/ai500.data") << scrambled(small);
    std::ofstream(folder / "coffee/ninety501.data") << scrambled("{\"bottomNum\": 9}");
    std::ofstream(folder / "coffee/ninety502.data") << "{\"bottomNum\": 9}";
    engine::files::setRoot(folder.string());

    std::string complaints;
    engine::setLogListener([&](const std::string& line) { complaints += line + "\n"; });
    EXPECT_EQ(LevelData::readLevelSubset(500)->bottomNum, 12);
    EXPECT_EQ(LevelData::readLevelSubset(501)->bottomNum, 9);
    EXPECT_EQ(complaints, "");
    EXPECT_FALSE(LevelData::readLevelSubset(502)) << "not scrambled";
    EXPECT_FALSE(LevelData::readLevelSubset(503)) << "no file";
    EXPECT_NE(complaints.find("ninety502.data"), std::string::npos);
    EXPECT_NE(complaints.find("ninety503.data"), std::string::npos);

    engine::setLogListener({});
    engine::files::setRoot({});
    std::filesystem::remove_all(folder);
}

TEST(LevelData, DamagedLevelsCanStillBePlayed) {
    const std::string numbers[] = {"-1", "0", "99999999999", "-99999999999", "1e300", "\"5\"", "null", "[3]", "{}"};
    std::mt19937 chance(1);
    int played = 0;
    for (int round = 0; round < 2000; round++) {
        std::string text = small;
        for (int damage = 0; damage < 5; damage++) {
            const size_t begin = text.find_first_of("-0123456789", chance() % text.size());
            if (begin == std::string::npos) continue;
            const size_t end = text.find_first_not_of("-0123456789.", begin);
            text.replace(begin, end - begin, numbers[chance() % std::size(numbers)]);
        }
        if (round % 200 == 0) text.resize(chance() % text.size());
        const auto level = LevelData::parse(text, "a damaged level");
        if (!level) continue;
        played++;
        CardTable table(*level, 30);
        table.startLevel();
        table.settle();
        for (const Card& card : table.cards())
            EXPECT_TRUE(!card.ordinary() || card.wildcard() || (card.num >= openRank && card.num < 13)) << card.num;
        for (int id = 0; id < int(table.cards().size()); id++) table.tap(id);
        table.settle();
    }
    EXPECT_GT(played, 1000);
}
