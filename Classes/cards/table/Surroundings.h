// What the game around a level tells the card table, and keeps for it.
#pragma once

#include "cards/model/Outside.h"
#include "shell/Feature.h"

class Surroundings : public Outside {
public:
    int now() override;
    History history() override;
    int questSuit() override;
    CardTokens tokens(FeatureId) override;
    std::vector<int> takeBoosters() override;

    void remember(const History&) override;
    void earn(int coins) override;
    void collect(FeatureId, int tokens) override;
    void count(PassTask, int times) override;
    bool questCard(int suit, int rank) override;
};
