#include "../CardPlay.h"
#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "cards/table/CardTableLayer.h"

namespace {

const Card& top() {
    const CardTable& rules = LayerCardTable::getInstance()->rules();
    return rules.card(rules.wasteCards().back());
}

/// Takes an item, or coins where there is none, or goes to the coins store. False when it isn't offered.
bool use(Evening& player, GameItem what, const std::string& place) {
    const std::string button = what == item::undo ? "/undo_button" : "/button";
    const CardTable& rules = LayerCardTable::getInstance()->rules();
    const bool inVain = what == item::joker ? top().t == kind::joker || rules.moreToCome() : !rules.undoable();
    if (inVain || !screen::enabled(place + button)) return false;
    Books::Change cost{what, -1};
    if (!screen::seen(place + "/item_count")) {
        constexpr double reads = 1.5; // a price
        player.hands.wait(reads);
        // A card was on its way.
        if (!waitForTurn(player.hands) || !screen::enabled(place + button)) return true;
        cost = {item::coins, -screen::number(screen::words(screen::find(place + "/price")))};
    }
    const bool affordable = -cost.by <= player.books.owned()[size_t(cost.what)];
    if (affordable) player.books.expect("an item, or its price", {cost});
    player.tap(place + button);
    // It waits for what is under way: that may make it needless, and then it costs nothing.
    while (player.books.waits() && LayerCardTable::getInstance() && rules.moreToCome()) player.hands.wait(0.1);
    player.hands.wait(0.1);
    if (what != item::undo || cost.what == item::coins) player.books.forget(); // the table may have been busy meanwhile
    player.books.settle();
    return true;
}

void stuck(Evening& player) {
    player.hands.wait(player.look);
    // Cards may still have come, or the last ones gone.
    if (!waitForTurn(player.hands) || !screen::seen("end_button/end_button") || screen::seen("LayerGuide")) return;
    if (player.sometimes(20) && use(player, item::joker, "joker")) return;
    if (player.sometimes(40) && use(player, item::fiveCards, "five_cards")) return;
    player.tap("end_button/end_button");
    player.hands.wait(player.look);
}

void play(Evening& player) {
    const std::string went = playCards(player.hands, 1 + player.below(5));
    if (went == "playing\n" || went.starts_with("no move")) player.books.settle(); // what was taken along is used up
    if (went.starts_with("no move")) return stuck(player);
    if (went != "playing\n" || !waitForTurn(player.hands) || screen::seen("LayerGuide"))
        return player.hands.wait(player.look);
    const int idea = player.below(100);
    if (idea < 5)
        use(player, item::undo, "undo");
    else if (idea < 7)
        use(player, item::joker, "joker");
    else if (idea < 8)
        player.tap("settings_button");
}

void offeredCards(Evening& player) {
    if (player.sometimes(50)) return player.hammer("LayerDatagramWaitingroomCard/close_button");
    player.tap("LayerDatagramWaitingroomCard/video_button");
    player.watchVideo();
    player.hands.wait(2);
}

const Habit table{"LayerCardTable", play};
const Habit offer{"LayerDatagramWaitingroomCard", offeredCards};

} // namespace
