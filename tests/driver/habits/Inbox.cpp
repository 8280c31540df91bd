#include "../Evening.h"
#include "../Screen.h"

namespace {

void read(Evening& player) {
    if (screen::seen("LayerInbox/claim_button")) {
        player.books.expect("a tournament's prize",
                            {{item::coins, screen::number(screen::words(screen::find("LayerInbox/amount")))}});
        player.hammer("LayerInbox/claim_button");
        return player.books.settle();
    }
    if (!screen::seen("LayerInbox/delete_button")) return player.hammer("LayerInbox/close_button");
    player.hammer(player.sometimes(50) ? "LayerInbox/delete_button" : "LayerInbox/close_button");
}

const Habit letters{"LayerInbox", read};

} // namespace
