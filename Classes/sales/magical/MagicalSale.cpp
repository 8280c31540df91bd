#include "sales/magical/MagicalSale.h"

#include "Young/StarList.h"
#include "engine/core/Events.h"

namespace {

constexpr int bonuses[magical::stars + 1] = {0, 60, 120, 150, 210};
constexpr int treasure = 170'000; // with all of them
constexpr int winsForOne = 3;     // before the sale shows itself again

StarList configs("magical_sale_config");
const StarNumber shining(configs, {.most = magical::stars});
const StarNumber progress(configs, {.most = 3}); // counts like won levels; only other versions have some
const StarNumber won(configs, {});
const StarNumber shown(configs, {}); // by itself, so often

} // namespace

namespace magical {

void reset() {
    configs.reset();
    engine::events::post(changed);
}

int rewardWrite_ahead() {
    return shining.get();
}
int tempParserCount() {
    return won.get();
}
void levelWon(const WonLevel&) {
    if (magicalSale.running()) won.change(1);
}

bool lightUp() {
    if (tempParserCount() < 1 || rewardWrite_ahead() == stars) return false;
    shining.change(1);
    progress.set(0);
    won.set(0);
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

std::vector<Item> goods() {
    auto all = extras();
    all.insert(all.begin(), {item::coins, treasure});
    return all;
}

void buy() {
    if (rewardWrite_ahead() == stars) order({product, goods(), magicalSale.run.number()});
}

void paid(const Product& chest) {
    if (!chest.note || chest.note == magicalSale.run.number()) reset(); // else another sale has begun since
}

bool HoorayShow() {
    return magicalSale.running() && progress.get() + tempParserCount() >= winsForOne &&
           shown.get() == rewardWrite_ahead();
}
void OdrShowed() {
    shown.change(1);
}

} // namespace magical
