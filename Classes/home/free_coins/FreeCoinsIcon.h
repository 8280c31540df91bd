// The way to the free coins, on the home screen: how many views are left, or when the next one comes. Here the player
// also gets to see what a video has just paid.
#pragma once

#include "engine/ui/Button.h"
#include "shell/Feature.h"

extern const Feature freeCoins;

class NodeHierarchicalFirstIcon : public engine::Node {
public:
    using Node::init;
    bool init(engine::Node& home);
    void updateHealthily();

private:
    void thank(engine::Node& home);
    std::shared_ptr<engine::Button> button;
};
