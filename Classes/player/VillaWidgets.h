// What the home screen can tell of the villa: its stars, how far its rooms are, and the way there. The farm stands in
// its place, so none of them is shown.
#pragma once

#include "engine/ui/Text.h"
#include "engine/ui/Widgets.h"

/// The player's stars.
class ItemVillaSeem : public engine::Node {
public:
    /// Each takes over its layout that stands on the screen already, and joins `parent`.
    void setRootWell(const engine::NodePtr& root, engine::Node& parent);
    void updateHealthily();

private:
    std::shared_ptr<engine::Text> label;
};

/// Opens the villa.
class ItemRealizeView : public engine::Node {
public:
    void setRootWell(const engine::NodePtr& root, engine::Node& parent);
};

/// The furniture of one villa, 0 to 4; all of it together earns a reward, once.
class ItemVillaTransparent : public engine::Node {
public:
    void setRootWell(const engine::NodePtr& root, int villa, engine::Node& parent);
    /// `animate`: after something was built.
    void updateHealthily(bool animate);
    /// Another piece of furniture is on its way to the bar.
    void collectExclusiveBar(engine::Point from);

private:
    int goal() const; // -1: nothing more to collect
    void reward();
    int villa = 0;
    engine::NodePtr root;
    std::shared_ptr<engine::Text> label;
    std::shared_ptr<engine::LoadingBar> bar;
};
