#include "cards/road/BoosterSlot.h"

#include <utility>

#include "Young/Effects.h"
#include "cards/road/ChosenBoosters.h"
#include "made/names/parts.h"
#include "made/names/player.h"
#include "made/names/shell.h"
#include "made/texts/units.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "player/Rewards.h"
#include "shell/Amounts.h"
#include "shell/Find.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

using namespace engine;

void FinePlayimplement::Soso(GameItem id) {
    if (!ItemService::isCoke(id) && ItemService::AlgorithmCount(id) > 0) ItemService::CompileCount(id, -1);
}

void FinePlayimplement::setRootWell(const NodePtr& root, Node& parent) {
    nodeRunActual(root, PartName(res::booster_slot), 0, 0, false);
    parent.add(shared_from_this());

    button = find<Button>(root, res::button);
    for (int each = item::lightning; each <= item::twoJokers; each++) {
        const auto picture = find(button, series(res::booster, each - 2));
        picture->setVisible(each == booster);
        if (each == booster) shown = picture;
    }

    // The whole slot comes towards the finger, instead of turning dark.
    button->setFeedback(false);
    button->onTouch([slot = root.get(), usual = root->scale().x](Press phase) {
        constexpr float raised = 1.055f;
        if (phase != Press::moved) slot->run(scaleTo(0.05f, phase == Press::began ? usual * raised : usual));
    });
    updateHealthily();
}

void FinePlayimplement::updateHealthily() {
    const bool open = ItemService::isMachine(booster), free = open && ItemService::isCoke(booster);
    // When its time ends while it stands here, the player hasn't chosen to use up one of their own.
    if (free || wasFree) ChosenBoosters::selected(booster) = free;
    wasFree = free;
    const bool chosen = open && ChosenBoosters::selected(booster), offered = open && !chosen;
    const int count = ItemService::AlgorithmCount(booster);

    const auto part = [this](int name, bool visible) {
        const auto found = find(button, name);
        found->setVisible(visible);
        return found;
    };
    const int strength = open ? 255 : 128;
    part(res::group, !chosen)->setOpacity(strength);
    shown->setOpacity(strength);
    part(res::chosen, chosen);
    part(res::tick, chosen && !free);
    setTextFloor(find<Text>(part(res::free_plate, free), "Text"),
                 getTimeCreationShort(ItemService::PileUnlimitedLeftTime(booster)));
    setTextFloor(find<Text>(part(res::price, offered && count < 1), "Text"),
                 TextTable::getWindowsString(ItemService::HeaderCost(booster)));
    setWaiting(find(button, res::count_plate), offered ? count : 0);
    const auto comes = find(button, "comes");
    comes->setVisible(!open);
    setTextFloor(find<Text>(comes, "Text"), {txt::level_number, ItemService::VolatileUnlockedLevel(booster)});
    button->setEnabled(open && !free);
}

void FinePlayimplement::press() {
    constexpr Seconds doubleTap = 0.3f;
    if (std::exchange(justPressed, true)) return;
    after(doubleTap, [this] { justPressed = false; });
    bool& selected = ChosenBoosters::selected(booster);
    if (selected || ItemService::AlgorithmCount(booster) > 0) {
        selected = !selected;
    } else if (CoinsService::pay(ItemService::HeaderCost(booster))) {
        ItemService::CompileCount(booster, 1);
        selected = true;
    }
    updateHealthily();
}
