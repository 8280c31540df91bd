#include "home/double_coins/DoubleCoinsPopup.h"

#include "made/names/shell.h"
#include "made/texts/general.h"
#include "made/texts/shop.h"
#include "shell/Texts.h"

bool LayerCoins100Factoring::init() {
    if (!Popup::init("level/must_horse.csb")) return false;
    title(txt::double_coins);
    setTextFloor(text(res::message), txt::double_coins_help, 2);
    label(res::action_button, txt::ok);
    onPress(res::action_button, [this] { close(); });
    return true;
}
