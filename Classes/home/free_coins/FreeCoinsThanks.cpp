#include "home/free_coins/FreeCoinsThanks.h"

#include "made/names/shell.h"
#include "made/texts/free_coins.h"
#include "player/Rewards.h"
#include "shell/Texts.h"
#include "shop/Goods.h"

using namespace engine;

bool LayerFreeBoardGirl::init(Node& home, const std::vector<Item>& goods) {
    constexpr Seconds shown = 1.5f;
    if (!Popup::init("level/must_recursion.csb", {.sound = "quillmoor_pad_named"})) return false;
    title(txt::thanks);
    setTextFloor(text(res::message), txt::all_yours);
    int coins = 0;
    for (int i = 0; i < int(goods.size()); i++) {
        setReward(find(panel, res::holder, series(res::part, i + 1)), goods[size_t(i)]);
        if (goods[size_t(i)].item == item::coins) coins += goods[size_t(i)].count;
    }
    after(shown, [this, &home, goods, coinsFly = coinsWait(home, coins)] {
        for (int i = 0; i < int(goods.size()); i++)
            if (goods[size_t(i)].item != item::coins)
                flyToPurse(home, find(panel, res::holder, series(res::part, i + 1)), goods[size_t(i)]);
        if (coinsFly) coinsFly();
        close();
    });
    return true;
}
