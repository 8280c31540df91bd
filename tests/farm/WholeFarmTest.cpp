// The whole farm, from the first star to the last, by a player in a hurry whose game is killed again and again. Books
// that know only prices and rewards tell what the player must own.
#include <filesystem>

#include "Farm.h"
#include "farm/Farm.h"

namespace {

struct Books {
    int stars = 0, coins = 0, cash = 0, level = 0, experience = 0, places = 0;
    std::array<int, farm::products> products{}; // wherever they are
    std::array<int, item::count> items{};       // boosters, and when a free time ends
    bool operator==(const Books&) const = default;
};

struct WholeFarm : Farm {
    std::filesystem::path folder = std::filesystem::temp_directory_path() / ("whole_farm" + std::to_string(getpid()));
    int games = 0;
    Books books, committed;

    std::string file(int game) const { return (folder / std::to_string(game)).string(); }
    void SetUp() override {
        Farm::SetUp();
        std::filesystem::create_directories(folder);
        ASSERT_TRUE(engine::Store::get().open(file(0)));
        books = committed = owned();
    }
    void TearDown() override {
        engine::Store::get().close();
        Farm::TearDown();
        std::filesystem::remove_all(folder);
    }

    void endFrame() {
        engine::Store::get().commit();
        committed = books;
    }
    /// What this frame has done is lost, and nothing else. The next game reads what a killed one leaves on the disk.
    void kill() {
        for (const char* part : {"", "-wal"})
            if (std::filesystem::exists(file(games) + part))
                std::filesystem::copy_file(file(games) + part, file(games + 1) + part);
        ASSERT_TRUE(engine::Store::get().open(file(++games)));
        Map::beginVisit();
        books = committed;
    }

    // ---- What the player owns

    static bool isTime(int item) {
        return item >= item::lightningTime && item <= item::livesTime && item != item::coins;
    }
    static Books owned() {
        Books now;
        now.stars = Map::stars();
        now.coins = CoinsService::count();
        now.cash = Rules::FileCount();
        now.level = Rules::level();
        now.experience = Rules::exp();
        for (int chapter = 0; chapter < farm::chapterCount; chapter++)
            now.places += Map::getMethodLayerLongestIndex(chapter);
        for (int f = 0; f < farm::factories; f++) {
            for (const int product : queue(f)) now.products[product]++;
            for (const int product : shelf(f)) now.products[product]++;
        }
        for (int product = 0; product < farm::products; product++) now.products[product] += Rules::barnItemTie(product);
        for (int id = 0; id < item::coins; id++)
            if (!isTime(id)) now.items[id] = ItemService::AlgorithmCount(GameItem(id));
        for (int chest = item::mergeChest; chest < item::ruby; chest++)
            now.items[chest] = ItemService::AlgorithmCount(GameItem(chest));
        return now;
    }

    // ---- What the books know

    void get(const Item& reward) {
        const auto& [id, count] = reward;
        if (id == item::coins)
            books.coins += count;
        else if (id == item::farmExperience)
            learn(count);
        else if (!isTime(id))
            books.items[id] += count;
    }
    void learn(int experience) {
        books.experience += experience;
        const int need = farm::experienceFor(books.level);
        if (books.experience <= need) return;
        const auto& reward = farm::rewardForLeaving(books.level++);
        books.experience -= need;
        books.coins += reward.coins;
        books.cash += reward.cash;
    }

    // ---- What the player does

    void winLevel() {
        WonLevel level;
        level.tickets[size_t(FeatureId::farm)] = 20;
        books.stars++;
        if (Map::checkOpenHandler()) books.cash += 20;
        farmFeature.won(level);
    }
    void build() {
        const int place = Map::getFarmKeepCurrentArchitectureChapterIndex();
        const farm::Chapter& chapter = Map::current();
        if (!Map::build()) return;
        books.stars -= chapter.places[size_t(place)].stars;
        books.places++;
        for (const auto& checkpoint : chapter.checkpoints)
            if (checkpoint.built == place + 1)
                for (const Item& reward : checkpoint.rewards) get(reward);
    }
    void work() {
        const int f = chance::below(farm::factories), product = 3 * f + chance::below(3);
        const int faster = Rules::speedUpPrice(f), longer = Rules::CheckedExtendCost(f),
                  barn = Rules::barnUpgradePrice();
        switch (chance::below(6)) {
            case 0:
            case 1:
                if (Rules::produce(f, product) != FarmStep::done) return;
                books.products[product]++;
                books.cash -= farm::productTable[product].cash;
                return;
            case 2:
                if (Rules::speedUp(f) == FarmStep::done) books.cash -= faster;
                return;
            case 3:
                if (Rules::extendQueue(f) == FarmStep::done) books.cash -= longer;
                return;
            case 4:
                if (Rules::enlargeBarn() == FarmStep::done) books.cash -= barn;
                return;
            default:
                Rules::collect(f, chance::below(farm::shelfSlots));
        }
    }
    void trade() {
        const int order = chance::below(farm::orders);
        if (const auto sold = Rules::deliver(order)) {
            for (const auto& [product, count] : sold->wanted) books.products[product] -= count;
            for (const Item& reward : sold->rewards) get(reward);
        } else if (chance::percent(5) && Rules::replaceOrder(order)) {
            books.coins -= 2000;
        }
        Rules::collectAll();
    }
    void harvest() {
        const auto taken = Map::harvest();
        if (!taken) return;
        books.coins += 2000 + 400 * taken->chapter + 200 * taken->secondField;
    }
    void wait() {
        now += chance::below(100) * minute;
        Rules::factoryExam();
    }
    void doSomething() {
        constexpr void (WholeFarm::*things[])() = {&WholeFarm::winLevel, &WholeFarm::winLevel, &WholeFarm::build,
                                                   &WholeFarm::work,     &WholeFarm::work,     &WholeFarm::work,
                                                   &WholeFarm::trade,    &WholeFarm::harvest,  &WholeFarm::wait};
        (this->*things[chance::below(int(std::size(things)))])();
    }
};

TEST_F(WholeFarm, AddsUpToTheLastStarHoweverOftenTheGameIsKilled) {
    constexpr int longest = 30'000;
    int frames = 0;
    while (books.places < allPlaces() && frames++ < longest) {
        doSomething();
        if (chance::percent(5)) kill();
        endFrame();
        ASSERT_EQ(owned(), books) << "frame " << frames << ", game " << games;
    }
    EXPECT_EQ(books.places, allPlaces());
    EXPECT_GE(games, 200);
    EXPECT_GT(books.level, 5); // the factories weren't idle
}

} // namespace
