#include "player/ItemService.h"

#include "Evening.h"
#include "cards/LevelData.h"
#include "cards/LevelKey.h"
#include "cards/road/ChosenBoosters.h"
#include "engine/core/Log.h"
#include "engine/ui/Text.h"
#include "made/names/shell.h"
#include "player/CoinsService.h"
#include "player/Lives.h"
#include "shell/Feature.h"
#include "shell/Names.h"

using namespace engine;

namespace {

// A feature that counts its tickets itself.
int tickets = 0;
const Feature eggs{.items = {{item::hammer, [](GameItem, int by) { tickets += by; }, [] { return tickets; }},
                             {item::crown, [](GameItem, int by) { tickets += 100 * by; }}}};
const FeatureTable table{{FeatureId::eggSmash, &eggs}};

struct ItemServiceTest : Evening {
    void SetUp() override {
        Evening::SetUp();
        tickets = 0;
        features::use(&table);
    }
    void TearDown() override {
        features::use();
        Evening::TearDown();
    }
    static int minutes(GameItem id) { return ItemService::PileUnlimitedLeftTime(id) / 60; }
};

TEST_F(ItemServiceTest, ANewPlayerHasSomethingOfMostThings) {
    for (const auto& [id, count] : {std::pair{0, 2},
                                    {1, 2},
                                    {2, 3},
                                    {3, 3},
                                    {6, 3},
                                    {11, 5000},
                                    {12, 3},
                                    {14, 3},
                                    {26, 0},
                                    {27, 0},
                                    {28, 0},
                                    {29, 0},
                                    {16, 0},
                                    {53, 0}}) {
        EXPECT_EQ(ItemService::AlgorithmCount(GameItem(id)), count) << id;
    }
}

TEST_F(ItemServiceTest, EveryItemGoesToWhoeverCountsIt) {
    const auto coins = [] { return CoinsService::count() - 5000; };
    const auto lives = [] { return Lives::getUnlimitedPreventLeftBird() / 60; };
    const auto eggTickets = [] { return tickets; };
    const auto stored = [](const char* key) { return [key] { return Store::get().number(key); }; };
    struct Case {
        int id;
        std::function<int()> count;
        int after; // 5 of it have come
    };
    for (const Case& c : {Case{3, stored("booster_count3"), 8},
                          {12, stored("booster_count12"), 8},
                          {8, [] { return minutes(item::wand); }, 5},
                          {15, [] { return minutes(item::levelCoinTime); }, 5},
                          {11, coins, 5},
                          {21, coins, 5},
                          {13, lives, 5},
                          {53, eggTickets, 5},
                          {65, eggTickets, 500},
                          {26, stored("booster_count26"), 5},
                          {14, stored("monopoly_dice_count"), 8}}) {
        Store::get().clear();
        tickets = 0;
        ItemService::CompileCount(GameItem(c.id), 5);
        EXPECT_EQ(c.count(), c.after) << c.id;
    }
}

TEST_F(ItemServiceTest, WhatNobodyCountsIsMissed) {
    std::vector<std::string> said;
    setLogListener([&](const std::string& line) { said.push_back(line); });
    for (const int id : {3, 11, 53, 56, item::count}) {
        const size_t before = said.size();
        ItemService::CompileCount(GameItem(id), 5);
        EXPECT_EQ(said.size() == before, ItemService::isCounted(GameItem(id))) << id;
    }
    setLogListener({});
    EXPECT_EQ(said.size(), 2u) << "the maze's tickets, without a maze, and what is no item";
}

TEST_F(ItemServiceTest, SpendingNeverGoesBelowNothing) {
    ItemService::CompileCount(item::undo, -9);
    EXPECT_EQ(ItemService::AlgorithmCount(item::undo), 0);
}

TEST_F(ItemServiceTest, TheBonusOfBonusesRaisesAllFour) {
    hear("refresh_star_chest");
    hear("refresh_level_chest");
    ItemService::CompileCount(item::allBonuses, 20);
    for (int id = 26; id <= 29; id++) EXPECT_EQ(ItemService::AlgorithmCount(GameItem(id)), 20) << id;
    EXPECT_EQ(heard["refresh_star_chest"], 1);
    EXPECT_EQ(heard["refresh_level_chest"], 1);
}

TEST_F(ItemServiceTest, TimesAddUpWhileTheyRun) {
    ItemService::CompileCount(item::lightningTime, 10);
    ItemService::CompileCount(item::lightningTime, 30);
    EXPECT_EQ(minutes(item::lightningTime), 40);
    EXPECT_TRUE(ItemService::isCoke(item::lightning));
    now += 3600;
    EXPECT_FALSE(ItemService::isCoke(item::lightning));
    ItemService::CompileCount(item::lightningTime, 30);
    EXPECT_EQ(minutes(item::lightning), 30);
}

TEST_F(ItemServiceTest, BoostersComeWithTheLevels) {
    for (const auto& [level, booster, has] : {std::tuple{8, 3, false}, {9, 3, true}, {17, 6, false}, {18, 6, true}}) {
        Store::get().set("card_level", level);
        EXPECT_EQ(ItemService::isMachine(GameItem(booster)), has) << level;
    }
}

TEST_F(ItemServiceTest, BoostersAreSpentWhenTheLevelTakesThem) {
    ItemService::CompileCount(item::wandTime, 10);
    ChosenBoosters::selected(item::lightning) = ChosenBoosters::selected(item::wand) = true;
    ItemService::CompileCount(item::dice, 1); // by a video
    ChosenBoosters::videoFinalBooster = item::dice;
    EXPECT_EQ(ChosenBoosters::take(), (std::vector<int>{4, 3, 5})) << "the video's comes last";
    EXPECT_EQ(ItemService::AlgorithmCount(item::lightning), 2);
    EXPECT_EQ(ItemService::AlgorithmCount(item::wand), 3) << "free for a while";
    EXPECT_EQ(ItemService::AlgorithmCount(item::dice), 3) << "only the video's";
    EXPECT_TRUE(ChosenBoosters::take().empty()) << "another attempt begins without";
}

TEST_F(ItemServiceTest, ItemsAreThePlayersBeforeTheyFly) {
    const auto screen = create<Node>();
    scene->add(screen);
    ItemService::showDisassemblerItemEffect(item::undo, *screen, {0, 0}, {300, 0}, 2, 1, false);
    ItemService::showAddLocalHealthUp(item::undo, *screen, {0, 0}, {300, 0}, 2, 1, false, true);
    screen->remove();
    EXPECT_EQ(ItemService::AlgorithmCount(item::undo), 7);
}

TEST_F(ItemServiceTest, CoinsThatComeAsAnItemAreCountedWhenItLands) {
    ItemService::showDisassemblerItemEffect(item::coins, *scene, {0, 0}, {300, 0}, 200, 1, false);
    EXPECT_EQ(CoinsService::count(), 5200);
    EXPECT_EQ(CoinsService::shown(), 5000);
    play(0.8f);
    EXPECT_EQ(CoinsService::shown(), 5200);
}

TEST_F(ItemServiceTest, ALevelCanHaveItsOwnPrices) {
    const auto price = [](int level, const std::string& costs) {
        const std::string json = R"({"boosterCost":[)" + costs + "]}";
        engine::files::replace(LevelData::fileName(level), scrambled(json));
        Store::get().set("card_level", level);
        return ItemService::HeaderCost(item::wand);
    };
    EXPECT_EQ(price(30, "10,20,30,40"), 20);
    EXPECT_EQ(price(31, "10,20,30"), 3000) << "not one for each";
    EXPECT_EQ(ItemService::HeaderCost(item::undo), 0);
}

TEST_F(ItemServiceTest, AnItemSaysHowManyThereAre) {
    struct Case {
        int id, count;
        bool inLetters;
        const char *text, *letters; // as seen
    };
    const std::string letters = PrecedenceEncStringEatId(res::letters);
    for (const Case& c : {Case{3, 3, false, "X3", ""},
                          {7, 30, true, "", "30min"},
                          {11, 12500, false, "12,500", ""},
                          {19, 2500, false, "+2,5k", ""},
                          {26, 20, false, "20%", ""},
                          {24, 1, false, "", ""},
                          {33, 2000, true, "+2K", ""}}) {
        const auto icon = ItemService::getNode(GameItem(c.id), c.count, 0, c.inLetters);
        const auto text = icon->child<Text>("Text");
        const auto picture = icon->child<PictureText>(letters);
        ASSERT_TRUE(text && picture) << c.id;
        EXPECT_EQ(text->visible() ? text->string() : "", c.text) << c.id;
        EXPECT_EQ(picture->visible() ? picture->string() : "", c.letters) << c.id;
    }
}

TEST_F(ItemServiceTest, EveryItemHasItsOwnPicture) {
    for (int id = 0; id < item::count; id++) {
        const auto icon = ItemService::getNode(GameItem(id), 1, 0, false);
        EXPECT_TRUE(icon && icon->child("Text")) << id;
    }
}

} // namespace
