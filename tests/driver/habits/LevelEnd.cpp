#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"

namespace {

void leave(Evening& player) {
    const bool goes = player.sometimes(70);
    if (screen::seen("LayerConfirmQuitLevel"))
        player.hammer(goes ? "LayerConfirmQuitLevel/close_button" : "LayerConfirmQuitLevel/keep_button");
    else
        player.hammer(goes ? "FeelQuitLevel/quit_button" : "FeelQuitLevel/stay_button");
}

void lost(Evening& player) {
    player.books.settle(); // the life is gone
    player.hammer(player.sometimes(70) ? "LayerLose/retry_button" : "LayerLose/leave_button");
}

void won(Evening& player) {
    if (!screen::seen("LayerLevelWin/continue_button")) return player.hands.wait(player.look);
    player.hammer("LayerLevelWin/continue_button");
}

const Habit question{"FeelQuitLevel", leave}, lastQuestion{"LayerConfirmQuitLevel", leave};
const Habit lose{"LayerLose", lost};
const Habit win{"LayerLevelWin", won};

} // namespace
