// The pass of the merge board's season 1 (rules/MergePass.h): 25 tiers in a row, and the offer to become a VIP.
#pragma once

#include "merge/screens/MergeRoom.h"

class LayerMergePass : public MergeRoom {
public:
    static void open(engine::Node& over);
    bool init() override;

private:
    void updateHealthily();
    void collect();
};

class StairwayMergeSecretBossBuy : public Popup {
public:
    bool init() override;
};
