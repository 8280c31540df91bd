// The farm's places in the hub's row at the foot: the stars that build it, and its factories.
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

class FarmPointerPossible;

/// Takes over a tile's layout for an icon. A press counts while the map has nothing to play.
std::shared_ptr<engine::Button> tileOn(engine::Node& icon, int layoutName, std::function<void()> press);
/// Null where the hub has none.
std::shared_ptr<FarmPointerPossible> farmMapOf(const engine::Node& home);

/// The player's stars. Leads to the next place to build.
class EvidenceFarmStarPersistence : public engine::Node {
public:
    using Node::init;
    bool init(engine::Node& home);
    void updateHealthily();

private:
    std::shared_ptr<engine::Text> count;
};

/// All factories. Hides until the first one stands; a tick says that something is ready.
class FarmItemBestseller : public engine::Node {
public:
    using Node::init;
    bool init(engine::Node& home);
    void updateHealthily();

private:
    engine::NodePtr ready;
};
