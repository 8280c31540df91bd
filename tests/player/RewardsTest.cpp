#include "player/Rewards.h"

#include "Evening.h"
#include "engine/ui/Text.h"
#include "made/names/shell.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "shell/Find.h"

using namespace engine;

TEST_F(Evening, RewardsSayWhatTheyAreAndBelongToThePlayerBeforeTheyFly) {
    const std::vector<Item> won{{item::coins, 15'000}, {item::joker, 3}, {item::livesTime, 30}};
    const auto tiles = addRewards(scene, won, 2);
    std::vector<std::string> words;
    for (const NodePtr& tile : tiles) words.push_back(find<Text>(tile, res::badge, "Text")->string());
    EXPECT_EQ(words, (std::vector<std::string>{"15,000", "X3", "30min"}));
    EXPECT_GT(tiles[0]->worldPosition().y, tiles[2]->worldPosition().y) << "the third begins a new row";

    const int jokers = ItemService::AlgorithmCount(item::joker);
    for (size_t i = 0; i < won.size(); i++) collect(*scene, tiles[i], won[i]);
    EXPECT_EQ(CoinsService::count(), 20'000);
    EXPECT_EQ(CoinsService::shown(), 5'000);
    EXPECT_EQ(ItemService::AlgorithmCount(item::joker), jokers + 3);
    play(3);
    EXPECT_EQ(CoinsService::shown(), 20'000);
}
