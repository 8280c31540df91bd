#include "games/bingo/Bingo.h"

#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "engine/core/Log.h"

namespace {

/// The next ball may win the round, and the last one all of them.
void hopeForBall(Evening& player) {
    Books::Changes best;
    for (const Item& each : bingo::prizes(bingo::round())) player.books.gets(each, best);
    if (bingo::round() == bingo::rounds)
        for (const Item& each : bingo::grandPrize()) player.books.gets(each, best);
    player.books.hope("a ball", best);
}

void track(Evening& player) {
    if (player.sometimes(50)) return player.hammer("LayerPandaBingo/close_button");
    if (player.sometimes(10)) return player.hammer("LayerPandaBingo/sale_button");
    player.hammer("LayerPandaBingo/play_button");
}

void play(Evening& player) {
    if (player.sometimes(10)) return player.hammer("LayerPandaBingoBoard/close_button");
    const int before = pandaBingo.tickets.count();
    hopeForBall(player);
    player.hammer("LayerPandaBingoBoard/action_button");
    if (pandaBingo.tickets.count() < before - bingo::price) throw Mistake("a hurried thumb draws twice");
    player.books.forget(); // it was one ball of many
}

void shop(Evening& player) {
    if (player.sometimes(60)) return player.hammer("LayerPandaBingoShop/close_button");
    const int pack = player.below(3);
    if (!pack && !bingo::hasDayPack()) return;
    player.buy(engine::format("LayerPandaBingoShop/bundle%d/buy_button", pack + 1),
               pandaBingo.sales.front().products[size_t(pack)].goods);
}

void climb(Evening& player) {
    const int step = bingo::step();
    if (bingo::productOf(step) || player.sometimes(40)) return player.hammer("LayerPandaBingoSteps/close_button");
    Books::Changes brings;
    for (const Item& each : bingo::inStep(step)) player.books.gets(each, brings);
    if (!brings.empty()) player.books.expect("a step", brings);
    player.tap(engine::format("LayerPandaBingoSteps/part%d/buy_button", step + 1));
    player.hands.wait(1);
}

const Habit way{"LayerPandaBingo", track};
const Habit table{"LayerPandaBingoBoard", play};
const Habit stall{"LayerPandaBingoShop", shop};
const Habit presents{"LayerPandaBingoSteps", climb};
const LessonHabit firstBall{[](Evening& player) {
    if (screen::seen("LayerPandaBingoBoard")) hopeForBall(player);
}};

} // namespace
