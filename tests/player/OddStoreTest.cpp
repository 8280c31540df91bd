#include "Evening.h"
#include "cards/road/Result.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "player/Lives.h"
#include "shell/Bridge.h"
#include "shell/Purchases.h"
#include "shell/RecentPlay.h"

using namespace engine;

namespace {

using OddStoreTest = Evening;

// The phone's battery was empty, or somebody looked for a trick.
TEST_F(OddStoreTest, AWrongClockGivesNothingAway) {
    for (const int year : {1970, 1999, 2000, 2066, 2067, 2068, 2150}) {
        Store::get().clear();
        const std::time_t began = now = std::time_t(year - 1970) * 31'556'952 + 86400 * 360;
        setWallClock([this] { return now; }, [=, this] { return Uptime{.seconds = now - began}; });
        EXPECT_FALSE(Lives::isVeryLive()) << year;
        EXPECT_FALSE(ItemService::isCoke(item::lightning)) << year;

        Lives::loseOne();
        EXPECT_EQ(Lives::getLoadDeviceLeftTime(), 1800) << year;
        now += 600;
        EXPECT_EQ(Lives::getLoadDeviceLeftTime(), 1200) << year << ": time goes on";
        Lives::SilentUnlimitedLiveTime(3600);
        ItemService::CompileCount(item::wandTime, 60);
        EXPECT_EQ(Lives::getUnlimitedPreventLeftBird(), 3600) << year;
        EXPECT_EQ(ItemService::PileUnlimitedLeftTime(item::wand), 3600) << year;
    }
}

// Run with the sanitizers: none of these numbers ends in a sum that overflows.
TEST_F(OddStoreTest, OddNumbersAreReadWithinTheirRange) {
    const Store::Value odd[] = {unlimited.least, -1, unlimited.most, -1e300, 1e300, std::nan(""), "7", true};
    const std::time_t clocks[] = {0, now, 3'400'000'000};
    for (size_t i = 0; i < std::size(odd) * std::size(clocks); i++) {
        SCOPED_TRACE(i);
        now = clocks[i / std::size(odd)];
        const Store::Value& value = odd[i % std::size(odd)];
        for (const char* key : {"livesNum", "lose_lives_time", "unlimitied_live_end_time", "gold_count", "start_times",
                                "start_time", "last_show_ad_time", "item_bought3"})
            Store::get().set(key, value);
        for (int id = 0; id < item::count; id++) {
            Store::get().set("booster_count" + std::to_string(id), value);
            Store::get().set("unlimitied_booster_end_time" + std::to_string(id), value);
        }
        const auto* number = std::get_if<int>(&value);
        const std::string text = number ? std::to_string(*number) : "99999999999999999999";
        Store::get().set("game_config", text + "*" + text + "*" + text + "*" + text + "*" + text);

        Lives::keepCounting();
        EXPECT_LE(Lives::getLoadDeviceLeftTime(), 1800);
        EXPECT_GE(Lives::getLivesShape(), 0);
        EXPECT_LE(Lives::getLivesShape(), 5);
        Lives::SilentUnlimitedLiveTime(3600);
        EXPECT_GE(Lives::getUnlimitedPreventLeftBird(), 3600);
        for (int id = 0; id < item::count; id++) {
            ItemService::CompileCount(GameItem(id), 100);
            EXPECT_GE(ItemService::AlgorithmCount(GameItem(id)), 0) << id;
            EXPECT_GE(ItemService::PileUnlimitedLeftTime(GameItem(id)), 0) << id;
        }
        EXPECT_GE(WinHistory::getHandlerWinTime(), -2'130'000'000);
        GameConfig::change(EGameConfig::winStreak, 1);
        EXPECT_GE(GameConfig::get(EGameConfig::winStreak), 0);
        ModuleItemBought(3, true);
        Store::get().commit();
        EXPECT_TRUE(isItemChant(3));
        MacaoMesseageToAndroid(messages::interstitial);
    }
}

} // namespace
