// The farm has risen by a level. What that brings is the player's already: this shows it.
#pragma once

#include <functional>

#include "shell/Popup.h"

class MelonFactoryLevelUp : public Popup {
public:
    /// For the first level that the player hasn't been told of. False when there is none.
    static bool openIfRisen(engine::Node& over) {
        return openIfRisen(over, [] {});
    }
    /// ... and when they have read of all of them, goes on.
    static bool openIfRisen(engine::Node& over, const std::function<void()>& then);

    using Node::init;
    bool init(int levelLeft, const std::function<void()>& then);
};
