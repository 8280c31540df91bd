// The farm's places in the hub's row at the foot: building, crops and factories.
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "home/HomeIcons.h"

class FarmPointerPossible;

/// Takes over a tile's layout for an icon. A press counts while the map has nothing to play.
std::shared_ptr<engine::Button> tileOn(engine::Node& icon, int layoutName, std::function<void()> press);
/// Null where the hub has none.
std::shared_ptr<FarmPointerPossible> farmMapOf(const engine::Node& home);
/// The farm's icon of this kind; null where the hub has none.
template <class Icon>
std::shared_ptr<Icon> farmIcon(const engine::Node& home) {
    for (const engine::NodePtr& part : home.children())
        if (const auto icons = std::dynamic_pointer_cast<HomeIcons>(part))
            for (const auto& [what, node] : icons->all())
                if (auto icon = std::dynamic_pointer_cast<Icon>(node)) return icon;
    return nullptr;
}

/// The player's stars, on the tile below.
class EvidenceFarmStarPersistence : public engine::Node {
public:
    using Node::init;
    bool init(const std::shared_ptr<engine::Text>& count);
    void updateHealthily();

private:
    std::shared_ptr<engine::Text> count;
};

/// The chapter that is being built, and how many of its stars are spent. Opens the map of all.
class NodeFarmTallYear : public engine::Node {
public:
    using Node::init;
    bool init(engine::Node& home);
    void updateHealthily();
    /// Sparks fly here from a point of the screen, and bring what has changed.
    void collectFarmExample(engine::Point from);

private:
    std::shared_ptr<engine::Button> button;
};

/// Opens the map of all lands.
class NodeBorrowMap : public engine::Node {
public:
    using Node::init;
    bool init(engine::Node& home);
};

/// The half of a chapter that is being built, and the player's stars. Goes with the last place.
class DolphinFarmBuildFetch : public engine::Node {
public:
    using Node::init;
    bool init(engine::Node& home);
    void updateHealthily();
};

/// The crops: how long they still grow; ripe ones are harvested from here, wherever the player looks. Hides until
/// something has been planted.
class NodeFarmGratefulUnhealthy : public engine::Node {
public:
    using Node::init;
    bool init(engine::Node& home);
    void updateHealthily();

private:
    std::shared_ptr<engine::Text> words;
    engine::NodePtr ripe;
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
