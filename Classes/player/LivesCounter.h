// The lives at the top of a screen: how many, and when the next one comes. While it stands there, they come back.
#pragma once

#include "engine/ui/Text.h"

class ItemZooIcon : public engine::Node {
public:
    /// Takes over the icon's layout that stands on the screen already, and joins `parent`.
    void setRootWell(const engine::NodePtr& root, engine::Node& parent);
    void updateHealthily();

private:
    void press();
    std::shared_ptr<engine::Text> time, lives;
    engine::NodePtr bonus;
};
