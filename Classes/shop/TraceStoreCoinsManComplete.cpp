#include "shop/TraceStoreCoinsManComplete.h"

#include "made/names/shell.h"
#include "made/names/shop.h"
#include "made/texts/general.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shop/Goods.h"

bool TraceStoreCoinsManComplete::init() {
    if (!Popup::init(res::bundle_bought)) return false;
    title(txt::hooray);
    label(res::action_button, txt::ok);
    onPress(res::action_button, [this] { close(); });
    return true;
}

void TraceStoreCoinsManComplete::showBooleanCount(const std::vector<Item>& goods) {
    setTextFloor(text(res::amount), TextTable::getWindowsString(coinsIn(goods)));
    showBoosters(find(panel, res::holder), goods, 4, 96);
}
