#include "games/pair/MagicPair.h"

#include <gmock/gmock.h>

#include <map>

#include "../shell/RunningEvent.h"
#include "Young/Clock.h"
#include "Young/Random.h"
#include "engine/store/Store.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"

using engine::Store;
using testing::ElementsAre;

namespace {

struct MagicPairTest : RunningEvent<magicPair> {
    static int tile(const PairBoard& board, bool likeFirst) {
        for (int i = 1; i < int(board.tiles.size()); i++)
            if ((board.tiles[size_t(i)] == board.tiles[0]) == likeFirst) return i;
        return 0;
    }
    /// Plays the open board as if its tiles were of glass.
    static void clear() {
        for (auto board = pair::board(); !board.tiles.empty(); board = pair::board()) {
            const auto one = std::ranges::find_if(board.tiles, [](int tile) { return tile != PairBoard::gone; });
            const auto other = std::find(one + 1, board.tiles.end(), *one);
            ASSERT_FALSE(board.isStuck());
            for (const auto tile : {one, other}) pair::turn(int(tile - board.tiles.begin()));
        }
    }
    static int tickets() { return pair::way.get(Path::tickets); }
};

/// Turns what isn't known yet, and remembers all of it. Says whether the tries were enough.
bool playFromMemory(PairBoard board) {
    std::map<int, int> known; // where a picture lies
    std::vector<int> unknown(board.tiles.size());
    for (size_t i = 0; i < unknown.size(); i++) unknown[i] = int(i);
    std::ranges::shuffle(unknown, chance::generator());
    const auto next = [&] {
        const int tile = unknown.back();
        unknown.pop_back();
        return tile;
    };
    std::vector<std::pair<int, int>> found; // that were seen one after the other, in two tries
    while (!board.isCleared() && !board.isStuck()) {
        if (!found.empty()) {
            board.turn(found.back().first);
            board.turn(found.back().second);
            found.pop_back();
            continue;
        }
        const int one = next(), picture = board.tiles[size_t(one)];
        board.turn(one);
        if (known.contains(picture)) {
            board.turn(known[picture]);
            continue;
        }
        known[picture] = one;
        const int other = next(), second = board.tiles[size_t(other)];
        if (board.turn(other) == PairBoard::match) continue;
        if (known.contains(second)) found.push_back({known[second], other});
        known[second] = other;
    }
    return board.isCleared();
}

TEST_F(MagicPairTest, WhoRemembersEveryTileClearsMostBoards) {
    constexpr int plays = 10'000 / Path::boards;
    for (int number = 1; number <= Path::boards; number++) {
        int cleared = 0;
        for (int i = 0; i < plays; i++) {
            const auto board = PairBoard::deal(number);
            std::map<int, int> pictures;
            for (const int picture : board.tiles) pictures[picture]++;
            ASSERT_TRUE(std::ranges::all_of(pictures, [](const auto& one) { return one.second == 2; }));
            if (number == 1) ASSERT_EQ(board.tiles[0], board.tiles[1]);
            cleared += playFromMemory(board);
        }
        EXPECT_GT(cleared, plays * (number < Path::boards ? 9 : 4) / 10) << "board " << number;
    }
}

TEST_F(MagicPairTest, EveryTwoTilesCostATryAndOnlyTheLastPairNeedsNoneLeft) {
    PairBoard board{.tiles = {0, 1, 0, 1}, .tries = 3};
    EXPECT_EQ(board.turn(0), PairBoard::first);
    EXPECT_EQ(board.turn(0), PairBoard::nothing);
    EXPECT_EQ(board.turn(1), PairBoard::miss);
    EXPECT_EQ(board.turn(0), PairBoard::first);
    EXPECT_EQ(board.turn(2), PairBoard::match);
    EXPECT_EQ(board.turn(2), PairBoard::nothing);
    EXPECT_EQ(board.tries, 1);
    PairBoard unlucky = board;
    unlucky.tries = 0;
    EXPECT_TRUE(unlucky.isStuck());
    EXPECT_EQ(unlucky.turn(1), PairBoard::nothing);
    EXPECT_TRUE(unlucky.find()); // a crystal ball still helps
    EXPECT_TRUE(unlucky.isCleared());
    board.turn(1);
    EXPECT_EQ(board.turn(3), PairBoard::match);
    EXPECT_EQ(board.tries, 0);
    EXPECT_FALSE(board.isStuck());
}

TEST_F(MagicPairTest, ABoardIsPaidOnceAndWaitsForItsPlayer) {
    EXPECT_EQ(tickets(), 30);
    EXPECT_TRUE(pair::way.play());
    EXPECT_EQ(tickets(), 0);
    pair::turn(0);
    pair::turn(tile(pair::board(), false));
    pair::turn(0);
    const auto left = pair::board();
    EXPECT_TRUE(pair::way.play()); // as after a kill
    EXPECT_EQ(pair::board().tiles, left.tiles);
    EXPECT_EQ(pair::board().tries, 4);
    EXPECT_EQ(pair::board().turned, 0);

    pair::leave();
    EXPECT_FALSE(pair::way.play());
    pair::way.addTickets(29);
    EXPECT_FALSE(pair::way.play());
    pair::way.addTickets(1);
    EXPECT_TRUE(pair::way.play());
    EXPECT_EQ(pair::way.get(Path::board), 1);
}

TEST_F(MagicPairTest, HelpOnTheBoardIsPaidOnceAndOnlyWithEnoughCoins) {
    pair::way.play();
    EXPECT_FALSE(pair::buyTries()); // there are some
    while (!pair::board().isStuck()) {
        pair::turn(0);
        pair::turn(tile(pair::board(), false));
    }
    ItemService::CompileCount(item::coins, 5999 - CoinsService::count());
    EXPECT_TRUE(pair::buyTries());
    EXPECT_FALSE(pair::buyTries());
    EXPECT_EQ(pair::board().tries, 3);
    EXPECT_EQ(CoinsService::count(), 999);

    EXPECT_TRUE(pair::find());
    EXPECT_TRUE(pair::find());
    EXPECT_EQ(pair::finders(), 0);
    ItemService::CompileCount(item::coins, 2000);
    EXPECT_FALSE(pair::find());
    EXPECT_EQ(CoinsService::count(), 2999);
    ItemService::CompileCount(item::coins, 1);
    EXPECT_TRUE(pair::find());
    EXPECT_FALSE(pair::way.isOpen());
}

TEST_F(MagicPairTest, AChestIsThePlayersWithTheWinAndIsShownOnce) {
    constexpr int coins[] = {0, 3000, 0, 5000, 0, 7500, 0, 10'000};
    for (int number = 1; number <= Path::boards; number++) {
        EXPECT_EQ(pair::way.get(Path::board), number);
        pair::way.addTickets(500);
        ASSERT_TRUE(pair::way.play());
        auto books = purse();
        clear();
        EXPECT_EQ(CoinsService::count(), books[item::coins] + coins[number - 1]) << number;
        const auto step = pair::way.goOn();
        ASSERT_TRUE(step);
        EXPECT_EQ(step->cleared, number);
        EXPECT_EQ(step->chest.empty(), number % 2 == 1);
        for (const Item& each : step->chest) books[each.item] += each.count;
        EXPECT_EQ(purse(), books) << number;
    }
    // The last chest has been seen; the way stays at its end until it begins anew.
    EXPECT_TRUE(pair::way.atEnd());
    EXPECT_FALSE(pair::way.play());
    EXPECT_TRUE(pair::way.goOn()->chest.empty());
    pair::way.addTickets(75);
    features::countAsPaid({item::pairTicket, 75});
    pair::way.begin();
    EXPECT_EQ(pair::way.get(Path::board), 1);
    EXPECT_EQ(tickets(), 30 + 75) << "what was paid for stays";
    EXPECT_EQ(pair::finders(), 2);
    EXPECT_FALSE(pair::way.goOn());
}

TEST_F(MagicPairTest, TicketsReachAsFarAsTheNextBoardsCost) {
    const struct {
        int board, tickets, plays, left, price;
    } cases[] = {
        {1, 29, 0, 29, 30}, {1, 81, 2, 19, 34}, {1, 300, 8, 18, 30}, {7, 100, 2, 24, 30}, {8, 2820, 80, 0, 38}};
    for (const auto& one : cases) {
        pair::way.set(Path::board, one.board);
        const auto [plays, left, price] = magicPair.tickets.worth(one.tickets);
        EXPECT_THAT((std::vector{plays, left, price}), ElementsAre(one.plays, one.left, one.price)) << one.tickets;
    }
}

TEST_F(MagicPairTest, TheWayOpensByItselfWhenThereIsSomethingToPlay) {
    EXPECT_TRUE(pair::way.isDue());
    pair::way.addTickets(-30);
    EXPECT_TRUE(pair::way.isDue()); // it has only just begun
    ActivitiesManager::NecessaryEndTime(EActivitiesType::magicPair, DeferAllSecs() + 100'000);
    EXPECT_FALSE(pair::way.isDue());
    pair::way.addTickets(30);
    EXPECT_TRUE(pair::way.isDue());
}

TEST_F(MagicPairTest, ADamagedBoardCanStillBeCleared) {
    Store::get().set("magic_pair_board", std::string("9*15*0*0*2*2*2*7*1*1*1*1"));
    const auto board = pair::board();
    EXPECT_EQ(board.tiles.size(), 6) << "as many as lie on the screen";
    EXPECT_EQ(board.turned, PairBoard::none);
    EXPECT_EQ(std::ranges::count(board.tiles, 7), 0);
    EXPECT_EQ(std::ranges::count(board.tiles, 2), 2);
    clear();
    EXPECT_TRUE(pair::way.goOn());
}

} // namespace
