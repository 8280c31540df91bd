#include "home/video_offer/VideoOfferThanks.h"

#include "made/names/shell.h"
#include "made/texts/features/treasure_express.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shop/Goods.h"

using namespace engine;
namespace words = txt::treasure_express;

bool LayerLightteacherAndComplete::init(Node& home, int coins) {
    if (!Popup::init("level/must_tape.csb")) return false;
    setTextFloor(text(res::title_board, "Text"), words::thanks);
    setTextFloor(text(res::message), words::coins_are_yours);
    setTextFloor(text(res::action_button, "Text"), words::ok);
    setTextFloor(text(res::amount), TextTable::getWindowsString(coins));
    const auto leave = [this, coinsFly = coinsWait(home, coins)] { close(coinsFly); };
    for (const int button : {res::close_button, res::action_button}) onPress(button, leave);
    return true;
}
