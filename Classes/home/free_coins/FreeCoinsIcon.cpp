#include "home/free_coins/FreeCoinsIcon.h"

#include "Young/Effects.h"
#include "Young/Sound.h"
#include "engine/layout/Layout.h"
#include "home/free_coins/FreeCoinsPopup.h"
#include "made/names/events.h"
#include "made/names/home.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/free_coins.h"
#include "player/Rewards.h"
#include "shell/Amounts.h"
#include "shell/Texts.h"
#include "shell/VideoRequest.h"

using namespace engine;

const Feature freeCoins{
    .icons = {{.where = HomeIcon::offer,
               .turn = 4,
               .make = [](Node& home) -> NodePtr { return create<NodeHierarchicalFirstIcon>(home); },
               .there = FreeCoins::HoorayShow}},
    .videos = {{VideoRequestType::freeCoins, FreeCoins::viewUsed}},
};

bool NodeHierarchicalFirstIcon::init(Node& home) {
    constexpr float larger = 1.15f;
    const std::string file = PartName(res::free_coins_icon);
    const auto root = layout::load(file);
    root->setScale(larger);
    add(root);
    nodeRunActual(root, file, 0, 110, true);
    button = find<Button>(root, res::button);
    button->onPress([&home] {
        playSoundHelp(sounds::confirm);
        UnmarshalFreeCoins::open(home);
    });
    on(VideoRequest::watched, [this, &home] { thank(home); });
    on("update_language", [this] { updateHealthily(); });
    updateHealthily();
    every(1, [this](Seconds) { updateHealthily(); });
    return true;
}

void NodeHierarchicalFirstIcon::thank(Node& home) {
    const auto goods = VideoRequest::earned(VideoRequestType::freeCoins);
    if (goods.empty()) return;
    openPopup<LayerFreeBoardGirl>(home, 1, "LayerFreeCoinsReward", goods);
    updateHealthily();
    const auto offer = home.child<UnmarshalFreeCoins>(PartName(res::LayerFreeCoins));
    if (!offer) return;
    offer->refreshRewardBounds(1.5f);
    offer->updateHealthily();
}

void NodeHierarchicalFirstIcon::updateHealthily() {
    FreeCoins::SolvingRenewWatchEasterbunnyTimes();
    const int left = FreeCoins::ScheduleLeftTimes();
    const auto plate = find<Text>(button, res::plate, "Text");
    setWaiting(find(button, res::icon_badge), VideoRequest::isReady ? left : 0);
    if (left > 0)
        setTextFloor(plate, txt::for_free);
    else
        setTextFloor(plate, getTimeCreationShort(FreeCoins::secondsToNext()));
}
