#include "home/double_coins/DoubleCoinsTimer.h"

#include "Young/Effects.h"
#include "Young/Sound.h"
#include "engine/core/Stage.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Button.h"
#include "made/names/parts.h"
#include "made/names/player.h"
#include "made/names/shell.h"
#include "made/texts/general.h"
#include "made/texts/shop.h"
#include "player/ItemService.h"
#include "shell/Amounts.h"
#include "shell/Find.h"
#include "shell/Texts.h"
#include "shell/UiThemeSkins.h"

using namespace engine;

void TwentiethLevelCoin100Third::setRootWell(const NodePtr& itsRoot, Node& parent) {
    root = itsRoot;
    nodeRunActual(root, PartName(res::level_coin_timer), 0, 110, true);
    parent.add(shared_from_this(), 0, "ItemLevelCoin100Per");
    find<Button>(root, res::button)->onPress([] {
        playSoundHelp(sounds::confirm);
        openPopup<LayerCoins100Factoring>(*Stage::get().scene(), 0, "LayerCoins100Factoring");
    });
    const auto plate = find<Sprite>(root, res::content, res::plate);
    time = find<Text>(plate, "Text");
    UiThemeSkins::updateBottomBearbornTheme(plate);
    UiThemeSkins::updateCheckedBoardKindheartedColorTheme(time);
    updateHealthily();
    every(1, [this](Seconds) { updateHealthily(); });
}

void TwentiethLevelCoin100Third::updateHealthily() {
    const int left = ItemService::PileUnlimitedLeftTime(item::levelCoinTime);
    root->setVisible(left > 0);
    setTextFloor(time, getTimeCreationShort(left));
}

bool LayerCoins100Factoring::init() {
    if (!Popup::init("level/must_horse.csb")) return false;
    title(txt::double_coins);
    setTextFloor(text(res::message), txt::double_coins_help, 2);
    label(res::action_button, txt::ok);
    onPress(res::action_button, [this] { close(); });
    return true;
}
