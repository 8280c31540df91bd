// What the player pays for comes once, whatever they and the phone do meanwhile.
#include "shop/Delivery.h"

#include "../player/Evening.h"
#include "Young/Host.h"
#include "engine/core/Log.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "shell/Feature.h"
#include "shell/Purchases.h"

using namespace engine;

namespace {

struct PurchaseTest : Evening {
    std::string logged;

    void SetUp() override {
        Evening::SetUp();
        Store::get().set("gold_count", 0);
        scene = create<SceneBase>();
        Stage::get().replace(scene);
        play(0.7f); // the scene before has faded
        setLogListener([this](const std::string& line) { logged += line + "\n"; });
    }
    void TearDown() override {
        setLogListener({});
        features::use();
        Evening::TearDown();
    }
    /// The application reports these; a second later somebody has looked.
    static void buy(const std::vector<int>& products) {
        for (const int product : products) reports::itemBought(product);
        play(1);
    }
};

TEST_F(PurchaseTest, PacksAndBundlesComeOneASecondTheLowestFirst) {
    const int undos = ItemService::AlgorithmCount(item::undo), refills = ItemService::AlgorithmCount(item::lifeRefill);
    buy({5, 3, 3, 11});
    EXPECT_EQ(CoinsService::count(), 100'000 + 487'500) << "a pack and a bundle";
    EXPECT_EQ(ItemService::AlgorithmCount(item::undo), undos + 30);
    EXPECT_EQ(ItemService::AlgorithmCount(item::lifeRefill), refills + 10);
    buy({});
    EXPECT_EQ(CoinsService::count(), 200'000 + 487'500);
    buy({});
    EXPECT_EQ(CoinsService::count(), 800'000 + 487'500);
    buy({});
    EXPECT_EQ(CoinsService::count(), 800'000 + 487'500);
}

// By product: the coins, and of the items 0 to 6 and 12 how many.
struct Row {
    int product, coins;
    std::array<int, 8> items;
};
constexpr Row rows[] = {
    {1, 15'000, {}},
    {2, 50'000, {}},
    {3, 100'000, {}},
    {4, 220'000, {}},
    {5, 600'000, {}},
    {6, 1'500'000, {}},
    {7, 15'000, {1, 1, 3, 0, 0, 0, 0, 1}},
    {8, 37'500, {1, 1, 3, 1, 1, 1, 1, 1}},
    {9, 82'500, {2, 2, 6, 2, 2, 2, 2, 2}},
    {10, 180'000, {4, 4, 12, 4, 4, 4, 4, 4}},
    {11, 487'500, {10, 10, 30, 10, 10, 10, 10, 10}},
    {13, 135'000, {}},
    {14, 92'000, {11}},
    {15, 12'000, {2, 2, 2, 2, 2, 2, 2}},
    {16, 92'000, {0, 0, 0, 2, 2, 2, 2}},
    {17, 70'000, {2, 2, 2, 2, 2, 2, 2}},
    {48, 182'000, {1, 1, 5, 0, 0, 0, 0, 1}},
    {49, 25'000, {0, 2}},
    {50, 60'000, {0, 4, 5, 0, 0, 4}},
    {51, 150'000, {2, 6, 0, 0, 10}},
    {52, 345'000, {9, 10, 0, 10}},
    {53, 555'000, {11, 20, 5, 10, 10, 4}},
};

TEST_F(PurchaseTest, EveryProductBringsWhatItsRowSaysWhateverIsOpen) {
    const auto owned = [] {
        std::array<int, 8> all;
        for (int id = 0; id < 8; id++) all[size_t(id)] = ItemService::AlgorithmCount(GameItem(id < 7 ? id : 12));
        return all;
    };
    const auto elsewhere = create<Node>(); // a level, say: no shop, no offer
    scene->add(elsewhere);
    for (const Row& row : rows) {
        for (Node* const over : {scene.get(), elsewhere.get()}) {
            const int coins = CoinsService::count();
            auto items = owned();
            order({row.product});
            scene->pause();
            reports::itemBought(row.product);
            play(1 / 60.f);
            for (int i = 0; i < 3; i++) SceneBase::checkEnumItem(*over);
            scene->resume();
            EXPECT_EQ(CoinsService::count(), coins + row.coins) << row.product;
            for (size_t i = 0; i < items.size(); i++) items[i] += row.items[i];
            EXPECT_EQ(owned(), items) << row.product;
        }
    }
}

TEST_F(PurchaseTest, AnOfferGoesWhenItHasSoldSomething) {
    scene->add(create<Node>(), 0, "LayerNewGiveQueue");
    buy({17});
    EXPECT_TRUE(scene->child("LayerNewGiveQueue"));
    buy({52});
    EXPECT_FALSE(scene->child("LayerNewGiveQueue"));
}

// The shelf has moved on, twice, before the phone answers; and the answer comes while a level is played.
TEST_F(PurchaseTest, WhatWasOrderedIsPaidHoweverLongTheAnswerTakes) {
    static std::vector<int> shelves, shown;
    shelves = shown = {};
    const Feature eggs{.sales = {{.products = {{62}}, .paid = [](const Product& p) { shelves.push_back(p.note); }},
                                 {.products = {{63}},
                                  .bought = [](Node&, const Product& p) { shown.push_back(p.number); },
                                  .onlyAtHome = true}}};
    const FeatureTable table{{FeatureId::eggSmash, &eggs}};
    features::use(&table);
    const auto level = create<Node>();
    Stage::get().replace(level);
    play(1.1f);

    const int jokers = ItemService::AlgorithmCount(item::joker);
    order({62, {{item::joker, 4}, {item::coins, 700}}, 7});
    order({62, {{item::joker, 9}}, 8}); // the second tap of a hurried thumb
    play(1.1f);
    for (const int product : {62, 63}) reports::itemBought(product);
    play(1);
    SceneBase::checkEnumItem(*level);
    EXPECT_EQ(shelves, std::vector{7});
    EXPECT_EQ(ItemService::AlgorithmCount(item::joker), jokers + 4);
    EXPECT_EQ(CoinsService::count(), 700);
    EXPECT_TRUE(shown.empty());

    Stage::get().replace(create<SceneBase>());
    Store::get().set("ordered1", std::string("0*999*1")); // damaged: the row counts
    reports::itemBought(1);
    play(2);
    EXPECT_EQ(shown, std::vector{63});
    EXPECT_EQ(CoinsService::count(), 700 + 15'000);
}

TEST_F(PurchaseTest, AFeatureSellsWhatItsTableSaysAndTheRestIsKept) {
    const FeatureTable none;
    features::use(&none);
    buy({61, 62, 63});
    EXPECT_NE(logged.find("product 61"), std::string::npos);
    EXPECT_EQ(CoinsService::count(), 0);

    static std::vector<int> thanked;
    const Feature eggs{.sales = {{.products = {{61, {{item::coins, 20}, {item::joker, 2}}}, {63}},
                                  .bought = [](Node&, const Product& p) { thanked.push_back(p.number); }}}};
    const FeatureTable table{{FeatureId::eggSmash, &eggs}};
    features::use(&table);
    const int jokers = ItemService::AlgorithmCount(item::joker);
    buy({});
    EXPECT_EQ(thanked, (std::vector{61, 63}));
    EXPECT_EQ(CoinsService::count(), 20);
    EXPECT_EQ(ItemService::AlgorithmCount(item::joker), jokers + 2);
    EXPECT_TRUE(isItemChant(62));
}

TEST_F(PurchaseTest, WhatBelongsToARunThatHasEndedWaitsForTheNextOne) {
    static int tickets;
    tickets = 0;
    const Feature eggs{
        .run = {.type = EActivitiesType::eggSmash, .lasts = 3600, .begins = [] { tickets = 10; }},
        .items = {{item::hammer, [](GameItem, int by) { tickets += by; }, [] { return tickets; }, "hammers"}},
        .sales = {{.products = {{62, {{item::hammer, 16}, {item::coins, 700}}}}}}};
    const FeatureTable table{{FeatureId::eggSmash, &eggs}};
    features::use(&table);
    order({62, {{item::hammer, 99}}});
    EXPECT_FALSE(Store::get().has("ordered62")) << "nothing is sold for what is over";
    buy({62});
    EXPECT_EQ(CoinsService::count(), 700);
    ActivitiesManager::begin(eggs.run);
    EXPECT_EQ(tickets, 10 + 16);
    tickets = 0;
    ActivitiesManager::begin(eggs.run);
    EXPECT_EQ(tickets, 10);
    buy({62});
    EXPECT_EQ(tickets, 10 + 16);
}

TEST_F(PurchaseTest, AChangeOfScenesIsWaitedFor) {
    const auto next = create<SceneBase>();
    Stage::get().replace(next);
    reports::itemBought(1);
    play(0.5f);
    EXPECT_EQ(CoinsService::count(), 0);
    const size_t before = next->children().size();
    play(1);
    EXPECT_EQ(CoinsService::count(), 15'000);
    EXPECT_EQ(next->children().size(), before + 1) << "the thanks";
}

} // namespace
