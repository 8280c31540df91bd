#include "games/dream/DreamPopups.h"

#include "made/names/shell.h"
#include "made/texts/town.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;

bool LayerDreamChest::init(Words head, const std::vector<Item>& won, const DreamCounters& places,
                           std::function<void()> seen) {
    counters = places;
    const PopupStyle style{.sound = "quillmoor_unk_rainy"};
    if (!RewardPopup::init(PartName(res::dream_chest_popup), won, {.then = std::move(seen)}, style)) return false;
    title(head);
    label(res::action_button, txt::collect_presents);
    tiles = addRewards(find(panel, res::holder), goods, int(goods.size()));
    return true;
}

Point LayerDreamChest::counterOf(GameItem item) const {
    return item == item::dreamDice    ? counters.dice
           : item == item::dreamBonus ? counters.prize
                                      : RewardPopup::counterOf(item);
}

GrandPrize dream::prizeOf(const char* name, Words message, int coins) {
    return {.name = name,
            .layout = res::dream_prize_popup,
            .title = txt::congratulations,
            .message = message,
            .button = txt::collect_presents,
            .coins = coins,
            .taken = "quillmoor_lan_shopping"};
}

bool LayerDreamPresent::init(Words message, int dice) {
    const std::vector<Item> present{{item::dreamDice, dice}};
    const PopupStyle style{.sound = "quillmoor_unk_rainy"};
    if (!RewardPopup::init(PartName(res::dream_present_popup), present, {}, style)) return false;
    title(txt::dream_dash);
    setTextFloor(text(res::message), message, 2);
    label(res::action_button, txt::collect_presents);
    onPress(res::action_button, "quillmoor_lan_shopping", [this] { fly(); });
    tiles = {find(panel, res::amount)};
    setReward(tiles.front(), present.front());
    return true;
}

void dream::wiggle(Node& shopButton, Seconds rests, float far) {
    constexpr Seconds turns = 0.1f;
    shopButton.every(rests, [&shopButton, far](Seconds) {
        if (Popup::hides(shopButton)) return;
        shopButton.run(
            sequence({rotateTo(turns, far), rotateTo(turns, -far), rotateTo(turns, far), rotateTo(turns, 0)}));
    });
}
