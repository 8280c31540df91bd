#include "games/eggs/EggSmash.h"

#include <gmock/gmock.h>

#include <set>

#include "../shell/RunningEvent.h"
#include "engine/core/Stage.h"
#include "engine/store/Store.h"
#include "player/ItemService.h"
#include "shell/Purchases.h"

using engine::Store;
using testing::ElementsAre;

namespace {

struct EggSmashTest : RunningEvent<eggSmash> {
    static std::vector<int> purse() {
        std::vector<int> all;
        for (int item = 0; item < item::count; item++) all.push_back(ItemService::AlgorithmCount(GameItem(item)));
        return all;
    }
    /// Smashes eggs until the round is over; gives the prizes in their order.
    static std::vector<int> playRound() {
        std::vector<int> prizes;
        for (int egg = 0; egg < eggs::count; egg++) {
            eggSmash.tickets.add(10);
            eggs::arm();
            const auto won = eggs::smash(egg);
            prizes.push_back(won.prize);
            if (won.endsRound) return prizes;
        }
        ADD_FAILURE() << "the round doesn't end";
        return prizes;
    }
};

TEST_F(EggSmashTest, ASmashCostsTenTicketsAndPaysOnce) {
    EXPECT_EQ(eggSmash.tickets.count(), 10);
    EXPECT_TRUE(eggs::smash(4).goods.empty()); // without the hammer
    eggs::arm();
    eggs::arm();
    EXPECT_EQ(eggSmash.tickets.count(), 0);

    auto expected = purse();
    const auto won = eggs::smash(4);
    ASSERT_FALSE(won.goods.empty());
    EXPECT_TRUE(eggs::smash(4).goods.empty());
    EXPECT_TRUE(eggs::smash(5).goods.empty());
    for (const Item& one : won.goods) expected[one.item] += one.count;
    EXPECT_EQ(purse(), expected);
    EXPECT_TRUE(eggs::isBroken(4));
    EXPECT_TRUE(eggs::isTaken(won.prize));
}

TEST_F(EggSmashTest, TheGrandPrizeEndsARoundAfterNearlyAllOthers) {
    std::set<size_t> lengths;
    for (int round = 1; round < 40; round++) {
        EXPECT_EQ(eggs::isRich(), round % 5 == 0) << round;
        const auto prizes = playRound();
        lengths.insert(prizes.size());
        EXPECT_EQ(prizes.back(), 0);
        EXPECT_EQ(std::set(prizes.begin(), prizes.end()).size(), prizes.size());
        EXPECT_EQ(eggs::round(), round + 1);
        EXPECT_FALSE(eggs::isBroken(0));
    }
    EXPECT_THAT(lengths, ElementsAre(9u, 10u));
}

TEST_F(EggSmashTest, TheShopGoesThroughItsShelfOnceAndThenRound) {
    std::vector<int> hammers; // of each bundle, as a mark of it
    for (int i = 0; i < 28; i++) {
        const auto [product, goods] = eggs::bundle();
        const auto before = purse();
        if (product) {
            engine::Stage::get().frame(2);           // a second tap wouldn't count
            EXPECT_TRUE(eggs::takeBundle().empty()); // the phone's shop sells it
            EXPECT_EQ(purse(), before);
            const auto& [products, paid] = std::tie(eggSmash.sales[0].products, eggSmash.sales[0].paid);
            paid(asOrdered(*std::ranges::find(products, product, &Product::number)));
        } else {
            EXPECT_EQ(eggs::takeBundle().size(), goods.size());
            EXPECT_NE(purse(), before);
        }
        int count = 0;
        for (const Item& one : goods) count += one.item == item::hammer ? one.count : 0;
        hammers.push_back(count);
    }
    // 22 once; then the last four for ever, one of them twice where the round closes.
    EXPECT_EQ(std::vector(hammers.begin() + 20, hammers.end()), (std::vector{0, 0, 40, 20, 0, 0, 40, 20}));
}

TEST_F(EggSmashTest, ANewRunKeepsOnlyWhatWasLearnedAndWhatWasPaidFor) {
    eggs::setLesson(4);
    playRound();
    eggs::takeBundle();
    ActivitiesManager::begin(eggSmash.run);
    EXPECT_EQ(eggs::lesson(), 4);
    EXPECT_EQ(eggs::round(), 1);
    EXPECT_EQ(eggSmash.tickets.count(), 10);
    EXPECT_EQ(eggs::bundle().goods.front().count, 5);

    for (int free = 0; free < 3; free++) eggs::takeBundle();
    eggSmash.sales[0].paid({62, {}, 3});
    ActivitiesManager::begin(eggSmash.run);
    EXPECT_EQ(eggs::takeBundle().size(), 3u) << "it came with the one that was sold";
    ActivitiesManager::begin(eggSmash.run);
    EXPECT_EQ(eggSmash.tickets.count(), 10 + 20) << "and so did its hammers";
}

TEST_F(EggSmashTest, ADamagedRoundStillEnds) {
    Store::get().set("egg_smash_config", std::string("10*1*0*0*5*5*5*5*5*5*5*5*5*5"));
    EXPECT_LE(playRound().size(), size_t(eggs::count));
    EXPECT_EQ(eggs::round(), 2);
}

} // namespace
