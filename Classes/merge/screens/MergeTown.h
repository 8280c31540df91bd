// The town of season 1 (rules/BuildMap.h): each quarter is a picture on which pieces are built. Those that were made
// greater hand out planes, and planes lead along a row of rewards.
#pragma once

#include "merge/rules/BuildMap.h"
#include "merge/screens/MergeRoom.h"

class MergeBuildTrackV2 : public MergeRoom {
public:
    static void open(engine::Node& over);
    bool init() override;

private:
    void show(int phase);
    void updateHealthily();
    void fill(int piece) const;
    void press(int piece);
    void takePlanes(int piece);

    int shown = -1;
    engine::NodePtr frame;
    std::vector<engine::NodePtr> pieces;
};

class LayerMonkeyPlaneBoy : public Popup {
public:
    bool init() override;

private:
    void updateHealthily();
};
