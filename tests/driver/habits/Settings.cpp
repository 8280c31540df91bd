#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"

namespace {

void look(Evening& player) {
    if (player.sometimes(20)) return player.hammer("LayerSetting/language_button");
    if (player.sometimes(40) && screen::seen("LayerSetting/inbox_button"))
        return player.hammer("LayerSetting/inbox_button");
    const bool inLevel = screen::seen("LayerSetting/exit_button");
    player.hammer(inLevel && player.sometimes(50) ? "LayerSetting/exit_button" : "LayerSetting/done_button");
}

void choose(Evening& player) {
    if (player.sometimes(50)) player.hands.tap({float(300 + player.below(700)), float(250 + player.below(300))}); // any
    player.hammer("LayerLanguages/confirm_button");
}

const Habit settings{"LayerSetting", look};
const Habit languages{"LayerLanguages", choose};

} // namespace
