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

bool LayerClimbPay::init(std::function<void()> pays) {
    if (!Popup::init(res::climb_pay, {.sound = sounds::window})) return false;
    title(txt::shell_climb);
    setTextFloor(text(res::message), txt::climb_pay, 2);
    label(res::action_button, txt::play);
    setAmount(find(button(res::action_button), res::price), climb::startPrice());
    onPress(res::action_button, [this, pays = std::move(pays)] {
        close();
        pays();
    });
    return true;
}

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
    onPress(goes, [this, leaves = std::move(leaves)] {
        close();
        leaves();
    });
    onPress(stays, [this] { close(); });
    return true;
}
