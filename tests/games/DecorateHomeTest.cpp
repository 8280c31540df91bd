#include "games/rooms/DecorateHome.h"

#include <gmock/gmock.h>

#include "../shell/RunningEvent.h"
#include "player/ItemService.h"

using engine::Store;

namespace {

struct DecorateHomeTest : RunningEvent<decorateHome> {
    static void gets(Purse& books, const std::vector<Item>& goods) {
        for (const Item& each : goods) books[each.item] += each.count;
    }
};

// Whatever the board hides lies on it and can be found, through both rooms again and again; every coin is in the books.
TEST_F(DecorateHomeTest, EveryPieceIsFoundAndEveryPrizeIsPaidOnce) {
    auto books = purse();
    int roomsDone = 0;
    while (roomsDone < 30) {
        const int room = home::room(), piece = home::piece(), standing = home::furnished(room);
        const auto hidden = home::hidden();
        ASSERT_FALSE(hidden.empty()) << room << ", " << piece;
        ASSERT_EQ(standing, piece);
        for (const int cell : hidden) {
            ASSERT_TRUE(home::isCovered(cell));
            if (!decorateHome.tickets.count()) {
                EXPECT_FALSE(home::open(cell).done) << "without a ticket";
                decorateHome.tickets.add(50);
            }
            const auto opened = home::open(cell);
            ASSERT_TRUE(opened.done);
            books[item::coins] += opened.coins;
            ASSERT_EQ(opened.found.size(), size_t(cell == hidden.back()));
            for (const auto& found : opened.found) {
                EXPECT_EQ(found.piece, piece);
                books[item::coins] += found.coins;
                if (found.chapter >= 0) gets(books, home::prizes(found.room, found.chapter));
                if (found.whole) gets(books, home::prize(found.room));
                roomsDone += found.whole;
                if (found.whole) EXPECT_EQ(home::room(), 1 - found.room);
            }
        }
        ASSERT_EQ(purse(), books);
    }
}

TEST_F(DecorateHomeTest, APieceThatLiesFreeMovesInWhenSomebodyLooks) {
    EXPECT_TRUE(home::settle().found.empty());
    Store::get().set("decorate_home_config", "3*0*0*0*0*0*0*0*0*0*0*0*-1*-1*0*0*0*0");
    EXPECT_EQ(home::settle().found.size(), 1u);
    EXPECT_EQ(home::piece(), 1);
}

TEST_F(DecorateHomeTest, TwoPacksComeWithTheBoughtOneAndThenAllBeginAnew) {
    EXPECT_TRUE(home::take(1).empty());
    decorateHome.sales.front().paid(decorateHome.sales.front().products.front());
    EXPECT_FALSE(home::take(1).empty());
    EXPECT_TRUE(home::take(1).empty()) << "once";
    EXPECT_FALSE(home::take(2).empty());
    EXPECT_TRUE(home::isOpen(0));
    EXPECT_FALSE(home::isOpen(1));
}

TEST_F(DecorateHomeTest, AnyStoredNumbersMakeABoard) {
    for (const char* stored : {"9*7*0*0*0*0*0*0*99*99*-4*99*9*9", "9*1*0*0*0*0*0*0*0*20*0*0*5*5*1*1*1*1", "1*1"}) {
        Store::get().set("decorate_home_config", stored);
        const int n = home::side();
        for (const int cell : home::hidden()) EXPECT_LT(cell, n * n);
        home::settle();
        home::open(0);
    }
}

} // namespace
