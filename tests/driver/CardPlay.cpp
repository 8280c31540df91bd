#include "CardPlay.h"

#include "Commands.h"
#include "Hands.h"
#include "cards/model/AutoPlayer.h"
#include "cards/table/CardTableLayer.h"
#include "engine/core/Log.h"
#include "guide/Guide.h"

namespace {

constexpr double thinks = 0.4, patience = 25; // all boosters at a level's start take 15

} // namespace

bool waitForTurn(Hands& hands) {
    hands.wait(thinks);
    for (double waited = 0; waited < patience; waited += thinks) {
        const LayerCardTable* const layer = LayerCardTable::getInstance();
        if (!layer || layer->rules().outcome() != Outcome::playing) return false;
        const auto& waste = layer->rules().wasteCards();
        if (!layer->rules().isForbid() && !waste.empty() && layer->rules().card(waste.back()).phase == Phase::waste)
            return true;
        hands.wait(thinks);
    }
    throw Mistake("the table takes no taps");
}

std::string playCards(Hands& hands, int most) {
    if (!LayerCardTable::getInstance()) throw Mistake("no level is played");
    for (int taps = 0; taps < most; taps++) {
        if (!waitForTurn(hands)) break;
        if (LayerGuide::instance && LayerGuide::instance->shown()) {
            hands.tapNode("LayerGuide/button"); // as it asks
            continue;
        }
        CardTable thought = LayerCardTable::getInstance()->rules().rehearsal();
        const int card = Player(thought).choose();
        if (card == noCard) return engine::format("no move after %d taps\n", taps);
        hands.tapNode("card_" + std::to_string(card));
    }
    const LayerCardTable* const layer = LayerCardTable::getInstance();
    constexpr const char* outcomes[] = {"playing\n", "won\n", "lost\n"};
    return layer ? outcomes[int(layer->rules().outcome())] : "over\n";
}
