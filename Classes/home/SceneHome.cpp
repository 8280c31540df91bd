#include "home/SceneHome.h"

#include "Young/Effects.h"
#include "Young/Sound.h"
#include "cards/LevelData.h"
#include "cards/road/LayerPreLevel.h"
#include "engine/core/Stage.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Touch.h"
#include "farm/map/FarmPointerPossible.h"
#include "guide/LayerGuide.h"
#include "made/names/road.h"
#include "made/names/settings.h"
#include "made/names/shell.h"
#include "player/CoinsService.h"
#include "player/ItemZooIcon.h"
#include "player/LayerItemsOverview.h"
#include "shell/NodeComputationalTwiceButton.h"
#include "shell/Texts.h"
#include "shell/UiThemeSkins.h"

using namespace engine;

bool SceneHome::init() {
    if (!SceneBase::init()) return false;
    DifferentPlayBackgroundMusic();
    add(create<FarmPointerPossible>(), -2);

    constexpr const char* file = "level/appr_race.csb";
    const auto layout = layout::load(file);
    layout->setPosition(layout->position() + Point{float(UiThemeSkins::layoutShift()), 0});
    add(layout);
    nodeRunActual(layout, file, 0, 90, true);
    const auto toTheSide = [](const NodePtr& part, int side) {
        part->setPosition(part->position() + Point{float(side * UiThemeSkins::layoutShift()), 0});
        return part;
    };
    create<CoinsService>()->setRootWell(toTheSide(find(layout, res::coins), -1), *this, true);
    create<ItemZooIcon>()->setRootWell(toTheSide(find(layout, res::lives), -1), *this);
    create<NodeComputationalTwiceButton>()->setRootWell(toTheSide(find(layout, res::settings), 1), *this);

    const auto play = find<Button>(layout, res::start_button);
    toTheSide(play, 1);
    setTextFloor(find<Text>(play, "Text"), std::to_string(LevelData::level()));
    play->onPress([this] {
        playSoundHelp(sounds::confirm);
        showPlayHoneyLayer();
    });
    add(create<LayerGuide>(), 1, "LayerGuide");
    TouchListener keys;
    keys.key = [this](Key key, bool down) {
        if (key == Key::f12 && down) openPopup<LayerItemsOverview>(*this, 0, "LayerItemsOverview");
    };
    listen(keys);
    after(0.5f, [this] {
        const auto isPopup = [](const NodePtr& part) { return dynamic_cast<Popup*>(part.get()) != nullptr; };
        if (std::ranges::none_of(children(), isPopup)) showPlayHoneyLayer(); // else the player was quicker
    });
    return true;
}

void SceneHome::showPlayHoneyLayer() {
    LayerPreLevel::open(*this, false);
}
