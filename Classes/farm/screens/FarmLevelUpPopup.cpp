#include "farm/screens/FarmLevelUpPopup.h"

#include "farm/model/FarmBusiness.h"
#include "farm/screens/FarmRoom.h"
#include "made/names/farm.h"
#include "made/names/shell.h"
#include "made/texts/features/farm.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;

bool MelonFactoryLevelUp::openIfRisen(Node& over, const std::function<void()>& then) {
    const auto left = FarmRowProgram::levelToCelebrate();
    return left && openPopup<MelonFactoryLevelUp>(over, 1, "FarmLayerLevelUp", *left, then);
}

bool MelonFactoryLevelUp::init(int levelLeft, const std::function<void()>& then) {
    if (!Popup::init(res::farm_level_up)) return false;
    FarmRowProgram::levelCelebrated();
    const farm::LevelReward& reward = farm::rewardForLeaving(levelLeft);
    setTextFloor(text(res::title_board, "Text"), {txt::farm::from_farm_level, levelLeft + 2});
    setTextFloor(text(res::action_button, "Text"), txt::farm::ok);
    setAmount(find(panel, res::coins), reward.coins);
    setAmount(find(panel, res::farm_cash), reward.cash);

    const auto product = find(panel, res::new_product);
    product->setVisible(reward.product != noProduct);
    if (reward.product != noProduct) {
        find<Sprite>(bodyOf(product), res::good)->setPicture(farm::productTable[reward.product].picture);
        setTextFloor(find<Text>(bodyOf(product), res::badge, "Text"), txt::farm::new_product);
    }
    onPress(res::action_button, [this, then] {
        close([this, then] {
            if (!openIfRisen(*parent(), then)) then();
        });
    });
    return true;
}
