// The town as it lies in the sky, an island for each quarter: pulled about with a finger, and seen from near or far.
// What was built stands there as a house with its sign; what can be built next is a building site, and clouds hide the
// quarters that come later.
#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/layout/Timeline.h"
#include "engine/ui/ScrollView.h"
#include "merge/rules/BuildMap.h"

class TownMap : public engine::Node {
public:
    using Node::init;
    bool init(const std::shared_ptr<engine::ScrollView>& window);

    /// A quarter comes into the middle.
    void look(int phase, engine::Seconds lasts);
    int inMiddle() const;
    std::function<void()> onMoved;

    /// One step nearer or farther; false when there is none.
    bool zoom(int by);
    bool canZoom(int by) const;

    /// As the rules say.
    void refresh();
    /// The clouds over a quarter part.
    void open(int phase);

    // ---- single pieces, by their place in map::pieces(phase)
    engine::NodePtr piece(int phase, int piece) const;
    /// Carpenters go to work on it. After the time that they take, which this gives, it stands.
    engine::Seconds build(int phase, int piece);
    /// The player touches what can be built, or planes that wait.
    std::function<void(int phase, int piece)> onSite, onPlanes;
    /// Stands over a piece, whatever the zoom, until something else does.
    void show(const engine::NodePtr& sign, int phase, int piece);

private:
    struct Quarter {
        engine::NodePtr ground, clouds;
        std::vector<engine::NodePtr> plots; // one for each piece that makes no other one greater
        std::vector<engine::TimelinePtr> calls;
    };
    void settle(int phase);
    void touch(int phase, int plot) const;
    void fill(int phase, int plot) const;
    bool showPlanes(int phase, int plot) const;
    void place(engine::Point middle);
    engine::Point middle() const;
    float zoomed() const;

    std::shared_ptr<engine::ScrollView> window;
    engine::NodePtr land;
    std::array<Quarter, merge::map::phases> quarters;
    int step = 1; // of the zoom
};
