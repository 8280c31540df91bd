// What nobody can open yet, for scripts: the market, and all of the merge board's season 1.
#include <map>

#include "Young/DriverHooks.h"
#include "merge/rules/MergeConfig.h"
#include "merge/screens/MergeBoardLayer.h"
#include "merge/screens/MergePassScreen.h"
#include "merge/screens/MergeShopScreens.h"
#include "merge/screens/MergeTownScreen.h"

using namespace merge;

namespace {

const std::map<std::string, void (*)(engine::Node& over)> rooms{
    {"market", RubyMarket::open},
    {"rubies", MergeStore::open},
    {"town", MergeBuildTrackV2::open},
    {"pass", LayerMergePass::open},
};

const DriverHook opens("merge", "season N | ROOM",
                       "what the merge board doesn't open by itself: market, rubies, town, pass",
                       [](const auto& words) -> std::string {
                           if (words.size() == 2 && words[0] == "season") {
                               MergeConfig::setSeason(std::stoi(words[1]));
                               return {};
                           }
                           const auto room = words.size() == 1 ? rooms.find(words[0]) : rooms.end();
                           if (room == rooms.end()) throw std::runtime_error("the merge board has no such room");
                           if (!MergeBoardLayer::instance) throw std::runtime_error("the merge board is closed");
                           room->second(*MergeBoardLayer::instance->parent()->parent());
                           return {};
                       });

} // namespace
