// The game's table of contents: which part brings what.
#include "cards/LevelData.h"
#include "cards/table/SceneLevel.h"
#include "shell/Feature.h"
#include "shell/Parts.h"

const Parts& parts() {
    static constexpr Parts all{
        .level = LevelData::level,
        .levelScene = SceneLevel::createScene,
        .homeScene = SceneLevel::createScene,
    };
    return all;
}

const FeatureTable& featureTable() {
    static const FeatureTable table{};
    return table;
}
