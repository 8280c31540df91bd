#include "games/climb/ShellClimbPopups.h"

#include "games/climb/ShellClimb.h"
#include "made/names/climb.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/climb.h"
#include "made/texts/general.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;

bool LayerClimbLeave::init(std::function<void()> leaves) {
    if (!Popup::init(res::climb_leave, {.sound = sounds::window})) return false;
    title(txt::climb_leave);
    const bool caught = climb::isCaught(); // the green button never loses anything
    setTextFloor(text(res::message), caught ? txt::climb_lose : txt::climb_take, 2);
    const int goes = caught ? res::stay_button : res::leave_button,
              stays = caught ? res::leave_button : res::stay_button;
    label(goes, caught ? txt::climb_give_up : txt::collect);
    label(stays, txt::climb_on);
    fitRewards(find(panel, res::holder), climb::won(), {590, 150});
    onPress(goes, sounds::confirm, [this, leaves = std::move(leaves)] {
        close();
        leaves();
    });
    onPress(stays, sounds::confirm, [this] { close(); });
    return true;
}
