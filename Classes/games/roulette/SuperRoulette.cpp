#include "games/roulette/SuperRoulette.h"

#include <cstdlib>

#include "Young/Clock.h"
#include "Young/Random.h"
#include "Young/StarList.h"
#include "engine/core/Events.h"
#include "games/roulette/LayerSeaRoulette.h"
#include "made/names/roulette.h"
#include "made/texts/features/super_roulette.h"
#include "player/Rewards.h"

namespace {

constexpr int product = 47;

StarList state("super_roulette_config");
const StarNumber tickets(state, {.first = roulette::price});
const StarNumber lastWon(state, {.most = roulette::sectors - 1});
const StarNumber progress(state, {.most = roulette::spinsToTenfold});
const StarNumber lastTenfold(state, {.most = roulette::sectors - 1});
const StarNumber shownAt(state, {});
const StarNumber lessons(state, {.most = 1});

constexpr Item prizes[roulette::sectors] = {
    {item::coins, 50'000}, {item::fiveCards, 1}, {item::coins, 4000}, {item::lightning, 2},
    {item::coins, 10'000}, {item::joker, 1},     {item::undo, 3},     {item::wand, 2},
};

int held() {
    return tickets.get();
}

void MetaTicket(int by) {
    tickets.change(by);
    engine::events::post(roulette::changed);
}

void begin() {
    state.reset();
    engine::events::post(roulette::changed);
}

void setSpins(int spins) {
    progress.set(spins);
    engine::events::post(roulette::changed);
}

int draw(const StarNumber& noted) {
    const int won = chance::below(roulette::sectors);
    noted.set(won);
    return won;
}

/// Now and then, when there are tickets for a spin.
bool offer(engine::Node& home) {
    constexpr int pause = 300; // seconds
    const int now = DeferAllSecs();
    if (!superRoulette.running() || held() < roulette::price || std::abs(now - shownAt.get()) <= pause) return false;
    shownAt.set(now);
    LayerSeaRoulette::open(home);
    return true;
}

} // namespace

// The row of a won level counts in tens, the icon in spins.
const Feature superRoulette{
    .name = {txt::super_roulette::super_roulette},
    .run = {.type = EActivitiesType::roulette, .lasts = EventRun::day, .begins = begin},
    .tickets = {held, MetaTicket, [](int all) { return Plays::at(10, all); }},
    .icons = {{.turn = 16,
               .layout = res::roulette_icon,
               .press = LayerSeaRoulette::open,
               .badge = [] { return held() / roulette::price; }}},
    .screens = {{ELayers::superRoulette, LayerSeaRoulette::open}},
    .offers = {{.turn = 6, .when = HomeOffer::afterLevel, .show = offer}},
    .quitRow = res::roulette_quit_row,
    .sales = {{.products = {{product}},
               .paid =
                   [](const Product&) {
                       credit(roulette::tenfold(draw(lastTenfold)));
                       setSpins(0);
                   },
               .bought = [](engine::Node& scene,
                            const Product&) { LayerBeeRoulette10x::show(scene, lastTenfold.get()); }}},
    .ticketRow = res::roulette_win_row,
};

namespace roulette {

Item prize(int sector) {
    return prizes[sector];
}
Item tenfold(int sector) {
    return {prizes[sector].item, 10 * prizes[sector].count};
}

std::optional<int> spin() {
    if (held() < price) return {};
    const int won = draw(lastWon);
    credit(prize(won));
    progress.change(1);
    MetaTicket(-price);
    return won;
}

int spins() {
    return progress.get();
}
void refuseTenfold() {
    setSpins(0);
}
void buyTenfold() {
    order({product});
}

int lesson() {
    return lessons.get();
}
void setLesson(int step) {
    lessons.set(step);
}

} // namespace roulette
