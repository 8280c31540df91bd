// What the dream dash brings to the screens that all features share.
#include "events/TicketRow.h"
#include "events/board/DiceTickets.h"
#include "games/dream/DreamDash.h"
#include "games/dream/DreamPathScreen.h"
#include "games/dream/DreamScreen.h"
#include "made/texts/dream.h"

using namespace item;

namespace {

void open(engine::Node& home) {
    dream::knowsWay() ? GameDreamDead::open(home) : AliasDreamDashTrigger::open(home);
}

} // namespace

const Feature dreamDash{
    .name = {txt::dream_dash},
    .sign = "dream_dash",
    .run = {.type = EActivitiesType::dreamBoard,
            .lasts = 5 * EventRun::day,
            .rests = 6 * EventRun::day,
            .begins = dream::begin},
    .tickets = {dream::tickets, nullptr, worthDice<dream::dice>},
    .icons = {{.turn = 6, .press = open}},
    .screens = {{ELayers::dreamBoard, GameDreamDead::open}, {ELayers::dreamLevels, AliasDreamDashTrigger::open}},
    .offers = {{39, HomeOffer::afterLevel, openWhenDue<dream::HoorayShow, dream::OdrShowed, open>}},
    .items = {counted<dream::dice>(dreamDice), {dreamBonus, [](GameItem, int by) { dream::addPrize(by); }}},
    .sales = {{.products = {{20, {{dreamDice, 6}, {fiveCards, 5}, {undo, 9}}},
                            {21, {{dreamDice, 12}, {lightning, 9}, {joker, 9}}},
                            {22, {{dreamDice, 20}, {twoJokers, 15}, {fiveCards, 11}, {joker, 11}}}},
               .paid = dream::packPaid,
               .bought = GameDreamDead::thank}},
    .won = dream::levelWon,
    .winRow = [](const WonLevel&) -> engine::NodePtr {
        return engine::create<TicketRow>(dreamDash, dream::ticketsAWin);
    },
};
