#include "games/rooms/BoxedHome.h"

#include <gmock/gmock.h>

#include <algorithm>

#include "../shell/RunningEvent.h"
#include "engine/core/Log.h"
#include "games/rooms/PandaRooms.h"
#include "games/rooms/SweetHome.h"
#include "player/ItemService.h"

using engine::Store;

namespace {

template <const Feature& event>
struct Homes : RunningEvent<event> {
    const BoxedHome& its = &event == &decorateHome ? home::twoRooms : home::sweetHome;

    static void gets(std::map<int, int>& books, const std::vector<Item>& goods) {
        for (const Item& each : goods)
            if (books.contains(each.item)) books[each.item] += each.count;
    }

    /// Opens what hides the piece, and adds up what comes with it.
    BoxedHome::Found findPiece(std::map<int, int>& books) {
        const int room = its.room(), piece = its.piece();
        const auto hidden = its.hidden();
        EXPECT_FALSE(hidden.empty()) << room << ", " << piece;
        EXPECT_EQ(its.furnished(room), piece);
        BoxedHome::Found found;
        for (const int cell : hidden) {
            EXPECT_TRUE(its.isCovered(cell));
            event.tickets.add(-event.tickets.count());
            EXPECT_FALSE(its.open(cell).done) << "without a ticket";
            event.tickets.add(1);
            const auto opened = its.open(cell);
            EXPECT_TRUE(opened.done);
            books[item::coins] += opened.coins;
            EXPECT_EQ(opened.found.size(), size_t(cell == hidden.back()));
            if (!opened.found.empty()) found = opened.found.front();
        }
        EXPECT_EQ(found.piece, piece);
        books[item::coins] += found.coins;
        const auto& room_ = its.rooms[size_t(room)];
        if (found.chapter >= 0) gets(books, room_.chapters[size_t(found.chapter)].prizes);
        if (found.whole) gets(books, room_.prize);
        return found;
    }

    void takePacks() {
        auto books = this->purse();
        int came = 0;
        EXPECT_TRUE(its.take(1).empty());
        event.sales.front().paid(event.sales.front().products.front());
        for (const int pack : {1, 2}) {
            const auto goods = its.take(pack);
            EXPECT_FALSE(goods.empty()) << pack;
            gets(books, goods);
            EXPECT_EQ(this->purse(), books);
            EXPECT_TRUE(its.take(pack).empty()) << "once";
            ActivitiesManager::begin(event.run); // the other one waits
            for (const Item& each : goods)
                if (each.item == event.tickets.item.item) came += each.count;
            EXPECT_EQ(event.tickets.count(), 2 + came) << "and the tickets stay";
        }
        EXPECT_TRUE(its.isOpen(0));
        EXPECT_FALSE(its.isOpen(1));
    }
};
using TwoRoomsTest = Homes<decorateHome>;
using SweetHomeTest = Homes<pandaHome>;

// Through both rooms again and again; every coin is in the books.
TEST_F(TwoRoomsTest, EveryPieceIsFoundAndEveryPrizeIsPaidOnce) {
    auto books = purse();
    for (int roomsDone = 0; roomsDone < 30;) {
        const auto found = findPiece(books);
        ASSERT_EQ(purse(), books);
        roomsDone += found.whole;
        if (found.whole) ASSERT_EQ(its.room(), 1 - found.room);
    }
}

TEST_F(SweetHomeTest, ThirtyThingsFurnishItAndItStaysUntilThePlayerBeginsAnew) {
    auto books = purse();
    for (int homes = 0; homes < 3; homes++) {
        for (int thing = 0; thing < 30; thing++) {
            ASSERT_FALSE(its.isComplete());
            ASSERT_EQ(findPiece(books).whole, thing == 29);
            ASSERT_EQ(purse(), books);
        }
        pandaHome.tickets.add(5);
        EXPECT_TRUE(its.isComplete());
        EXPECT_FALSE(its.open(0).done);
        EXPECT_TRUE(its.settle().found.empty());
        home::beginSweetHomeAnew();
        home::beginSweetHomeAnew();
        EXPECT_EQ(its.furnished(0), 0);
        EXPECT_GE(pandaHome.tickets.count(), 5) << "they stay";
    }
}

// Wherever a piece may lie, all of its cells are on the board; and it stays there.
void liesWhole(const BoxedHome& its, const char* key, const char* stored) {
    for (int room = 0; room < int(its.rooms.size()); room++) {
        for (int piece = 0; piece < its.rooms[size_t(room)].pieces(); piece++) {
            const auto ones = std::ranges::count(its.rooms[size_t(room)].boards[size_t(piece)].mask, '1');
            for (int cell = 0; cell < BoxedHome::mostCells; cell++) {
                Store::get().set(key, engine::format(stored, room, piece, piece, piece, cell / 6, cell % 6));
                ASSERT_EQ(its.piece(), piece);
                const auto cells = its.hidden();
                ASSERT_EQ(std::ssize(cells), ones) << room << ", " << piece << ", " << cell;
                ASSERT_EQ(its.hidden(), cells);
            }
        }
    }
}
TEST_F(TwoRoomsTest, EveryPieceLiesWholeOnItsBoard) {
    liesWhole(its, "decorate_home_config", "9*%d*5*5*0*0*0*0*0*%d*%d*%d*%d*%d");
}
TEST_F(SweetHomeTest, EveryThingLiesWholeOnItsBoard) {
    liesWhole(its, "panda_home_config", "9*1*5*0*0*0*%d*%d*%d*%d*%d*%d");
}

TEST_F(TwoRoomsTest, APieceThatLiesFreeMovesInWhenSomebodyLooks) {
    EXPECT_TRUE(its.settle().found.empty());
    Store::get().set("decorate_home_config", "3*0*0*0*0*0*0*0*0*0*0*0*-1*-1*0*0*0*0");
    EXPECT_EQ(its.settle().found.size(), 1u);
    EXPECT_EQ(its.piece(), 1);
}

TEST_F(TwoRoomsTest, TwoPacksComeWithTheBoughtOneAndThenAllBeginAnew) {
    takePacks();
}
TEST_F(SweetHomeTest, TwoPacksComeWithTheBoughtOneAndThenAllBeginAnew) {
    takePacks();
}

void anyNumbers(const BoxedHome& its, const char* key, const std::vector<const char*>& all) {
    for (const char* stored : all) {
        Store::get().set(key, stored);
        const int n = its.side();
        for (const int cell : its.hidden()) EXPECT_LT(cell, n * n);
        its.settle();
        its.open(0);
    }
}
TEST_F(TwoRoomsTest, AnyStoredNumbersMakeABoard) {
    anyNumbers(its, "decorate_home_config",
               {"9*7*0*0*0*0*0*0*99*99*-4*99*9*9", "9*1*0*0*0*0*0*0*0*20*0*0*5*5*1*1*1*1",
                "9*0*0*0*0*0*0*0*0*1*0*0*5*5", "1*1"});
}
TEST_F(SweetHomeTest, AnyStoredNumbersMakeABoard) {
    anyNumbers(its, "panda_home_config", {"9*99*0*0*0*0*0*99*99*-3*9*9", "9*0*0*0*0*0*0*4*12*0*5*5*1*1*1", "1*1"});
}

} // namespace
