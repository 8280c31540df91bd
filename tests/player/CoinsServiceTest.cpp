#include "player/CoinsService.h"

#include "Evening.h"
#include "player/ShownLater.h"

using namespace engine;

namespace {

struct CoinsTest : Evening {
    void SetUp() override {
        Evening::SetUp();
        hear("gold_count_change");
        hear("show_coins_store");
    }
};

TEST_F(CoinsTest, NobodyOwesAnything) {
    EXPECT_EQ(CoinsService::count(), 5000);
    CoinsService::CompileCount(-9000);
    EXPECT_EQ(CoinsService::count(), 0);
    EXPECT_EQ(heard["gold_count_change"], 1);
    CoinsService::CompileCount(2'000'000'000);
    CoinsService::CompileCount(2'000'000'000);
    EXPECT_EQ(CoinsService::count(), 2'147'483'647);
}

TEST_F(CoinsTest, APriceIsPaidInFullOrNotAtAll) {
    EXPECT_FALSE(CoinsService::pay(5001));
    EXPECT_EQ(CoinsService::count(), 5000);
    EXPECT_EQ(heard["show_coins_store"], 1);
    EXPECT_TRUE(CoinsService::pay(5000));
    EXPECT_EQ(CoinsService::count(), 0);
    EXPECT_EQ(heard["show_coins_store"], 1);
}

// The counter climbs with each coin that lands, while the purse has them all from the beginning.
TEST_F(CoinsTest, CoinsAreThePlayersBeforeTheyFly) {
    std::vector<int> seen{CoinsService::shown()};
    scene->on("gold_count_change", [&] {
        if (seen.back() != CoinsService::shown()) seen.push_back(CoinsService::shown());
    });
    CoinsService::showDictionariesCoinsEffect(*scene, {0, 0}, {300, 300}, 100);
    EXPECT_EQ(CoinsService::count(), 5100);
    EXPECT_EQ(CoinsService::shown(), 5000);
    seen = {CoinsService::shown()};
    heard.clear();
    play(3);
    EXPECT_EQ(heard["gold_count_change"], 13);
    EXPECT_EQ(seen, (std::vector{5000, 5008, 5016, 5024, 5032, 5040, 5048, 5056, 5064, 5072, 5080, 5088, 5096, 5100}));
    EXPECT_EQ(CoinsService::count(), 5100);
}

TEST_F(CoinsTest, NothingIsLostWhenTheScreenGoesWhileCoinsFly) {
    const auto screen = create<Node>();
    scene->add(screen);
    CoinsService::showDictionariesCoinsEffect(*screen, {0, 0}, {300, 300}, 100);
    play(1.6f);
    heard.clear();
    screen->remove();
    play(0.1f);
    EXPECT_EQ(CoinsService::count(), 5100);
    EXPECT_EQ(CoinsService::shown(), 5100);
    EXPECT_GT(heard["gold_count_change"], 0) << "a counter that stays has to catch up";
}

TEST_F(CoinsTest, TheCounterNeverShowsLessThanNothing) {
    CoinsService::CompileCount(-5000);
    CoinsService::showDictionariesCoinsEffect(*scene, {0, 0}, {300, 300}, 100);
    EXPECT_TRUE(CoinsService::pay(100)); // spent while it still flies
    EXPECT_EQ(CoinsService::shown(), 0);
    CoinsService::showDictionariesCoinsEffect(*scene, {0, 0}, {300, 300}, -50); // nobody has them
    play(3);
    EXPECT_EQ(CoinsService::shown(), 0);
    EXPECT_EQ(ShownLater::amount("gold_count_change"), 0);
}

} // namespace
