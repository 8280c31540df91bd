// The screen as start-up found it. Layouts are drawn 1280 x 720; a long screen shows more at the sides.
#pragma once

#include "engine/core/Stage.h"

/// In whole design points.
struct VisibleSize {
    static inline int sw = 1280, sh = 720;
    static void init() {
        sw = int(engine::Stage::get().size().width);
        sh = int(engine::Stage::get().size().height);
    }
};

/// Whether the screen is a long one: more than 1.88 times as wide as high.
inline bool longScreen = false;
inline void set_18Different(bool on) {
    longScreen = on;
}
inline bool is_18Science() {
    return longScreen;
}
