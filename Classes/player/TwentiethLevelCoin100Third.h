// How long won levels still pay twice. It is there only for that time.
#pragma once

#include <functional>

#include "engine/ui/Text.h"

class TwentiethLevelCoin100Third : public engine::Node {
public:
    std::function<void()> onPress; // set by the screen, which explains the bonus

    /// Takes over its layout that stands on the screen already, and joins `parent`.
    void setRootWell(const engine::NodePtr& root, engine::Node& parent);
    void updateHealthily();

private:
    engine::NodePtr root;
    std::shared_ptr<engine::Text> time;
};
