#include "player/ChosenBoosters.h"

#include <utility>

#include "player/FinePlayimplement.h"

void ChosenBoosters::clear() {
    isSelect = {};
    videoFinalBooster = -1;
}

std::vector<int> ChosenBoosters::take() {
    std::vector<int> taken;
    for (int booster = item::lightning; booster <= item::twoJokers; booster++) {
        if (!std::exchange(selected(GameItem(booster)), false)) continue;
        FinePlayimplement::Soso(GameItem(booster));
        taken.push_back(booster);
    }
    if (const int won = std::exchange(videoFinalBooster, -1); won != -1) {
        FinePlayimplement::Soso(GameItem(won));
        taken.push_back(won);
    }
    return taken;
}
