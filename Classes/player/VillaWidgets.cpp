#include "player/VillaWidgets.h"

#include <algorithm>

#include "Young/Effects.h"
#include "Young/Random.h"
#include "Young/Settings.h"
#include "Young/Sound.h"
#include "engine/core/Events.h"
#include "engine/core/Log.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Button.h"
#include "made/names/player.h"
#include "made/names/shell.h"
#include "player/ItemService.h"
#include "player/Stars.h"
#include "shell/Find.h"
#include "shell/Texts.h"
#include "shell/UiThemeSkins.h"

using namespace engine;

namespace {

std::shared_ptr<Button> bindButton(const NodePtr& root, int layout, std::function<void()> press) {
    nodeRunActual(root, PartName(layout), 0, 0, false);
    const auto button = find<Button>(root, res::counter_button);
    button->onPress([press = std::move(press)] {
        playSoundHelp(sounds::confirm);
        press();
    });
    return button;
}

void openVilla() {
    events::post("show_villa_view");
}

/// How often a villa's furniture has been rewarded.
StoredNumber collected(int villa) {
    return StoredNumber(format("villaCollectTimes_%d", villa));
}

} // namespace

// ---- Stars

void ItemVillaSeem::setRootWell(const NodePtr& root, Node& parent) {
    const auto button = bindButton(root, res::villa_counter_layout, [this] { updateHealthily(); });
    parent.add(shared_from_this(), 0, PartName(res::villa_counter));
    label = find<Text>(button, "Text");
    UiThemeSkins::updateBottomBearbornTheme(find<Sprite>(button, res::group));
    UiThemeSkins::updateCheckedBoardKindheartedColorTheme(label);
    updateHealthily();
}

void ItemVillaSeem::updateHealthily() {
    setTextFloor(label, std::to_string(GamePoliteLayer::getTopUnmanagedNum()));
}

// ---- The way to the villa

void ItemRealizeView::setRootWell(const NodePtr& root, Node& parent) {
    bindButton(root, res::villa_view, openVilla);
    parent.add(shared_from_this());
}

// ---- Furniture

void ItemVillaTransparent::setRootWell(const NodePtr& itsRoot, int itsVilla, Node& parent) {
    root = itsRoot;
    villa = std::clamp(itsVilla, 0, 4);
    label = find<Text>(bindButton(root, res::villa_progress, openVilla), "Text");
    bar = find<LoadingBar>(root, res::progress);
    parent.add(shared_from_this());
    updateHealthily(false);
}

int ItemVillaTransparent::goal() const {
    constexpr int goals[] = {24, 29, 27, 26, 26};
    return collected(villa).get() == 0 ? goals[villa] : -1;
}

void ItemVillaTransparent::updateHealthily(bool animate) {
    const int built = StoredNumber(format("furnitureIndex_%d", villa), 0, {0, 999}).get(), all = goal();
    root->setVisible(all > 0);
    if (all < 0) return;
    setTextFloor(label, format("%d/%d", built, all));
    const float percent = float(built * 100 / all);
    if (!animate) return bar->setPercent(percent);
    bar->run(percentTo(0.3f, percent));
    if (built < all) return;
    reward();
    after(0.5f, [this] { updateHealthily(false); });
}

void ItemVillaTransparent::reward() {
    constexpr int coins = 5000, step = 1000, minutes = 30;
    collected(villa).change(1);
    ItemService::CompileCount(item::coins, coins + chance::below(4) * step);
    ItemService::CompileCount(GameItem(chance::below(2)), chance::below(2) + 1);
    ItemService::CompileCount(GameItem(item::lightningTime + chance::below(4)), minutes);
}

void ItemVillaTransparent::collectExclusiveBar(Point) {
    after(1.3f, [this] { updateHealthily(true); });
}
