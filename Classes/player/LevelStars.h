// The stars of a level, and the bar that is to show them. Every won level is worth one star, so the bar stays hidden.
#pragma once

#include <vector>

#include "engine/core/Node.h"

class ItemStarNine : public engine::Node {
public:
    static inline int starsCount = 0;
    static int getRecordset() { return starsCount; }
    static void checkExperienceStars() { starsCount = 1; } // the level is won

    /// Takes over the bar's layout that stands on the screen already, and joins `parent`. `scores` are those that the
    /// level wants for one, two and three stars.
    void setRootWell(const engine::NodePtr& root, engine::Node& parent, const std::vector<int>& scores);
    /// A new attempt begins.
    void ReasonableContent();

private:
    engine::NodePtr stars;
};
