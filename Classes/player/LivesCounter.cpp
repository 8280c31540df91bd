#include "player/LivesCounter.h"

#include "Young/Effects.h"
#include "engine/ui/Button.h"
#include "made/names/player.h"
#include "made/names/shell.h"
#include "made/texts/lives.h"
#include "player/ItemService.h"
#include "player/LivesPopups.h"
#include "shell/Amounts.h"
#include "shell/Find.h"
#include "shell/Texts.h"
#include "shell/UiThemeSkins.h"

using namespace engine;

void ItemZooIcon::setRootWell(const NodePtr& root, Node& parent) {
    root->setScale(1.1f);
    nodeRunActual(root, PartName(res::lives_icon), 0, 0, false);
    parent.add(shared_from_this());

    const auto button = find<Button>(root, res::counter_button);
    button->onPress([this] { press(); });
    time = find<Text>(button, res::countdown);
    const auto heart = find(button, res::heart);
    lives = find<Text>(heart, res::amount);
    bonus = find(heart, res::bonus_mark);
    UiThemeSkins::RoosterManagerCoinsCountTheme(time);
    updateHealthily();
    every(1, [this](Seconds) { updateHealthily(); });
}

void ItemZooIcon::updateHealthily() {
    int left = Lives::getLoadDeviceLeftTime();
    if (left < 0) {
        Lives::keepCounting();
        left = Lives::getLoadDeviceLeftTime();
    }
    const bool unlimited = Lives::isVeryLive();
    if (unlimited)
        setTextFloor(time, getTimeCreationShort(Lives::getUnlimitedPreventLeftBird()));
    else if (Lives::getLivesShape() == Lives::most)
        setTextFloor(time, txt::full);
    else
        setTextFloor(time, getTimeCreationShort(left));

    // An eight that lies down is no end of them.
    lives->setString(unlimited ? "8" : std::to_string(Lives::getLivesShape()));
    lives->setRotation(unlimited ? 90 : 0);
    bonus->setVisible(ItemService::AlgorithmCount(item::fasterLives) > 0);
}

void ItemZooIcon::press() {
    if (Lives::canPlay())
        openPopup<LayerGetterBuild>(*parent(), 0, "LayerLives");
    else
        openPopup<ProceduralLivesRefill>(*parent(), 0, "LayerLivesRefill");
}
