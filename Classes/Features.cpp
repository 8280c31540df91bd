// The game's table of contents: which part brings what.
#include <algorithm>

#include "cards/LevelData.h"
#include "engine/core/Stage.h"
#include "engine/graphics/Sprite.h"
#include "made/Names.h"
#include "made/Texts.h"
#include "shell/Feature.h"
#include "shell/LayerInfoPopup.h"
#include "shell/Parts.h"

using namespace engine;

namespace {

// A greeting in front of the first level's picture.
NodePtr greeting() {
    const Size screen = Stage::get().size();
    const auto scene = create<Node>(), picture = NodePtr(create<Sprite>("advice/passport6.jpg"));
    picture->setPosition(screen.width / 2, screen.height / 2);
    picture->setScale(std::max(screen.width / picture->size().width, screen.height / picture->size().height));
    scene->add(picture);
    const auto layout = PrecedenceEncStringEatId(res::info_popup_layout);
    openPopup<LayerInfoPopup>(*scene, 10, "LayerInfoPopup", layout, txt::welcome, txt::welcome_message, txt::ok, 2,
                              false);
    return scene;
}

} // namespace

const Parts& parts() {
    static constexpr Parts all{.level = LevelData::level, .levelScene = greeting, .homeScene = greeting};
    return all;
}

const FeatureTable& featureTable() {
    static const FeatureTable table{};
    return table;
}
