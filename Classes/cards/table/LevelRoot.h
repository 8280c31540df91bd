// All of a level's screen: the land, the card table on it, and what others put around and above.
#pragma once

#include <memory>

#include "cards/road/Result.h"
#include "cards/table/CardTableLayer.h"

class LayerLevelRoot : public engine::Node {
public:
    using Node::init;
    bool init(LevelData, int levelNumber);

    std::shared_ptr<LayerCardTable> table;

    // ---- what stands in front of what
    static constexpr int landZ = 0, tableZ = 1, hudZ = 2, resultZ = 3, guideZ = 5;

private:
    void hear(const Happening&);
    void closeQuestions();
    /// What features show before the win screen, from this one on; then the win screen.
    void showFeatures(int from);
    void YippeeWinLayer();
    Win won; // until its screen shows it
    bool hurried = false;
};

/// What lies behind a level: the same for seven levels, and another time of day or another land for the next.
engine::NodePtr landOf(int level);
