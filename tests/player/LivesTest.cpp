#include "player/Lives.h"

#include "Evening.h"
#include "Young/Clock.h"

using namespace engine;

namespace {

struct LivesTest : Evening {
    static int stamp() { return Store::get().number("lose_lives_time"); }
    static void set(int lives, int countedFor) {
        Store::get().set("livesNum", lives);
        Store::get().set("lose_lives_time", DeferAllSecs() - countedFor);
    }
    /// What the home screen does, second by second.
    void watch(int seconds) {
        while (seconds-- > 0) {
            now++;
            Lives::getLoadDeviceLeftTime();
            Lives::keepCounting();
        }
    }
};

TEST_F(LivesTest, TheFirstOneLostStartsTheCountdown) {
    Lives::setLivesPoi(9);
    EXPECT_EQ(Lives::getLivesShape(), 5);
    EXPECT_EQ(Lives::getLoadDeviceLeftTime(), -1);
    Lives::loseOne();
    now += 100;
    Lives::loseOne();
    EXPECT_EQ(Lives::getLivesShape(), 3);
    EXPECT_EQ(Lives::getLoadDeviceLeftTime(), 1700);
    Lives::setLivesPoi(-3);
    EXPECT_EQ(Lives::getLivesShape(), 0);
}

TEST_F(LivesTest, ComeBackOneAPeriod) {
    struct Case {
        int lives, countedFor, livesThen, left;
        bool counts;
    };
    for (const Case& c : {Case{2, 1799, 2, 1, true},
                          {2, 1800, 2, -1, true}, // due, and here a second later
                          {2, 1801, 3, -1, false},
                          {2, 2700, 3, -1, false},
                          {2, 5401, 5, -1, true},
                          {0, 1'000'000, 5, -1, true},
                          {2, -50, 2, 1800, true}}) { // lost in time to come
        set(c.lives, c.countedFor);
        EXPECT_EQ(Lives::getLoadDeviceLeftTime(), c.left) << c.countedFor;
        EXPECT_EQ(Lives::getLivesShape(), c.livesThen) << c.countedFor;
        EXPECT_EQ(stamp() != 0, c.counts) << c.countedFor;
    }
}

// Whoever watches the countdown gets the life when it ends, not a new countdown.
TEST_F(LivesTest, ComeBackWhileTheyAreWatched) {
    set(3, 0);
    watch(1801);
    EXPECT_EQ(Lives::getLivesShape(), 4);
    EXPECT_EQ(Lives::getLoadDeviceLeftTime(), 1800);
    watch(1801);
    EXPECT_EQ(Lives::getLivesShape(), 5);
    watch(10);
    EXPECT_EQ(Lives::getLivesShape(), 5);
}

TEST_F(LivesTest, ABonusBringsThemFaster) {
    for (const auto& [percent, seconds] : {std::pair{50, 1200}, {100, 900}, {0, 1800}}) {
        Store::get().set("booster_count27", percent);
        set(4, 0);
        EXPECT_EQ(Lives::getLoadDeviceLeftTime(), seconds);
    }
}

TEST_F(LivesTest, AreUnlimitedForAWhile) {
    Lives::setLivesPoi(0);
    EXPECT_FALSE(Lives::canPlay());
    Lives::SilentUnlimitedLiveTime(100);
    EXPECT_EQ(Lives::getLivesShape(), 5);
    Lives::SilentUnlimitedLiveTime(600);
    EXPECT_EQ(Lives::getUnlimitedPreventLeftBird(), 700);
    Lives::loseOne();
    EXPECT_EQ(Lives::getLivesShape(), 5) << "a lost level takes none";
    now += 700;
    EXPECT_FALSE(Lives::isVeryLive());
    EXPECT_EQ(Lives::getUnlimitedPreventLeftBird(), 0);
    Lives::loseOne();
    EXPECT_EQ(Lives::getLivesShape(), 4);
    Lives::SilentUnlimitedLiveTime(600);
    EXPECT_EQ(Lives::getUnlimitedPreventLeftBird(), 600);
}

TEST_F(LivesTest, ALifeThatHasComeBackUnseenIsGoodForALevel) {
    set(0, 1801);
    EXPECT_TRUE(Lives::canPlay());
}

} // namespace
