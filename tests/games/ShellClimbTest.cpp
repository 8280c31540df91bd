#include "games/climb/ShellClimb.h"

#include <gmock/gmock.h>

#include "../shell/RunningEvent.h"
#include "Young/Random.h"
#include "engine/store/Store.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"

using engine::Store;

namespace {

struct ShellClimbTest : RunningEvent<shellClimb> {
    void SetUp() override {
        RunningEvent::SetUp();
        begin();
    }

    static void begin() {
        Store::get().set("shell_ticket", 10);
        ASSERT_TRUE(climb::start());
    }
    /// Touches shells until the ghost comes, or the top.
    static void climbOn() {
        while (!climb::isCaught() && !climb::atTop()) climb::pick(chance::below(climb::shells));
    }
};

TEST_F(ShellClimbTest, TheFirstGhostWaitsOnTheFourthOrFifthFloorFromTheGround) {
    for (int runs = 0; runs < 10'000; runs++) {
        climbOn();
        EXPECT_THAT(climb::floor(), testing::AnyOf(4, 5));
        climb::giveUp();
        begin();
    }
}

TEST_F(ShellClimbTest, EachPrizeIsOneFloorAndExactlyOneShellHidesTheGhost) {
    for (int picks = 0; picks < 2000; picks++) {
        const int floor = climb::floor();
        const auto found = climb::pick(picks % climb::shells);
        EXPECT_EQ(std::ranges::count(found.held, 0, &Item::count), 1);
        EXPECT_EQ(found.held[size_t(picks % climb::shells)].count == 0, found.ghost);
        EXPECT_EQ(climb::floor(), floor + !found.ghost);
        if (climb::isCaught() || climb::atTop()) {
            climb::giveUp();
            begin();
        }
    }
}

TEST_F(ShellClimbTest, TheGhostKeepsThePlayerUntilItHasItsTreat) {
    climbOn();
    const auto won = climb::won();
    EXPECT_EQ(climb::pick(1).held[0].count, 0);
    EXPECT_TRUE(climb::collect().empty());
    CoinsService::CompileCount(50'000 - CoinsService::count());
    for (const int costs : {0, 15'000, 15'000, 35'000}) {
        EXPECT_EQ(climb::treatPrice(), costs);
        const int before = CoinsService::count();
        EXPECT_EQ(climb::treat(), costs <= before);
        EXPECT_EQ(CoinsService::count(), costs <= before ? before - costs : before);
        if (costs <= before) climbOn();
    }
    EXPECT_TRUE(climb::isCaught());
    climb::giveUp();
    EXPECT_TRUE(climb::won().empty());
    EXPECT_FALSE(climb::isClimbing());
}

TEST_F(ShellClimbTest, TheTopPaysItsBonusOnce) {
    Store::get().set("shell_floor", climb::top);
    const int before = CoinsService::count();
    EXPECT_EQ(climb::collect().size(), 1u);
    EXPECT_TRUE(climb::collect().empty());
    EXPECT_EQ(CoinsService::count(), before + 101'500);
}

TEST_F(ShellClimbTest, WhoClimbsAtTheEndHasWonAndWhoStandsAtTheFootGoesOnInTheNextRun) {
    Store::get().set("shell_rewards", "1*0*2");
    climbOn();
    auto books = purse();
    for (const auto& [item, count] : climb::won())
        if (books.contains(item)) books[item] += count;
    EXPECT_GE(books[item::undo], purse()[item::undo] + 2);
    ActivitiesManager::begin(shellClimb.run);
    EXPECT_EQ(purse(), books) << "whatever the ghost wants";
    EXPECT_FALSE(climb::isClimbing());
    CoinsService::CompileCount(20'000);
    ASSERT_TRUE(climb::start());
    books = purse();
    ActivitiesManager::begin(shellClimb.run);
    EXPECT_EQ(purse(), books);
    EXPECT_EQ(climb::floor(), 0);
}

TEST_F(ShellClimbTest, MissingTicketsCostCoinsAndAWonLevelBringsOne) {
    climb::giveUp();
    for (int level = 0; level < 7; level++) shellClimb.tickets.add(shellClimb.tickets.perWin);
    EXPECT_EQ(climb::startPrice(), 6000);
    CoinsService::CompileCount(5999 - CoinsService::count());
    EXPECT_FALSE(climb::start());
    CoinsService::CompileCount(1);
    EXPECT_TRUE(climb::start());
    EXPECT_EQ(CoinsService::count(), 0);
    for (int level = 0; level < 20; level++) shellClimb.tickets.add(shellClimb.tickets.perWin);
    EXPECT_EQ(climb::ticket(), 10);
}

} // namespace
