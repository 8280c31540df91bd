#include "shell/Game.h"

#include <gtest/gtest.h>

#include "Young/Host.h"
#include "engine/core/Stage.h"
#include "engine/core/WallClock.h"
#include "engine/store/Store.h"
#include "shell/Bridge.h"
#include "shell/Language.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

struct Phone : Host {
    int shape = 178, language = 4;
    std::string events;
    void message(int) override {}
    int query(int number) override {
        return number == queries::screenShape ? shape : number == queries::language ? language : -1;
    }
    void event(const std::string& name, const std::string& value) override { events += name + " " + value + "\n"; }
    void openUrl(const std::string&) override {}
};

struct GameTest : testing::Test {
    Phone phone;
    std::time_t now = 1'770'000'000;

    void SetUp() override {
        Store::get().clear();
        Host::set(&phone);
        setWallClock([this] { return now; });
    }
    void TearDown() override {
        Stage::get().clear();
        Store::get().clear();
        Host::set(nullptr);
        setWallClock({});
        Stage::get().setSize({1280, 720});
    }
    std::string eventsOfLaunch() {
        phone.events.clear();
        game::launch();
        return phone.events;
    }
};

TEST_F(GameTest, IsAsWideAsTheScreenButNeverNarrow) {
    struct Case {
        int shape, width;
        bool isLong;
    };
    for (const auto& c :
         {Case{-1, 1080, false}, {150, 1080, false}, {178, 1281, false}, {188, 1353, false}, {216, 1555, true}}) {
        phone.shape = c.shape;
        game::launch();
        EXPECT_EQ(VisibleSize::sw, c.width);
        EXPECT_EQ(Stage::get().size(), (Size{float(c.width), 720}));
        EXPECT_EQ(is_18Science(), c.isLong) << c.shape;
    }
}

TEST_F(GameTest, ReportsItsInstallationOnceAndEachStart) {
    EXPECT_EQ(eventsOfLaunch(),
              "game_install lang@4#screen1281\n"
              "game_start start_times@001#enter_days@000#enter_mons@ 0#max_level@0001#lang@4#ver@5\n");
    EXPECT_EQ(getSelectPalace(), 4);

    now += 40 * 86400;
    phone.language = 7; // the player has chosen one since
    Store::get().set("card_level", 12);
    EXPECT_EQ(eventsOfLaunch(),
              "game_start start_times@002#enter_days@040#enter_mons@ 1#max_level@0012#lang@7#ver@5\n");
    EXPECT_EQ(getSelectPalace(), 4);

    now -= 42 * 86400; // the clock was set back to before the installation
    EXPECT_EQ(eventsOfLaunch(), "");
}

TEST_F(GameTest, StartsInEnglishWhereItDoesNotKnowTheLanguage) {
    phone.language = 30;
    EXPECT_TRUE(eventsOfLaunch().starts_with("game_install lang@30#"));
    EXPECT_EQ(getSelectPalace(), 0);
}

} // namespace
