// What the player pays for comes once, whatever they and the phone do meanwhile.
#include "shop/SceneBase.h"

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

TEST_F(PurchaseTest, AFeatureSellsWhatItsTableSaysAndTheRestIsKept) {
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
