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
    const std::string button = engine::format("LayerPandaBingoSteps/part%d/buy_button", step + 1);
    if (player.mood != player.plays || player.sometimes(40)) return player.hammer("LayerPandaBingoSteps/close_button");
    if (!screen::enabled(button)) return player.hands.wait(player.look); // the last one is still being told
    if (bingo::productOf(step)) return player.buy(button, bingo::inStep(step));
    Books::Changes brings;
    for (const Item& each : bingo::inStep(step)) player.books.gets(each, brings);
    if (!brings.empty()) player.books.expect("a step", brings);
    player.tap(button);
}

const Habit way{"LayerPandaBingo", track};
const Habit table{"LayerPandaBingoBoard", play};
const Habit stall{"LayerPandaBingoShop", shop};
const Habit presents{"LayerPandaBingoSteps", climb};
const LessonHabit firstBall{[](Evening& player) {
    if (screen::seen("LayerPandaBingoBoard")) hopeForBall(player);
}};
const EndHabit lastBall{
    {.event = FeatureId::bingo,
     .stored =
         {"panda_bingo_config "
          "\"900*12*0*0*5*0*0*1*2*3*4*5*6*7*8*9*10*11*12*13*14*15*16*17*18*19*20*21*22*23*24*25*26*27*28*29*30*31*"
          "32*33*34*35*36*37*38*39*41*42*43*44*45*46*47*48*49*50*51*52*53*54*55*56*57*58*59*60*61*62*63*64*65*66*67*"
          "68*69*70*71*72*73*74*75*0*31*39*14*51*62*20*12*9*3*52*38*8*0*34*35*24*18*50*69*53*7*17*73*2*42*34*35*25*"
          "22*40*38*48*12*44*50*65*32*0*16*31*18*6*53*56*36*54*20*1*19*37*1*0*0*1*0*0*1*0*0*0*1*1*0*1*1*0*0*0*0*0*0*"
          "0*0*0*0*1*1*1*1*0*0*0*0*1*1*0*0*0*0*0*0*1*0*0*0*1*0*1*0*0\""},
     .comes = {"tap LayerPandaBingo/play_button", "wait 1.5", "tap LayerPandaBingoBoard/action_button"}}};

} // namespace
