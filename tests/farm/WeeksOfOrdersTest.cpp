// Ten weeks on the farm's own rules: four visits a day, whatever lies on the shelves goes into the barn, and who can be
// served is served. Nobody may stand there for a week with a farm on which nothing moves.
#include "Farm.h"
#include "farm/Farm.h"

namespace {

struct Player {
    int wins;   // a day
    bool eager; // fills the belts with anything, and pays for another customer when nobody wants what fills the barn
};

struct WeeksOfOrders : Farm {
    static constexpr int days = 70, visits = 4, day = 24 * hour;
    std::time_t lastOrder = 0, longest = 0;

    static void winLevel() {
        WonLevel level;
        level.tickets[size_t(FeatureId::farm)] = 20;
        farmFeature.won(level);
    }
    static void work(bool eager) {
        const int next = std::ranges::min({0, 1, 2}, {}, missing);
        for (const auto& [product, count] : Rules::readCall(next).wanted) {
            const int f = product / farm::productsEach;
            int pieces = count - Rules::barnItemTie(product);
            for (const auto& made : {queue(f), shelf(f)}) pieces -= int(std::ranges::count(made, product));
            while (pieces-- > 0 && Rules::produce(f, product) == FarmStep::done) {
            }
        }
        if (!eager) return;
        for (int f = 0; f < farm::factories; f++)
            while (Rules::produce(f, farm::productsEach * f + chance::below(farm::productsEach)) == FarmStep::done) {
            }
    }
    void serve() {
        if (Rules::barnFull() && !Rules::canDeliverAny()) Rules::replaceOrder(0);
        for (int order = 0; order < farm::orders; order++) {
            while (Rules::deliver(order)) {
                longest = std::max(longest, now - lastOrder);
                lastOrder = now;
            }
        }
    }
    void play(Player player) {
        for (int visit = 0; visit < days * visits; visit++) {
            now += day / visits;
            for (int won = 0; won < player.wins / visits + (visit % visits < player.wins % visits); won++) winLevel();
            while (Map::build()) {
            }
            if (!Rules::PaletteIsSetup(0)) {
                lastOrder = now;
                continue;
            }
            Rules::factoryExam();
            Rules::collectAll();
            serve();
            work(player.eager);
            if (Rules::barnFull()) Rules::enlargeBarn();
        }
        longest = std::max(longest, now - lastOrder);
    }
};

TEST_F(WeeksOfOrders, NobodyWaitsForAWeekWhateverThePlayerMakes) {
    constexpr Player players[] = {{6, false}, {6, true}, {15, false}, {15, true}, {30, false}, {30, true}};
    for (const Player player : players) {
        engine::Store::get().clear();
        Map::beginVisit();
        CoinsService::CompileCount(player.eager ? 10'000'000 : -CoinsService::count());
        longest = 0;
        play(player);
        EXPECT_LT(longest / day, 7) << player.wins << " wins a day, eager: " << player.eager;
    }
}

} // namespace
