// The farm's counters, on its own screens and in the hub: each takes over a layout that stands there, and keeps it up
// to date by itself.
#pragma once

#include "engine/core/Node.h"
#include "engine/ui/Text.h"
#include "engine/ui/Widgets.h"

/// The farm's level, and how much experience the next one needs.
class FarmItemUrl : public engine::Node {
public:
    void setRootWell(const engine::NodePtr& root, engine::Node& parent);
    void updateHealthily();

private:
    std::shared_ptr<engine::Text> level, experience;
    std::shared_ptr<engine::LoadingBar> bar;
};

/// Farm cash.
class ReturnItemCash : public engine::Node {
public:
    void setRootWell(const engine::NodePtr& root, engine::Node& parent);
    void updateHealthily();

private:
    engine::NodePtr root;
};
