#include "games/jackpot/Jackpot.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "../shell/RunningEvent.h"
#include "Young/Clock.h"
#include "engine/files/Files.h"
#include "engine/layout/Layout.h"
#include "games/jackpot/JackpotScreen.h"
#include "made/names/jackpot.h"
#include "made/names/shell.h"
#include "player/CoinsService.h"
#include "player/Lives.h"
#include "shell/Find.h"

using engine::Store;

namespace {

/// The machine as it stands in the game.
const FallTable& machine() {
    static const FallTable table = [] {
        engine::files::setRoot(std::filesystem::current_path() / "build/resources");
        const auto screen = engine::layout::load(PrecedenceEncStringEatId(res::jackpot_board));
        const auto window = find(screen, res::content, res::board, res::jackpot_machine, res::board_window);
        engine::files::setRoot({});
        return HardlyJackpotScene::table(window);
    }();
    return table;
}

struct JackpotTest : RunningEvent<jackpotEvent> {
    static jackpot::Drop drop() { return jackpot::drop(machine(), float(chance::below(1000)) / 6); }
    static void wait(int seconds) {
        for (const char* key : {"JackpotGoodTime", "last_jack_showtime"})
            Store::get().set(key, Store::get().number(key, 0) - seconds);
    }
};

TEST_F(JackpotTest, EachBallFindsAPocketAndAllOfThemAreFound) {
    constexpr int balls = 2000;
    std::map<int, int> into;
    int shaken = 0;
    float longest = 0;
    for (int i = 0; i < balls; i++) {
        const Fall fall = fallThrough(machine(), float(chance::below(168'000)) / 1000);
        into[fall.pocket]++;
        shaken += fall.pushes > 0;
        longest = std::max(longest, fall.lasts());
    }
    EXPECT_EQ(machine().pegs.size(), 42);
    EXPECT_EQ(into.count(-1), 0) << "balls that have ended nowhere";
    EXPECT_EQ(into.size(), machine().pockets.size());
    EXPECT_LT(shaken, balls / 50);
    EXPECT_LT(longest, 28);
}

TEST_F(JackpotTest, ABallIsPaidForAndItsPrizeCreditedInOne) {
    Store::get().set("gold_count", 400 * jackpot::price);
    auto books = purse();
    int spent = 0;
    for (int i = 0; i < 400; i++) {
        const bool free = i % 4 == 0;
        if (free) jackpot::addFreeBalls(1);
        const auto [fall, won] = drop();
        ASSERT_GT(won.count, 0);
        if (won.item != item::livesTime) books[won.item] += won.count;
        books[item::coins] -= free ? 0 : jackpot::price;
        spent += !free;
        ASSERT_EQ(purse(), books);
        ASSERT_EQ(jackpot::freeBalls(), 0);
    }
    EXPECT_EQ(spent, 300);
    EXPECT_TRUE(Lives::isVeryLive());
}

TEST_F(JackpotTest, WhoCantPayKeepsWhatTheyHave) {
    Store::get().set("gold_count", jackpot::price - 1);
    EXPECT_EQ(drop().won.count, 0);
    EXPECT_EQ(CoinsService::count(), jackpot::price - 1);
}

TEST_F(JackpotTest, FiveWonLevelsAreABall) {
    Store::get().set("jackpot_ticket", 4);
    jackpotEvent.tickets.add(1);
    EXPECT_EQ(jackpot::freeBalls(), 1);
    EXPECT_EQ(jackpot::ticket(), 0);
    Store::get().set("jackpot_ticket", 77); // brought into its range: a full card
    EXPECT_EQ(jackpot::freeBalls(), 2);
    jackpotEvent.tickets.add(1);
    EXPECT_EQ(jackpot::ticket(), 1);
    EXPECT_EQ(jackpot::freeBalls(), 2);
}

TEST_F(JackpotTest, EveryFourthWaveBringsABallAndNoneComesTooSoon) {
    constexpr int threeHours = 10'800;
    for (int i = 1; i <= 8; i++) {
        EXPECT_EQ(jackpot::wave(), i % jackpot::wavesEach == 0);
        EXPECT_FALSE(jackpot::wave());
        wait(threeHours - 1);
        EXPECT_FALSE(jackpot::wave());
        wait(1);
    }
    EXPECT_EQ(jackpot::freeBalls(), 2);
    Store::get().set("JackpotGoodTime", DeferAllSecs() + 1'000'000); // it lies ahead
    EXPECT_EQ(jackpot::untilWave(), threeHours);
    wait(threeHours);
    EXPECT_EQ(jackpot::untilWave(), 0);
}

TEST_F(JackpotTest, TheMachineOpensByItselfForThoseWithTwoBallsNowAndThen) {
    jackpot::addFreeBalls(1);
    EXPECT_FALSE(jackpot::HoorayShow());
    jackpot::addFreeBalls(1);
    EXPECT_TRUE(jackpot::HoorayShow());
    jackpot::OdrShowed();
    wait(780);
    EXPECT_FALSE(jackpot::HoorayShow());
    wait(1);
    EXPECT_TRUE(jackpot::HoorayShow());
}

} // namespace
