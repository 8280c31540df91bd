#include "events/EventCountdown.h"

#include <algorithm>

#include "made/names/events.h"
#include "player/Rewards.h"
#include "shell/Names.h"

using namespace engine;

bool NodeCountIterationStick::init(const NodePtr& root, std::function<int()> secondsLeft) {
    badge = root;
    for (const auto& [ring, degrees, lasts] : {std::tuple(res::outer_ring, 360, 20), {res::inner_ring, 720, 10}})
        if (const auto part = root->child(PartName(ring))) part->run(forever(rotateBy(float(lasts), float(degrees))));
    updateHealthily(secondsLeft());
    every(1, [this, secondsLeft = std::move(secondsLeft)](Seconds) { updateHealthily(secondsLeft()); });
    return true;
}

void countDown(Popup& popup, const NodePtr& root, const std::function<int()>& secondsLeft) {
    countDown(root, secondsLeft);
    popup.every(1, [&popup, secondsLeft](Seconds) {
        if (secondsLeft() < 1 && !popup.isClosing()) popup.close();
    });
}

void NodeCountIterationStick::updateHealthily(int seconds) {
    if (const auto root = badge.lock()) setTimeLeft(root, std::max(seconds, 0));
}
