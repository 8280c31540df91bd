#include "games/jigsaw/Jigsaw.h"

#include <gmock/gmock.h>

#include "../shell/RunningEvent.h"
#include "player/ItemService.h"

using engine::Store;
using namespace puzzle;

namespace {

struct JigsawTest : RunningEvent<jigsaw> {
    static void buyDice() {
        const Item pack = jigsaw.sales.front().products.back().goods.front();
        ItemService::CompileCount(pack.item, pack.count);
    }
};

TEST_F(JigsawTest, EveryThrowIsInTheBooksUntilAllPicturesAreCompleteAndAfter) {
    auto books = purse();
    auto had = books;
    int chestsOpened = 0, told = 0, picturesDone = 0, after = 0;
    while (after < 200) {
        if (!dice.get()) buyDice();
        const int before = found(), laid = picture(), left = dice.get();
        const auto thrown = roll();
        ASSERT_EQ(dice.get(), left - 1);
        if (thrown.piece >= 0) {
            ASSERT_LT(thrown.piece, pieces(laid));
            if (!thrown.ends) ASSERT_EQ(found(), before + 1);
        }
        if (thrown.goods.count) books[thrown.goods.item] += thrown.goods.count;
        if (thrown.chest >= 0) {
            EXPECT_EQ(before + 1, goal(laid, thrown.chest));
            for (const auto& [what, count] : inside(laid, thrown.chest)) books[what] += count;
            chestsOpened++;
        }
        picturesDone += thrown.ends;
        told += thrown.allDone;
        after += picturesDone == pictures;
        ASSERT_EQ(purse(), books);
    }
    EXPECT_EQ(chestsOpened, pictures * chests);
    for (const auto& [what, count] : {Item{item::fiveCards, 7}, {item::joker, 7}, {item::dice, 4}, {item::undo, 15}})
        EXPECT_EQ(books[what] - had[what], count) << "of item " << what << " in all chests";
    EXPECT_EQ(picture(), pictures - 1) << "the last one stays";
    EXPECT_EQ(told, 1) << "that pieces are coins now";
}

TEST_F(JigsawTest, TenTicketsAreTwoDiceAndWithoutDiceNothingFalls) {
    jigsaw.tickets.add(27);
    EXPECT_EQ(jigsaw.tickets.plays(), 2 + 4) << "the badge promises what the board gives";
    changeTickets();
    EXPECT_EQ(dice.get(), 6);
    EXPECT_EQ(tickets(), 7);
    while (dice.get()) roll();
    const auto before = purse();
    EXPECT_EQ(roll().face, 0);
    EXPECT_EQ(purse(), before);
}

TEST_F(JigsawTest, AnyStoredNumberIsBroughtIntoItsRange) {
    Store::get().set("jigsaw_config", "-3*9*1*77*5*99*8*8");
    EXPECT_EQ(tickets(), 0);
    EXPECT_EQ(picture(), pictures - 1);
    EXPECT_GE(roll().face, 1);
}

} // namespace
