#include "merge/screens/SellPopup.h"

#include "made/names/merge.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/merge_board.h"
#include "merge/screens/SelectedItemBar.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

bool SellPopup::init(MergeItemData item, int price, std::function<void()> sell) {
    if (!Popup::init(res::merge_sell)) return false;
    title(txt::merge_sell);
    label(res::action_button, txt::merge_sell);
    image(res::picture)->setPicture(merge::picture(item));
    setTextFloor(text(res::message), SelectedItemBar::nameOf(item));
    setAmount(find(panel, res::action_button, res::price), price);
    onPress(res::action_button, sounds::confirm, [this, sell = std::move(sell)] {
        sell();
        close();
    });
    return true;
}
