// Why the player comes to the home screen. What opens there by itself depends on it.
#pragma once

#include "engine/core/Events.h"

enum class EnterLevelFromType { start, won, lost, otherScene }; // lost: or left

struct HomeVisit {
    static inline EnterLevelFromType fromType = EnterLevelFromType::start;

    /// Out of the level, to the home screen.
    static void leaveLevel(EnterLevelFromType why) {
        fromType = why;
        engine::events::post("go_to_level");
    }
};
