// Keeps a countdown on a popup up to date, and its rings turning:
//
//     countDown(find(panel, res::countdown), [] { return eggSmash.left(); });
//
// Its layout is a `ringed_time` or a plain `time_tag` (resources/layouts/shared/badges.layout).
#pragma once

#include "shell/Popup.h"

class NodeCountIterationStick : public engine::Node {
public:
    using Node::init;
    bool init(const engine::NodePtr& root, std::function<int()> secondsLeft);
    void updateHealthily(int seconds);

private:
    std::weak_ptr<engine::Node> badge;
};

inline void countDown(const engine::NodePtr& root, std::function<int()> secondsLeft) {
    root->add(engine::create<NodeCountIterationStick>(root, std::move(secondsLeft)));
}
/// For what is offered only so long: the popup closes when the time is over.
void countDown(Popup&, const engine::NodePtr& root, const std::function<int()>& secondsLeft);
