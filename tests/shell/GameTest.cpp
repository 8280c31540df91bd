#include "shell/Game.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/resource.h>
#include <unistd.h>

#include <filesystem>

#include "Young/Host.h"
#include "engine/core/Stage.h"
#include "engine/core/WallClock.h"
#include "engine/store/Store.h"
#include "shell/Bridge.h"
#include "shell/Language.h"
#include "shell/Popup.h"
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
    for (const auto& c : {Case{-1, 1080, false},
                          {150, 1080, false},
                          {178, 1281, false},
                          {188, 1353, false},
                          {216, 1555, true},
                          {2'147'483'647, 7200, true}}) {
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
}

TEST_F(GameTest, StartsInEnglishWhereItDoesNotKnowTheLanguage) {
    phone.language = 30;
    EXPECT_TRUE(eventsOfLaunch().starts_with("game_install lang@30#"));
    EXPECT_EQ(getSelectPalace(), 0);
}

struct NotSavedTest : GameTest {
    const std::string file = testing::TempDir() + "game" + std::to_string(getpid()) + ".db";

    void TearDown() override {
        GameTest::TearDown();
        Store::get().close();
        for (const char* part : {"", "-wal", "-copy", "-arrivals"}) std::filesystem::remove(file + part);
    }
    static void play(Seconds time) {
        for (Seconds t = 0; t < time; t += 0.1f) Stage::get().frame(0.1f);
    }
    static NodePtr notice() { return Stage::get().scene()->child("LayerNotSaved"); }
};

// Else the player would begin anew on level 1, and lose what they buy there.
TEST_F(NotSavedTest, ASecondGameWaitsUntilTheFirstIsClosed) {
    Store first;
    ASSERT_TRUE(first.open(file));
    first.set("card_level", 30);
    first.set("init", true);
    ASSERT_FALSE(Store::get().open(file));
    EXPECT_EQ(eventsOfLaunch(), "");
    reports::itemBought(3); // meanwhile the shop delivers
    play(5);
    EXPECT_TRUE(notice());

    first.close();
    play(3);
    EXPECT_FALSE(notice());
    EXPECT_EQ(Store::get().number("start_times"), 1);
    EXPECT_EQ(Store::get().number("card_level"), 30);
    EXPECT_EQ(Store::get().number("gold_count", 5000) + Store::get().number("item_bought3"), 105'000);
}

TEST_F(NotSavedTest, AFullDiskIsToldOnceAScreenAndNothingIsLostAfterwards) {
    ASSERT_TRUE(Store::get().open(file));
    game::launch();
    Stage::get().replace(create<Node>()); // where nothing is handed over
    play(2);
    rlimit limit{};
    getrlimit(RLIMIT_FSIZE, &limit);
    const rlimit full{1000, limit.rlim_max};
    signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &full);
    reports::itemBought(3);
    play(0.2f);
    EXPECT_TRUE(notice());
    std::dynamic_pointer_cast<Popup>(notice())->close();
    play(2);
    EXPECT_FALSE(notice()) << "who wants to play on may";
    Stage::get().replace(create<Node>());
    play(2);
    EXPECT_TRUE(notice());

    setrlimit(RLIMIT_FSIZE, &limit);
    play(2);
    EXPECT_FALSE(notice());
    const auto kept = Store::get().all();
    Store::get().close();
    Store::get().open(file);
    EXPECT_EQ(Store::get().all(), kept);
    EXPECT_EQ(Store::get().number("item_bought3"), 1);
}

} // namespace
