#include "merge/rules/MergeBoard.h"

#include <gmock/gmock.h>

#include <map>
#include <set>

#include "MergeGame.h"
#include "merge/rules/Album.h"
#include "merge/rules/BuildTrack.h"
#include "merge/rules/MergeChests.h"
#include "merge/rules/Storage.h"
#include "player/CoinsService.h"

using namespace merge;
using engine::Store;

namespace {

using MergeBoardTest = MergeGame;

TEST_F(MergeBoardTest, APeriodBeginsWithThingsToMerge) {
    std::map<MergeItemData, int> found;
    for (const Thing& thing : board())
        if (thing) found[thing.item]++;
    const std::map<MergeItemData, int> expected{
        {{flower, 1}, 2}, {{food, 1}, 9}, {{chair, 1}, 7}, {{vacation, 1}, 7}, {{tasty, 1}, 6}};
    EXPECT_EQ(found, expected);
    EXPECT_EQ(at(16).item, (MergeItemData{flower, 1})); // the first lesson points at these two
    EXPECT_EQ(at(17).item, (MergeItemData{flower, 1}));
    EXPECT_EQ(freeCells(), 59 - 31);
}

TEST_F(MergeBoardTest, WhatADropDoes) {
    struct Case {
        MergeItemData held, there;
        Fit fit;
        MergeItemData left, now; // where the thing came from, and where it was dropped
    };
    const MergeItemData none, stone{blueStone, 4};
    const Case cases[] = {
        {{chair, 4}, {chair, 4}, Fit::merges, none, {chair, 5}},
        {{chair, 4}, {chair, 3}, Fit::moves, {chair, 3}, {chair, 4}},
        {{chair, 4}, none, Fit::moves, none, {chair, 4}},
        {{vacation, 14}, {vacation, 14}, Fit::no, {vacation, 14}, {vacation, 14}}, // no open chain goes further
        {{coinPig, 4}, {coinPig, 4}, Fit::no, {coinPig, 4}, {coinPig, 4}},
        {stone, stone, Fit::no, stone, stone},
        {stone, {chair, 8}, Fit::copies, {chair, 8}, {chair, 8}},
        {stone, {coconut, 9}, Fit::moves, {coconut, 9}, stone},
        {{greenStone, 4}, {coconut, 10}, Fit::copies, {coconut, 10}, {coconut, 10}},
        {{violetStone, 4}, {tasty, 13}, Fit::moves, {tasty, 13}, {violetStone, 4}},
        {stone, {greenStone, 4}, Fit::moves, {greenStone, 4}, stone},
        {stone, none, Fit::moves, none, stone},
        {{cookbook, 3}, {treasure, 6}, Fit::feeds, none, {treasure, 6}},
        {{cookbook, 2}, {treasure, 6}, Fit::moves, {treasure, 6}, {cookbook, 2}},
    };
    for (const auto& [held, there, expected, left, now_] : cases) {
        SCOPED_TRACE(picture(held) + " on " + picture(there));
        lay({held, there});
        EXPECT_EQ(drop(0, 1).what, expected);
        EXPECT_EQ(at(0).item, left);
        EXPECT_EQ(at(1).item, now_);
    }
}

TEST_F(MergeBoardTest, TheTopOfAShortChainLeadsOnToALongerOne) {
    for (const auto& [top, longer] :
         {std::pair{MergeItemData{sand, 7}, std::set<int>{chair, coconut, flower, food, building, vacation, tasty}},
          {{chair, 8}, {coconut, flower, food, building, vacation, tasty}},
          {{food, 11}, {building, vacation, tasty}}}) {
        std::set<int> made;
        for (int i = 0; i < 200; i++) {
            lay({top, top});
            const MergeItemData next = drop(0, 1).made;
            EXPECT_EQ(next.level, top.level + 1);
            made.insert(next.type);
        }
        EXPECT_EQ(made, longer);
    }
}

TEST_F(MergeBoardTest, SomeThingsComeTwiceAndTheSecondFloatsForAMinute) {
    lay({{flower, 5}, {flower, 5}});
    const int twin = drop(0, 1).twin;
    ASSERT_NE(twin, nowhere);
    EXPECT_EQ(at(twin).secondsToBurst(), 60);
    EXPECT_EQ(count({flower, 6}), 1); // what floats can't be used
    EXPECT_EQ(price(twin), 0);
    EXPECT_FALSE(storage::putIn(twin));

    EXPECT_EQ(fit(twin, 1), Fit::moves);
    drop(twin, 1); // its bubble moves along
    EXPECT_TRUE(at(1).bursts);
    now += 59;
    refresh();
    EXPECT_TRUE(at(1));
    now += 1;
    refresh();
    EXPECT_FALSE(at(1));
    EXPECT_EQ(count({flower, 6}), 1);
}

TEST_F(MergeBoardTest, ABubbleCostsCoinsOnceAndNothingWithoutThem) {
    lay({{flower, 5}, {flower, 5}});
    const int twin = drop(0, 1).twin;
    Store::get().set("gold_count", 7499);
    EXPECT_FALSE(buyBubble(twin));
    CoinsService::CompileCount(1);
    EXPECT_TRUE(buyBubble(twin));
    EXPECT_TRUE(buyBubble(twin));
    EXPECT_EQ(CoinsService::count(), 0);
    now += 3600;
    refresh();
    EXPECT_EQ(count({flower, 6}), 2);
}

TEST_F(MergeBoardTest, ABubbleWaitsForItsVideoAndIsPaidWhateverHappens) {
    for (const int minutes : {1, 30}) {
        lay({{flower, 5}, {flower, 5}});
        const int twin = drop(0, 1).twin;
        now += 55;
        watchForBubble(twin);
        now += 60 * minutes;
        refresh();
        EXPECT_EQ(bool(at(twin)), minutes == 1);
        bubbleVideoWatched();
        EXPECT_EQ(count({flower, 6}) + int(waiting().size()), 2);
        letIn();
        EXPECT_EQ(count({flower, 6}), 2);
    }
    EXPECT_EQ(bubbleVideos(), 2);
    now += MergeConfig::day;
    EXPECT_EQ(bubbleVideos(), 0);
}

TEST_F(MergeBoardTest, AGeneratorGivesRestsAndGivesAgain) {
    lay({{toolhouse, 1}});
    for (int i = 0; i < 18; i++) EXPECT_TRUE(use(0).item) << i;
    EXPECT_EQ(freeCells(), 40);
    EXPECT_FALSE(use(0).item);
    EXPECT_EQ(at(0).secondsToFull(), 4 * 3600);

    // Its rest is over at the same time, whatever becomes of it meanwhile.
    now += 3600;
    drop(0, 1);
    const int cell = at(0).item.type == toolhouse ? 0 : 1;
    ASSERT_TRUE(storage::putIn(cell));
    now += 3 * 3600 - 1;
    const int back = storage::takeOut(0);
    EXPECT_FALSE(use(back).item);
    now += 1;
    EXPECT_TRUE(use(back).item);
}

TEST_F(MergeBoardTest, RubiesShortenARest) {
    lay({{toolhouse, 1}});
    for (int i = 0; i < 18; i++) use(0);
    for (const auto& [left, rubies] : {std::pair{100, 10}, {36, 4}, {35, 3}, {30, 3}}) {
        now += at(0).secondsToFull() - left * 144;
        EXPECT_EQ(wakePrice(0), rubies) << left << " percent";
    }
    MergeConfig::addRubies(2);
    EXPECT_FALSE(wake(0));
    MergeConfig::addRubies(3);
    EXPECT_TRUE(wake(0));
    EXPECT_EQ(MergeConfig::rubies(), 2);
    EXPECT_TRUE(use(0).item);
}

TEST_F(MergeBoardTest, ABoxIsGoneWhenItIsEmptyAndALockedOneWaits) {
    lay({{backpack, 1}});
    EXPECT_FALSE(use(0).item);
    now += 599;
    refresh();
    EXPECT_FALSE(use(0).item);
    now += 1;
    for (int i = 0; i < 14; i++) EXPECT_TRUE(use(0).item);
    EXPECT_NE(at(0).item.type, backpack);
}

TEST_F(MergeBoardTest, TheTreasureChestWantsItsBook) {
    lay({{treasure, 6}, {cookbook, 3}});
    EXPECT_FALSE(use(0).item);
    EXPECT_EQ(drop(1, 0).what, Fit::feeds);
    for (int i = 0; i < 6; i++) EXPECT_EQ(use(0).item, (MergeItemData{adventure, 1}));
    EXPECT_FALSE(use(0).item);
    EXPECT_EQ(freeCells(), 53);
}

TEST_F(MergeBoardTest, NothingComesOutOfAFullBoardAndNothingIsLost) {
    lay({{coinPig, 1}});
    while (freeCells()) merge::lay(Thing::fresh({sand, 1}));
    const auto before = board();
    EXPECT_FALSE(use(0).item);
    EXPECT_TRUE(chests::open(0).empty());
    await({sand, 2});
    EXPECT_TRUE(letIn().empty());
    EXPECT_EQ(board(), before);
    EXPECT_EQ(chests::count(0), 2);

    lift(5);
    await({sand, 3});
    ASSERT_EQ(letIn().size(), 1u); // the first one; the other one waits on
    EXPECT_EQ(at(5).item, (MergeItemData{sand, 2}));
    EXPECT_THAT(waiting(), testing::ElementsAre(MergeItemData{sand, 3}));
}

TEST_F(MergeBoardTest, CoinsArePaidOnce) {
    Store::get().set("gold_count", 0);
    lay({{coinHeap, 6}, {chair, 7}, {blueStone, 4}, {toolhouse, 1}});
    EXPECT_EQ(use(0).coins, 1200);
    EXPECT_EQ(use(0).coins, 0);
    EXPECT_EQ(sell(1), 1000);
    for (const int cell : {1, 2, 3}) EXPECT_EQ(sell(cell), 0);
    EXPECT_EQ(CoinsService::count(), 2200);
}

TEST_F(MergeBoardTest, TheBoardIsReadWithinItsRange) {
    Store& store = Store::get();
    std::string plate;
    for (int i = 0; i < cells; i++) plate += "99*-4*1*40*15*2*17*1*";
    store.set("merge_plate", plate);
    store.set("merge_plate_birth", std::string("3*0*999*2100000000*7*9*-3*8*6*1*1*0*0*0*-1*99*5*5*5*5*5*3"));
    store.set("merge_bubbles", std::string("1*0*2100000000*x*y*z*8*8*5"));
    EXPECT_FALSE(at(0));
    EXPECT_EQ(at(1).item, (MergeItemData{sand, 7}));
    EXPECT_EQ(at(2).item, (MergeItemData{blueStone, 4})); // a stone of the other season
    EXPECT_EQ(at(3).charges, 18);
    for (int cell = 0; cell < cells; cell++)
        if (!usable(cell)) EXPECT_FALSE(at(cell));
    now += 180;
    refresh();
    EXPECT_FALSE(at(1)); // its bubble had no end
    store.set("merge_plate", std::string("1*2*3"));
    EXPECT_EQ(freeCells(), 28) << "a new board";
}

/// One of all the things that a player can do.
void doSomething(std::time_t& now) {
    const auto cell = [] { return chance::below(cells); };
    switch (chance::below(16)) {
        case 0:
            use(cell());
            break;
        case 1:
            sell(cell());
            break;
        case 2:
            storage::putIn(cell());
            break;
        case 3:
            storage::takeOut(chance::below(storage::places()));
            break;
        case 4:
            buyBubble(cell());
            break;
        case 5:
            wake(cell());
            break;
        case 6:
            if (freeCells() > 20) chests::add(1, chance::below(3)), chests::open(chests::shown());
            break;
        case 7:
            await({chance::percent(20) ? coinHeap + chance::below(kinds - coinHeap) : 1 + chance::below(14),
                   1 + chance::below(4)});
            letIn();
            break;
        case 8:
            now += chance::below(5000);
            break;
        case 9:
            if (const auto ready = track::ready(); !ready.empty()) track::build(ready[0]);
            break;
        case 10: {
            const int from = cell(); // first with every compiler
            drop(from, cell());
            break;
        }
        default:
            if (const auto pairs = twins(); !pairs.empty()) {
                const auto [one, other] = pairs[size_t(chance::below(int(pairs.size())))];
                drop(one, other);
            }
    }
}

// Killed and started again after each move, the player finds everything as it was.
TEST_F(MergeBoardTest, AHundredThousandMovesAreStoredAsTheyAre) {
    Store& store = Store::get();
    CoinsService::CompileCount(1'000'000'000);
    MergeConfig::addRubies(100'000);
    for (const MergeItemType type : {toolhouse, printer, safetybox}) await({type, 1});
    int highest = 0;
    for (int move = 0; move < 100'000; move++) {
        doSomething(now);
        const auto before = board();
        const std::string plate = store.text("merge_plate");
        store.set("merge_plate", plate + "*0"); // so that the board has to be read again
        ASSERT_TRUE(board() == before) << "after move " << move;
        store.set("merge_plate", plate);
        for (const Thing& thing : before) highest = std::max(highest, thing.item.level);
    }
    EXPECT_GE(highest, 10) << "no chest holds this";
    EXPECT_GT(album::waiting(), 30);
}

} // namespace
