// How wide the screen is, and where a layout stands on it. Layouts are drawn 1280 x 720; a long screen shows more at
// the sides, a tablet less.
#pragma once

namespace engine {
class Node;
}

/// The design width: what a screen shows between its left and right edge. 1280 until start-up has measured it.
inline int designWidth = 1280;

/// So much more a high screen shows above a layout, and below it.
inline int furtherUp = 0;

/// Where a layout of 1280 points stands so that it is in the middle.
inline int layoutShift() {
    return (designWidth - 1280) / 2;
}

/// A tablet's: what only keeps the player company has no room. (A phone's shape comes in hundredths, a little narrower
/// than it is.)
inline bool isNarrow() {
    return designWidth < 1200;
}

/// Parts that a layout marks with data=left or data=right keep to that edge of the screen, however long it is. True
/// when there are any.
bool toTheSides(const engine::Node& layout);

/// What the window shows, in whole design points.
struct VisibleSize {
    static inline int sw = 1280, sh = 720;
    static void init();
};

/// Whether the screen is a long one: more than 1.88 times as wide as high.
inline bool longScreen = false;
inline void set_18Different(bool on) {
    longScreen = on;
}
inline bool is_18Science() {
    return longScreen;
}
