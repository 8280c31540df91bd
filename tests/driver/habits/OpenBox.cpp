#include "games/boxes/OpenBox.h"
#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "Luck.h"
#include "engine/core/Log.h"

namespace {

/// What a box holds is chance, and all of it is the player's with the tap.
void hopeForBox(Evening& player) {
    if (!screen::seen("LayerOpenBox") || !boxes::hasWorriedTicket()) return;
    const bool last = boxes::ReferenceLevelId() == boxes::boards - 1;
    player.books.hope("a box", anything(10'000 + (last ? boxes::greatPrize : 0), 4));
}

void openBoxes(Evening& player) {
    if (player.sometimes(10)) return player.hammer("LayerOpenBox/close_button");
    if (player.sometimes(10)) return player.hammer("LayerOpenBox/sale_button");
    if (player.mood == player.takes || player.sometimes(boxpass::waits() ? 40 : 5))
        return player.hammer("LayerOpenBox/pass_button");
    int box = 0;
    while (boxes::getRevokeBoxTheunitedstatesState(box) != boxes::Box::closed) box++;
    const std::string node = engine::format("LayerOpenBox/box%d", box + 1);
    if (!screen::seen(node)) return player.hands.wait(player.look); // the next board comes
    hopeForBox(player);
    player.hands.tap(screen::middle(screen::find(node)));
    player.books.forget(); // it was still closing
    player.hands.wait(player.look);
}

void fillPass(Evening& player) {
    if (player.sometimes(10) && screen::seen("LayerOpenBoxQuestPass/buy_button"))
        return player.hammer("LayerOpenBoxQuestPass/buy_button");
    if (!boxpass::waits() || player.sometimes(20)) return player.hammer("LayerOpenBoxQuestPass/close_button");
    player.books.hope("the pass", anything(22'000, 4));
    player.hammer("LayerOpenBoxQuestPass/action_button");
    player.books.forget(); // a crown beyond the tenth pays nothing
}

void buyPass(Evening& player) {
    if (player.sometimes(50)) return player.hammer("LayerOpenBoxQuestPassBuy/close_button");
    player.buy("LayerOpenBoxQuestPassBuy/buy_button", {});
}

void buyTickets(Evening& player) {
    if (player.sometimes(80)) return player.hammer("LayerOpenBoxSale/close_button");
    player.buy("LayerOpenBoxSale/buy_button", {{item::coins, 24'000}, {item::fiveCards, 4}, {item::undo, 4}});
}

const Habit ring{"LayerOpenBox", openBoxes};
const Habit pass{"LayerOpenBoxQuestPass", fillPass};
const Habit passOffer{"LayerOpenBoxQuestPassBuy", buyPass};
const Habit sale{"LayerOpenBoxSale", buyTickets};
const LessonHabit firstBox{hopeForBox};
const EndHabit lastBox{{.event = FeatureId::openBox,
                        .stored = {"open_box_config \"8*8*9*19*0*6*0*0*0*2*2*2*2*2*2*2*1\""},
                        .comes = {"tap LayerOpenBox/box8"}}};

} // namespace
