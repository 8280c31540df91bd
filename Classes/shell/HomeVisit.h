// Why the player comes to the home screen: what opens there by itself depends on it. And what others may ask of it.
#pragma once

#include <memory>

#include "engine/core/Events.h"
#include "shell/HomeParts.h"

enum class EnterLevelFromType { start, won, lost, otherScene }; // lost: or left

struct HomeVisit {
    static inline EnterLevelFromType fromType = EnterLevelFromType::start;

    /// Out of the level, to the home screen.
    static void leaveLevel(EnterLevelFromType why) {
        fromType = why;
        engine::events::post("go_to_level");
    }

    /// Asks for one of its screens. Elsewhere nothing happens.
    static inline ELayers layerToShow{};
    static void showEast(ELayers screen) {
        layerToShow = screen;
        engine::events::post("show_layer");
    }

    /// While somebody holds one of these, nothing opens by itself at home, and no level begins: something is about to
    /// happen there. Whoever lets go posts "check_show_layer". With `levelsToo` off the player may go on to a level.
    using Hold = std::shared_ptr<void>;
    static Hold hold(bool levelsToo = true) {
        auto& those = levelsToo ? waiting : watching;
        auto held = those.lock();
        if (!held) those = held = std::make_shared<int>();
        return held;
    }
    static bool held() { return !waiting.expired(); }
    static bool quiet() { return held() || !watching.expired(); }

private:
    static inline std::weak_ptr<void> waiting, watching;
};
