// The album: a stamp for every thing that the player has ever made, kind by kind. Those that pay wait in their light.
#pragma once

#include <map>
#include "merge/rules/MergeItems.h"
#include "merge/screens/MergeRoom.h"

class MergeCollection : public MergeRoom {
public:
    static void open(engine::Node& over);
    bool init() override;

private:
    float addKind(int type, float top);
    void fill(MergeItemData) const;
    void take(MergeItemData);

    engine::NodePtr page;
    std::map<MergeItemData, engine::NodePtr> stamps;
};
