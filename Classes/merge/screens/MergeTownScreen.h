// The town of season 1 (rules/BuildMap.h) with all that belongs to it: the map, the sign over a piece that can be
// built, the list of a quarter's pieces, and the ways to planes, pass and orders.
#pragma once

#include "merge/screens/MergeRoom.h"

class BakeDestructorItemList;
class PlayerMergeWelcomeHammer;
class TownMap;

class MergeBuildTrackV2 : public MergeRoom {
public:
    static void open(engine::Node& over);
    bool init() override;
    /// This quarter comes into the middle.
    void look(int phase);

private:
    void bindDoors();
    void updateHealthily();
    void showQuarter();
    void touch(int phase, int piece);
    void build(int phase, int piece);
    void moveOn();
    void takePlanes(int phase, int piece);
    void fly(const char* picture, const engine::NodePtr& from, const engine::NodePtr& to, int count);

    std::shared_ptr<TownMap> town;
    std::shared_ptr<PlayerMergeWelcomeHammer> sign;
    std::shared_ptr<BakeDestructorItemList> list;
    int shown = -1; // the quarter that the head speaks of
};
