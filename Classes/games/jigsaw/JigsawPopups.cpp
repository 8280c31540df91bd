#include "games/jigsaw/JigsawPopups.h"

#include "made/names/jigsaw.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/flower_sale.h"
#include "player/ItemTable.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;
namespace words = txt::flower_sale;

bool LayerUsaReward::init(const puzzle::Throw& thrown, std::function<void()> seen) {
    const bool piece = thrown.piece >= 0;
    const std::vector<Item> won = piece ? std::vector<Item>{} : std::vector{thrown.goods};
    const std::string layout = PartName(res::jigsaw_reward_popup);
    if (!RewardPopup::init(layout, won, {.then = std::move(seen)})) return false;
    title(words::found);
    label(res::action_button, words::collect);
    find(panel, res::piece)->setVisible(piece);
    tiles = addRewards(find(panel, res::holder), won, 1);
    return true;
}

bool LayerFairConvert::init(const puzzle::Throw& thrown, std::function<void()> seen) {
    const std::string layout = PartName(res::jigsaw_all_done_popup);
    if (!RewardPopup::init(layout, {thrown.goods}, {.then = std::move(seen)})) return false;
    title(words::jigsaw);
    setTextFloor(text(res::message), words::pictures_complete, 3);
    label(res::action_button, words::collect);
    tiles = {find(panel, res::amount)};
    setReward(tiles.front(), thrown.goods);
    return true;
}

bool EnterJigsawShop::init() {
    if (!Popup::init(res::jigsaw_shop_popup)) return false;
    title(words::jigsaw);
    for (int number = 1; const Product& pack : jigsaw.sales.front().products) {
        const auto window = find(panel, series(res::bundle, number++));
        setTextFloor(find<Text>(window, res::amount, res::badge, "Text"), inTimes(pack.goods.front().count));
        for (size_t extra = 1; extra < pack.goods.size(); extra++)
            setReward(find(window, series(res::part, int(extra))), pack.goods[extra]);
        const auto buys = find<Button>(window, res::buy_button);
        setPrice(buys, pack.number);
        onPress(buys, sounds::confirm, [pack] { order(pack); });
    }
    return true;
}
