#include "shell/Bridge.h"

#include <gtest/gtest.h>

#include <map>

#include "Young/Host.h"
#include "engine/core/WallClock.h"
#include "engine/store/Store.h"
#include "shell/OwnAds.h"

using engine::Store;

namespace {

struct Application : Host {
    std::map<int, int> answers;
    std::vector<int> messages;
    void message(int number) override { messages.push_back(number); }
    int query(int number) override { return answers.contains(number) ? answers[number] : -1; }
    void event(const std::string&, const std::string&) override {}
    void openUrl(const std::string&) override {}
};

struct InterstitialTest : testing::Test {
    Application application;
    std::time_t now = 1'770'000'000;

    void SetUp() override {
        Store::get().clear();
        Store::get().set("card_level", 30);
        Host::set(&application);
        engine::setWallClock([this] { return now; });
        LayerCrossPromo::isShowOurBigAd = false;
    }
    void TearDown() override {
        Host::set(nullptr);
        engine::setWallClock({});
        Store::get().clear();
    }
    int shown() {
        application.messages.clear();
        MacaoMesseageToAndroid(messages::interstitial);
        return int(application.messages.size());
    }
};

TEST_F(InterstitialTest, IsForPlayersWhoHaveComeFarEnough) {
    struct Case {
        int adLevel, ownAdLevel;
        bool shows, showsOwn;
    };
    for (const auto& c :
         {Case{-1, -1, true, false}, {30, 31, true, false}, {31, 30, false, true}, {31, 31, false, false}}) {
        LayerCrossPromo::isShowOurBigAd = false;
        application.answers = {{queries::adLevel, c.adLevel}, {queries::ownAdLevel, c.ownAdLevel}};
        EXPECT_EQ(shown(), c.shows) << c.adLevel << ", " << c.ownAdLevel;
        EXPECT_EQ(LayerCrossPromo::isShowOurBigAd, c.showsOwn) << c.adLevel << ", " << c.ownAdLevel;
    }
    EXPECT_FALSE(Store::get().has("last_show_ad_time"));
}

TEST_F(InterstitialTest, WaitsForItsTime) {
    application.answers = {{queries::secondsBetweenAds, 60}};
    EXPECT_EQ(shown(), 1);
    now += 59;
    EXPECT_EQ(shown(), 0);
    now += 1;
    EXPECT_EQ(shown(), 1);
}

TEST_F(InterstitialTest, NeverComesOnceAdsAreRemoved) {
    Store::get().set("no_ad", 100);
    application.answers = {{queries::adLevel, 31}};
    EXPECT_EQ(shown(), 0);
    EXPECT_FALSE(LayerCrossPromo::isShowOurBigAd);
    MacaoMesseageToAndroid(messages::video);
    EXPECT_EQ(application.messages, std::vector{messages::video});
}

} // namespace
