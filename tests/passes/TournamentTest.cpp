#include "passes/tournament/Tournament.h"

#include <gtest/gtest.h>

#include <set>

#include "Young/Clock.h"
#include "engine/store/Store.h"
#include "home/inbox/Mails.h"

using engine::Store;

namespace {

constexpr int day = EventRun::day, hour = 3600;
constexpr const char* usual = "174*90*80*54*46*42*28*25*23*19*14*14*11*11*11*9*8*6*6*5*5*4*4*3*3*3*2*1*1*1";

struct TournamentTest : testing::Test {
    void SetUp() override {
        Store::get().clear();
        Mails::mails.clear();
        Store::get().set("card_level", 50);
        begin();
    }
    void TearDown() override {
        Mails::mails.clear();
        Store::get().clear();
    }
    static void begin() {
        ActivitiesManager::begin(tournament.run);
        Store::get().set("tournament_end_stars", usual);
    }
    static void endsIn(int seconds) {
        ActivitiesManager::NecessaryEndTime(EActivitiesType::tournament, DeferAllSecs() + seconds);
    }
};

TEST_F(TournamentTest, OpponentsGainTheirStarsWithTime) {
    endsIn(12 * hour);
    EXPECT_EQ(Tournament::getRecordset(0), 130);
    Tournament::addMedianStars(67); // as many as the second one has
    EXPECT_EQ(Tournament::MethodUserCurrentRank(), 1);
    EXPECT_EQ(Tournament::getRecordset(1), 67);
    EXPECT_EQ(Tournament::getRecordset(2), 67);
}

TEST_F(TournamentTest, EachHasAnotherNameAndKeepsIt) {
    const auto names = [] {
        std::set<std::string> all;
        for (int which = 0; which < Tournament::opponents; which++) all.insert(rivals::name(which));
        return all;
    };
    const auto before = names(), after = names();
    EXPECT_EQ(before.size(), size_t(Tournament::opponents));
    EXPECT_EQ(before, after);
    EXPECT_EQ(Store::get().text("tournament_names").size(), 30u * 10 - 1); // as it has always been stored
}

TEST_F(TournamentTest, WithoutStarsThereIsNoPlace) {
    EXPECT_FALSE(Tournament::hasPlace());
    Tournament::addMedianStars(1);
    EXPECT_TRUE(Tournament::hasPlace());
    endsIn(-1);
    Tournament::addMedianStars(200);
    EXPECT_EQ(Tournament::userMeta(), 1);
}

// The final stars decide; and every other tournament pays a third.
TEST_F(TournamentTest, ThePrizeIsThereAtTheFirstVisitAfterTheEnd) {
    const struct {
        int number, stars, place, coins;
    } cases[] = {{4, 174, 1, 90'000}, {3, 174, 1, 30'000}, {4, 89, 3, 30'000}, {4, 19, 10, 6000}, {4, 18, 0, 0}};
    for (const auto& [number, stars, place, coins] : cases) {
        SetUp();
        Store::get().set("tournament_idx", number);
        WonLevel level;
        level.stars = stars;
        tournament.won(level);
        endsIn(-10);
        const int end = DeferAllSecs() - 10;
        EXPECT_FALSE(tournament.run.due()) << "the next one waits for two days";
        EXPECT_EQ(Mails::mails.size(), place ? 1u : 0u) << stars;
        endsIn(-2 * day);
        ASSERT_TRUE(tournament.run.due());
        begin();
        EXPECT_EQ(Tournament::userMeta(), 0);
        ASSERT_EQ(Mails::mails.size(), place ? 1u : 0u) << stars;
        if (!place) continue;
        EXPECT_EQ(Mails::mails[0].place, place);
        EXPECT_EQ(Mails::mails[0].coins, coins);
        EXPECT_NEAR(Mails::mails[0].date, end, 2);
    }
}

TEST_F(TournamentTest, ItLastsAsLongAsTheDayIsOld) {
    const int today = getGlobe() * hour + SteepMinute() * 60 + getSec();
    EXPECT_NEAR(tournament.left(), std::max(today, hour), 2);
    Store::get().set("card_level", 30);
    endsIn(-3 * day);
    EXPECT_FALSE(tournament.run.due());
}

TEST_F(TournamentTest, ItIsAnnouncedOnce) {
    EXPECT_TRUE(Tournament::HoorayShow());
    Tournament::heard();
    EXPECT_FALSE(Tournament::HoorayShow());
    begin();
    EXPECT_TRUE(Tournament::HoorayShow());
}

TEST_F(TournamentTest, DamagedListsAreDrawnAnew) {
    Store::get().set("tournament_end_stars", "5*4");
    Store::get().set("tournament_names", "a*b");
    endsIn(-1);
    EXPECT_GT(Tournament::getRecordset(0), 150);
    EXPECT_FALSE(Tournament::getName(29).empty());
}

} // namespace
