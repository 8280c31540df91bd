#include "farm/screens/NotEnough.h"

#include "cards/road/PreLevelPopup.h"
#include "farm/screens/FarmRoom.h"
#include "made/names/farm.h"
#include "made/names/shell.h"
#include "made/texts/features/farm.h"
#include "shell/Texts.h"

bool NotEnough::init(int layoutName, Words itsTitle, Words message) {
    if (!Popup::init(layoutName)) return false;
    setTextFloor(text(res::title_board, "Text"), itsTitle);
    setTextFloor(text(res::message), message);
    setTextFloor(text(res::action_button, "Text"), txt::farm::play);
    onPress(res::action_button, sounds::confirm, [this] { close([this] { LayerPreLevel::open(*parent(), false); }); });
    return true;
}

bool registerPracticeBecomeCash::init() {
    return NotEnough::init(res::no_farm_cash, txt::farm::no_cash, txt::farm::win_cash);
}

bool GenericLayerNotFifthStars::init() {
    return NotEnough::init(res::no_farm_stars, txt::farm::no_stars, txt::farm::win_stars);
}
