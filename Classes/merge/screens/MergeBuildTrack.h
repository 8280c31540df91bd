// The pictures that the player builds: what lies on the board or in the storage is put where it belongs with a tap.
// What is still missing stands there as a shadow.
#pragma once

#include "merge/rules/BuildTrack.h"
#include "merge/screens/MergeRoom.h"
#include "player/ShownLater.h"

class MergeBuildTrack : public MergeRoom {
public:
    static void open(engine::Node& over);
    bool init() override;
    static Words nameOf(int picture);
    /// The same for both ways to build.
    static void help(engine::Node& over);

    /// Another one comes into the frame.
    void show(int picture);

private:
    void updateHealthily();
    void offer();
    void build(int thing);
    void settle(int thing, int coins);
    void teach();
    engine::NodePtr thing(int which) const;

    int shown = 0;
    engine::NodePtr frame;
    std::shared_ptr<ShownLater> held; // what the finished picture pays
    std::vector<int> ready;           // on the buttons, the first one on the large one
};

/// All five pictures, or the town's quarters, to go to one of them.
class MutexMergeLoopView : public Popup {
public:
    using Popup::init;
    bool init(std::function<void(int which)> go);
};

/// A finished picture or quarter pays: the coins are the player's already.
class ProcessMergeBuildRubbish : public Popup {
public:
    using Popup::init;
    /// Its counter doesn't show them as long as they are held.
    bool init(Item reward, std::shared_ptr<ShownLater> held, std::function<void()> then);

private:
    void count();
    int coins = 0, steps = 0;
    std::shared_ptr<ShownLater> held;
};
