// tests/drive: shows of rewards, to look at.
#include <algorithm>

#include "Young/DriverHooks.h"
#include "engine/core/Stage.h"
#include "events/RewardShow.h"
#include "player/Rewards.h"

using namespace engine;

namespace {

const DriverHook win("win", "HOW ITEM COUNT...", "the player wins items: chest, list, row or purchase shows them",
                     [](const DriverHook::Words& words) {
                         std::vector<Item> goods;
                         for (size_t i = 2; i < words.size(); i += 2)
                             goods.push_back({GameItem(std::atoi(words[i - 1].c_str())), std::atoi(words[i].c_str())});
                         std::ranges::for_each(goods, credit);
                         engine::Node& scene = *Stage::get().scene();
                         if (words[0] == "chest")
                             showRewards(scene, goods);
                         else if (words[0] == "list")
                             showRewardList(scene, goods);
                         else if (words[0] == "row")
                             showRewardRow(scene, goods, {300, 80});
                         else if (words[0] == "purchase")
                             showPurchase(scene, {.number = 0, .goods = goods});
                         else
                             throw std::runtime_error("shown how?");
                         return std::string();
                     });

} // namespace
