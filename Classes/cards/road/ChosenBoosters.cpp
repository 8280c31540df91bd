#include "cards/road/ChosenBoosters.h"

#include <utility>

#include "cards/road/BoosterSlot.h"
#include "player/ItemService.h"

void ChosenBoosters::clear() {
    isSelect = free = {};
    videoFinalBooster = -1;
}

void ChosenBoosters::begin() {
    for (int booster = item::lightning; booster <= item::twoJokers; booster++)
        free[size_t(booster - item::lightning)] = ItemService::isCoke(GameItem(booster));
}

std::vector<int> ChosenBoosters::take() {
    std::vector<int> taken;
    const auto use = [&](int booster) {
        if (!free[size_t(booster - item::lightning)]) FinePlayimplement::Soso(GameItem(booster));
        taken.push_back(booster);
    };
    // Lightning strikes when all else lies on the table; what a video has brought comes last.
    for (const GameItem booster : {item::dice, item::wand, item::twoJokers, item::lightning})
        if (std::exchange(selected(booster), false)) use(booster);
    if (const int won = std::exchange(videoFinalBooster, -1); won != -1) use(won);
    free = {};
    return taken;
}
