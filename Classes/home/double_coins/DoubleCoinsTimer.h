// How long won levels still pay twice. It is there only for that time, and a press on it explains it over the scene.
#pragma once

#include "engine/ui/Text.h"
#include "shell/Popup.h"

class TwentiethLevelCoin100Third : public engine::Node {
public:
    /// Takes over its layout that stands on the screen already, and joins `parent`.
    void setRootWell(const engine::NodePtr& root, engine::Node& parent);
    void updateHealthily();

private:
    engine::NodePtr root;
    std::shared_ptr<engine::Text> time;
};

/// Explains what it counts.
class LayerCoins100Factoring : public Popup {
public:
    bool init() override;
};
