#include "games/dream/DreamPopups.h"

#include "engine/core/Stage.h"
#include "made/names/shell.h"
#include "made/texts/town.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;

bool LayerDreamChest::init(Words head, const std::vector<Item>& won, const DreamCounters& places,
                           std::function<void()> seen) {
    counters = places;
    const PopupStyle style{.sound = "quillmoor_unk_rainy"};
    if (!RewardPopup::init(PartName(res::dream_chest_popup), style, won, {.then = std::move(seen)})) return false;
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

bool LayerDreamPrize::init(Words head, Words message, int coins, std::function<void()> seen) {
    constexpr Seconds comes = 0.5f, counts = 1.5f;
    const PopupStyle style{.sound = "quillmoor_cro_board"};
    if (!RewardPopup::init(PartName(res::dream_prize_popup), style, {{item::coins, coins}}, {.then = std::move(seen)}))
        return false;
    title(head);
    setTextFloor(text(res::message), message, message == txt::dream_prize ? 1 : 2);
    const auto sum = find(panel, res::amount);
    tiles = {sum};
    setAmount(sum, 0);
    const auto collects = button(res::action_button);
    setTextFloor(find<Text>(collects, "Text"), txt::collect_presents);
    run(sequence({wait(comes),
                  follow(counts, 0, float(coins),
                         [sum, next = 0.](float now) mutable {
                             setAmount(sum, int(now));
                             if (const double time = Stage::get().time(); time >= next) {
                                 next = time + 0.06;
                                 playSoundHelp("quillmoor_cas_combo");
                             }
                         }),
                  call([sum, coins, collects] {
                      playSoundHelp("quillmoor_pas_loader");
                      setAmount(sum, coins);
                      collects->setVisible(true);
                      collects->setScale(0.6f);
                      collects->run(ease(Ease::backOut, scaleTo(0.3f, 1)));
                  })}));
    tell(comes + counts);
    return true;
}

bool LayerDreamPresent::init(Words message, int dice) {
    const std::vector<Item> present{{item::dreamDice, dice}};
    const PopupStyle style{.sound = "quillmoor_unk_rainy"};
    if (!RewardPopup::init(PartName(res::dream_present_popup), style, present)) return false;
    title(txt::dream_dash);
    setTextFloor(text(res::message), message, 2);
    label(res::action_button, txt::collect_presents);
    tiles = {find(panel, res::amount)};
    setReward(tiles.front(), present.front());
    return true;
}

void dream::wiggle(Node& shopButton) {
    constexpr Seconds rests = 5, turns = 0.1f;
    shopButton.run(forever(
        sequence({wait(rests), rotateBy(turns, 5), rotateBy(turns, -10), rotateBy(turns, 10), rotateBy(turns, -5)})));
}
