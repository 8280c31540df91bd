#include "games/maze/PandaMaze.h"

#include <gmock/gmock.h>

#include "../shell/RunningEvent.h"
#include "engine/store/Store.h"
#include "games/maze/Maze.h"
#include "games/maze/PandaTown.h"
#include "player/ItemService.h"

using engine::Store;
using maze::Kind, maze::Maze, maze::Phase;

namespace {

struct PandaMazeTest : RunningEvent<pandaMaze> {
    static std::vector<int> purse() {
        std::vector<int> all;
        for (int item = 0; item < item::count; item++) all.push_back(ItemService::AlgorithmCount(GameItem(item)));
        return all;
    }
    static std::vector<int> with(std::vector<int> purse, const std::vector<Item>& goods) {
        for (const Item& one : goods) purse[size_t(one.item)] += one.count;
        return purse;
    }
    static int amountOf(GameItem item, const std::vector<Item>& goods) {
        int all = 0;
        for (const Item& one : goods) all += one.item == item ? one.count : 0;
        return all;
    }

    /// Cells where the panda could hop.
    static std::vector<int> ways(const Maze& board) {
        std::vector<int> all;
        for (int cell = 0; cell < maze::cells; cell++)
            if (board.isOpen(cell) && !maze::isWall(board.at(cell)) && cell != board.panda()) all.push_back(cell);
        return all;
    }
    /// Plays on to an exit, or until the steps are used up. Now and then the game is killed.
    static Maze play(bool buysSteps = true) {
        Maze board;
        if (board.phase() == Phase::waits) {
            pandaMaze.tickets.add(maze::price);
            EXPECT_TRUE(board.start());
        }
        auto fresh = ways(board); // the panda hasn't been there
        auto mine = with(std::vector<int>(item::count), board.found());
        while (!fresh.empty() && (board.phase() == Phase::hops || (buysSteps && board.phase() == Phase::stuck))) {
            if (board.phase() == Phase::stuck) {
                pandaMaze.tickets.add(board.stepsPrice());
                EXPECT_TRUE(board.buySteps());
            }
            std::swap(fresh[size_t(chance::below(int(fresh.size())))], fresh.back());
            const int to = fresh.back(), steps = board.steps();
            fresh.pop_back();
            const auto [made, found, got, opened] = board.hop(to);
            EXPECT_TRUE(made);
            const bool more = got.item == item::mazeMoves;
            EXPECT_EQ(board.steps(), steps - 1 + (more ? got.count : 0));
            EXPECT_LE(got.count, more ? 5 : found == Kind::exit ? 8000 : 1000);
            EXPECT_EQ(got.count > 0, found != Kind::floor && (found != Kind::exit || board.isLast()));
            if (!more) mine[size_t(got.item)] += got.count;
            EXPECT_EQ(with(std::vector<int>(item::count), board.found()), mine);
            for (const int cell : opened)
                if (!maze::isWall(board.at(cell))) fresh.push_back(cell);
            if (chance::percent(20)) board = Maze();
            EXPECT_EQ(board.panda(), to);
        }
        return board;
    }
};

TEST_F(PandaMazeTest, AThousandMazesLeadOutWhereverTheGameIsKilled) {
    std::vector<Item> brought;
    for (int mazes = 0; mazes < 1000; mazes++) {
        const int before = amountOf(item::coins, brought);
        Maze board = play();
        ASSERT_EQ(board.phase(), Phase::outside);
        ASSERT_EQ(board.stage(), mazes % 3);
        const int bonus = board.bonus();
        if (board.isLast()) {
            brought = board.found();
            EXPECT_GE(amountOf(item::coins, brought), 14'000);
            auto expected = with(purse(), brought);
            expected[item::mazeMoves] = 10;
            board.goOn(); // there is no fourth one
            EXPECT_EQ(board.collect().size(), brought.size());
            EXPECT_TRUE(board.collect().empty());
            EXPECT_EQ(purse(), expected);
            EXPECT_EQ(pandaMaze.tickets.count(), maze::price); // what the run has begun with
            brought.clear();
        } else {
            brought = board.found();
            board.goOn();
            EXPECT_EQ(amountOf(item::coins, board.found()), amountOf(item::coins, brought) + bonus);
            EXPECT_GE(amountOf(item::coins, brought), before);
        }
    }
}

TEST_F(PandaMazeTest, TheFirstHopPaysForTheSeries) {
    Maze board;
    EXPECT_FALSE(board.hop(ways(board).front()).made);
    ASSERT_TRUE(board.start());
    board = Maze();
    EXPECT_EQ(board.phase(), Phase::waits);
    EXPECT_EQ(pandaMaze.tickets.count(), 30);
    ASSERT_TRUE(board.start());
    EXPECT_TRUE(board.hop(ways(board).front()).made);
    EXPECT_EQ(pandaMaze.tickets.count(), 0);
    EXPECT_EQ(Maze().phase(), Phase::hops);
}

TEST_F(PandaMazeTest, WithoutStepsThePandaWaitsUntilItGetsMoreOrGivesUp) {
    const auto stuck = [] {
        Maze board = play(false);
        while (board.phase() == Phase::outside) {
            board.collect();
            board = play(false);
        }
        return Maze(); // as after a kill
    };
    Maze board = stuck();
    ASSERT_EQ(board.phase(), Phase::stuck);
    pandaMaze.tickets.add(4 - pandaMaze.tickets.count());
    EXPECT_FALSE(board.buySteps());
    pandaMaze.tickets.add(1);
    EXPECT_TRUE(board.buySteps());
    EXPECT_FALSE(board.buySteps()); // a second press
    EXPECT_EQ(pandaMaze.tickets.count(), 0);
    EXPECT_EQ(board.steps(), 5);
    board.giveUp(); // not now
    EXPECT_EQ(board.phase(), Phase::hops);

    board = stuck();
    const auto before = purse();
    board.giveUp();
    EXPECT_EQ(board.phase(), Phase::waits);
    EXPECT_TRUE(board.found().empty());
    EXPECT_EQ(with(purse(), {{item::mazeMoves, -10}}), before);
}

TEST_F(PandaMazeTest, DamagedStatesArePlayedToTheirEnd) {
    for (const char* stored : {"", "0*0", "30*1*9*6*9*11*6*9", "30*1*2*0*0*0*0*0*11*11*11*11*11*11*9*9*9*9*9*9*0*10*0",
                               "30*1*1*0*0*11*0*0", "5*0*-3*99*99*99*-1*-1*68*68*68*68*68*68*1*1*1*1*1*1*0*2*0*0*9"}) {
        Store::get().set("panda_maze_config", std::string(stored));
        Maze board = play();
        EXPECT_EQ(board.phase(), Phase::outside) << stored;
        board.goOn();
        EXPECT_NE(Maze().phase(), Phase::waits) << stored;
    }
}

TEST_F(PandaMazeTest, ThirtyHousesMakeATownAndTheLastOneOfAStreetPays) {
    EXPECT_FALSE(maze::build().done);
    for (const int town : {1, 2}) {
        int all = 0;
        std::vector<size_t> prizes;
        for (int house = 0; house < maze::allHouses; house++) {
            const int price = maze::housePrice();
            all += price;
            ItemService::CompileCount(item::candy, price - 1);
            EXPECT_FALSE(maze::build().done);
            ItemService::CompileCount(item::candy, 1);
            auto expected = purse();
            const auto [done, goods] = maze::build();
            ASSERT_TRUE(done);
            expected[item::candy] = 0;
            if (house == 29) expected[item::coins] += 120'000;
            EXPECT_EQ(purse(), with(expected, goods));
            if (!goods.empty()) prizes.push_back(goods.size());
        }
        EXPECT_THAT(prizes, testing::ElementsAre(2, 2, 3, 3, 4, 4));
        EXPECT_EQ(all, 22'260) << town;
        ItemService::CompileCount(item::candy, 10'000);
        EXPECT_EQ(maze::housePrice(), 0);
        EXPECT_FALSE(maze::build().done);
        ItemService::CompileCount(item::candy, -10'000);
        maze::beginNewTown();
        EXPECT_EQ(maze::houses(), 0);
    }
}

TEST_F(PandaMazeTest, APumpkinIsThreeThings) {
    EXPECT_TRUE(maze::openPumpkin().empty());
    ItemService::CompileCount(item::pumpkin, 1000);
    for (int left = 999; left >= 0; left--) {
        auto expected = purse();
        const auto goods = maze::openPumpkin();
        ASSERT_EQ(goods.size(), 3u);
        EXPECT_GE(amountOf(item::candy, goods), 20);
        expected[item::pumpkin] = left;
        EXPECT_EQ(purse(), with(expected, goods));
    }
}

TEST_F(PandaMazeTest, PumpkinsFromTheMazeMakeTheStashCheaperUntilItIsBought) {
    for (int before = 0; maze::stashed() < 12; before = maze::stashed()) {
        Maze board = play();
        const int found = amountOf(item::pumpkin, board.collect());
        EXPECT_EQ(maze::stashed(), std::min(before + found, 12));
        EXPECT_EQ(maze::stashOnSale(), maze::stashed() == 12 ? 71 : maze::stashed() >= 6 ? 70 : 0);
    }
    pandaMaze.sales[1].paid({71});
    EXPECT_EQ(maze::stashOnSale(), 0);
}

TEST_F(PandaMazeTest, WhoStandsInAnExitWhenTheRunEndsKeepsWhatWasFound) {
    Maze board = play();
    auto expected = with(purse(), board.found());
    for (int run = 0; run < 2; run++) ActivitiesManager::begin(pandaMaze.run);
    for (const GameItem anew : {item::mazeMoves, item::pumpkin}) expected[anew] = purse()[anew];
    EXPECT_THAT(purse(), testing::Pointwise(testing::Ge(), expected)) << "and what was in the pumpkins";
}

TEST_F(PandaMazeTest, AndWhoHasNoStepsLeftThen) {
    Store::get().set("panda_maze_config", std::string("400*1*1*1*7*1*1*8*11*58*2*-1*-1*-1*2500*3*1*0*0*0*0*10*0"));
    const int before = purse()[item::coins];
    EXPECT_EQ(Maze().phase(), Phase::stuck);
    EXPECT_GE(amountOf(item::coins, pandaMaze.run.ends()), 2500);
    EXPECT_TRUE(pandaMaze.run.ends().empty()) << "home asks once a second";
    ActivitiesManager::begin(pandaMaze.run);
    EXPECT_GE(purse()[item::coins], before + 2500);
}

TEST_F(PandaMazeTest, ANewRunKeepsOnlyWhatWasLearned) {
    Store::get().set("panda_maze_config",
                     std::string("300*1*4*1*1*1*1*1*11*58*-1*-1*-1*-1*500*2*0*0*0*0*0*7*3*9*2*9*900*12"));
    ActivitiesManager::begin(pandaMaze.run);
    const Maze board;
    EXPECT_EQ(board.phase(), Phase::waits);
    EXPECT_EQ(std::tuple(pandaMaze.tickets.count(), board.steps(), maze::pumpkins(), maze::candy(), maze::houses(),
                         maze::stashed(), board.found().size()),
              std::tuple(30, 10, 0, 0, 0, 0, 0u));
    EXPECT_TRUE(Store::get().all().contains("panda_maze_config"));
}

} // namespace
