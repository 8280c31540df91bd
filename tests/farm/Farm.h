// A new player's farm, a clock that can be turned, and ears for what the farm tells.
#pragma once

#include <gtest/gtest.h>

#include <map>

#include "Young/Random.h"
#include "engine/core/Node.h"
#include "engine/core/WallClock.h"
#include "engine/store/Store.h"
#include "farm/model/FarmBusiness.h"
#include "farm/model/FarmProgress.h"
#include "farm/model/FarmState.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"

struct Farm : testing::Test {
    using Rules = FarmRowProgram;
    using Map = FarmProgress;
    static constexpr int minute = 60, hour = 3600;

    engine::NodePtr ears = engine::create<engine::Node>();
    std::time_t now = 1'770'000'000;
    std::map<std::string, int> heard;

    void SetUp() override {
        engine::Store::get().clear();
        engine::setWallClock([this] { return now; });
        chance::seed(1);
        Map::beginVisit();
        for (const char* event : {Rules::levelUp, Rules::factoryOpened, Rules::ordersChanged, Map::placeBuilt})
            ears->on(event, [this, event] { heard[event]++; });
    }
    void TearDown() override {
        engine::setWallClock({});
        engine::Store::get().clear();
        Map::beginVisit();
    }

    static int allPlaces() {
        int sum = 0;
        for (const farm::Chapter& chapter : farm::chapters) sum += chapter.size();
        return sum;
    }
    static void buildAll(int places) {
        for (int i = 0; i < places; i++) {
            Map::addStars(Map::getBuildPlaceStar());
            Map::build();
        }
    }
    /// For tests that don't ask where it comes from.
    static void putIntoBarn(FarmProductType product, int count) { farmState().inBarn.change(product, count); }
    /// So many pieces for an order; out of reach when nobody can make them yet.
    static int missing(int order) {
        int pieces = 0;
        for (const auto& [product, count] : Rules::readCall(order).wanted)
            pieces += std::max(count - Rules::barnItemTie(product), 0) * (Rules::productDispid(product) ? 1 : 1000);
        return pieces;
    }
    static std::vector<int> queue(FarmFactoryType f) {
        return places(f, farm::queueSlots, Rules::ChurchBuildingProduct);
    }
    static std::vector<int> shelf(FarmFactoryType f) {
        return places(f, farm::shelfSlots, Rules::factoryContributionStorage);
    }

private:
    /// Without the empty ones.
    static std::vector<int> places(FarmFactoryType f, int count, FarmProductType (*at)(FarmFactoryType, int)) {
        std::vector<int> found;
        for (int i = 0; i < count; i++)
            if (at(f, i) != noProduct) found.push_back(at(f, i));
        return found;
    }
};
