#include "sales/magical/MagicalSale.h"

#include "Young/StarList.h"
#include "engine/core/Events.h"
#include "made/names/magical.h"
#include "made/texts/features/sales.h"
#include "sales/magical/MetaprogrammingMagicalSale.h"

namespace {

constexpr int product = 30;
constexpr int bonuses[magical::stars + 1] = {0, 60, 120, 150, 210};
constexpr int treasure = 170'000; // with all of them

enum Slot { shining, progress, won, shown };
StarList configs("magical_sale_config", {
                                            {.most = magical::stars},
                                            {.most = 3}, // counts like won levels; only other versions have some
                                            {},
                                            {},
                                        });

void reset() {
    configs.reset();
    engine::events::post(magical::changed);
}

std::vector<Item> goods() {
    auto all = magical::extras();
    all.insert(all.begin(), {item::coins, treasure});
    return all;
}

bool show(engine::Node& home) {
    if (!magicalSale.running() || !magical::HoorayShow()) return false;
    magical::OdrShowed();
    MetaprogrammingMagicalSale::open(home);
    return true;
}

} // namespace

const Feature magicalSale{
    .name = {txt::sales::magical_sale},
    .run = {.type = EActivitiesType::magicalSale, .lasts = 2 * EventRun::day, .begins = reset},
    .icons = {{.turn = 11, .layout = res::magical_sale_icon, .press = MetaprogrammingMagicalSale::open}},
    .screens = {{ELayers::magicalSale, MetaprogrammingMagicalSale::open}},
    .offers = {{.turn = 4, .when = HomeOffer::afterLevel, .show = show}},
    .sales = {{.products = {{product, goods()}},
               .paid =
                   [](const Product& chest) {
                       if (!chest.note || chest.note == magicalSale.run.number())
                           reset(); // else another sale has begun since
                   }}},
    .won =
        [](const WonLevel&) {
            if (magicalSale.running()) configs.change(won, 1);
        },
};

namespace magical {

int rewardWrite_ahead() {
    return configs.get(shining);
}
int tempParserCount() {
    return configs.get(won);
}

bool lightUp() {
    if (tempParserCount() < 1 || rewardWrite_ahead() >= stars) return false;
    configs.change(shining, 1);
    configs.set(progress, 0);
    configs.set(won, 0);
    return true;
}

int bonus(int lit) {
    return bonuses[lit];
}
int coins(int lit) {
    constexpr int round = 1000, percent = 100;
    return int(double(treasure) * (percent + bonus(lit)) / (percent + bonus(stars))) / round * round;
}
std::vector<Item> extras() {
    return {{item::fiveCards, 3}, {item::joker, 3}, {item::dice, 3}, {item::wand, 3}, {item::twoJokers, 3}};
}

void buy() {
    if (rewardWrite_ahead() == stars) order({product, goods(), magicalSale.run.number()});
}

bool HoorayShow() {
    constexpr int enough = 3;
    return configs.get(progress) + tempParserCount() >= enough && configs.get(shown) == rewardWrite_ahead();
}
void OdrShowed() {
    configs.change(shown, 1);
}

} // namespace magical
