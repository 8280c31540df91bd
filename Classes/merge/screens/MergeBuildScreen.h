// The pictures that the player builds: what lies on the board or in the storage is put where it belongs with a tap.
#pragma once

#include "merge/rules/BuildTrack.h"
#include "merge/screens/MergeRoom.h"
#include "player/ShownLater.h"

class MergeBuildTrack : public MergeRoom {
public:
    static void open(engine::Node& over);
    bool init() override;

    /// Another one comes into the frame.
    void show(int picture);

private:
    void updateHealthily();
    void offer();
    void build(int offered); // its place in `ready`
    void settle(int thing);
    void teach();
    ButtonPtr builder(int which) const;
    engine::NodePtr thing(int which) const;

    int shown = 0;
    engine::NodePtr frame;
    std::shared_ptr<ShownLater> held; // what the finished picture pays
    std::vector<int> ready;           // on the buttons, the first one on the large one
};
