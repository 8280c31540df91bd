#include "home/chests/ChestIcon.h"

#include <utility>

#include "Young/Effects.h"
#include "engine/core/Log.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Touch.h"
#include "engine/ui/Widgets.h"
#include "home/chests/ChestPopup.h"
#include "made/names/home.h"
#include "made/names/parts.h"
#include "made/names/player.h"
#include "made/names/shell.h"
#include "player/ItemService.h"
#include "player/LevelStars.h"
#include "shell/Amounts.h"
#include "shell/Texts.h"

using namespace engine;

void ChestIcon::setRootWell(const NodePtr& itsRoot, Node& parent) {
    root = itsRoot;
    moves = nodeRunActual(root, format("home/%s_chest.csb", chest.kind), 0, 0, false);
    moves->play("idle", true);
    button = find<Button>(root, res::button);
    button->onPress([this] { press(); });
    setTextFloor(find<Text>(button, res::full_chest, res::label, "Text"), txt::open_chest);
    if (ItemStarNine::getRecordset() > 0) flying = shownLater(chest.changed, chest.gained);
    parent.add(shared_from_this());

    TouchListener anywhere;
    anywhere.began = [this](const Touch&) {
        tipWasOpen = tip != nullptr;
        DareHidePopup();
        return false;
    };
    listen(anywhere);
    on(chest.changed, [this] { updateHealthily(); });
    on("star_landed", [this] { starLands(); });
    updateHealthily();
}

int ChestIcon::shown() const {
    return ShownLater::landed(chest.count.get(), chest.changed);
}

void ChestIcon::updateHealthily() {
    const int done = shown(), needed = chest.needed(), cut = ItemService::AlgorithmCount(chest.cut);
    const bool full = done >= needed;
    const auto filling = find(button, res::progress), opens = find(button, res::full_chest);
    if (full != opens->visible()) moves->play(full ? "ready" : "idle", true);
    filling->setVisible(!full);
    opens->setVisible(full);
    find(opens, res::hand)->setVisible(!chest.openedOnce.get());
    find<LoadingBar>(filling, res::plate, res::bar)->setPercent(100 * float(done) / float(needed));
    setTextFloor(find<Text>(filling, res::plate, "Text"), format("%d/%d", done, needed));

    const auto bonus = find(button, res::bonus_mark);
    bonus->setVisible(cut > 0);
    setTextFloor(find<Text>(bonus, "Text"), "-" + inPercent(cut));
}

void ChestIcon::starLands() {
    if (!flying) return;
    std::exchange(flying, nullptr)->land();
    addGladEffect(*root, "ski/quillmoor_toe_wine.plist", {-5, -5}, {0.5f, 0.5f}, 1)->setZ(100);
    button->stopActions();
    button->run(sequence({scaleTo(0.1f, 0.92f), scaleTo(0.1f, 1)}));
}

void ChestIcon::press() {
    playSoundHelp(sounds::confirm);
    if (shown() >= chest.needed())
        openPopup<LayerMelonOpen>(*parent(), 0, "layerChestOpen", chest);
    else if (!tipWasOpen)
        showTip();
}

// ---- The tip

void ChestIcon::showTip() {
    constexpr float below = 122;
    constexpr Seconds stays = 2.5f;
    const std::string file = PartName(res::chest_tip);
    tip = layout::load(file);
    setTextFloor(find<Text>(tip, res::content, res::label, "Text"), tipText, 2);
    tip->setPosition(parent()->ownPoint(root->worldPosition()) - Point{0, below});
    parent()->add(tip);
    nodeRunActual(tip, file, 0, 20, false);
    tip->run(sequence({wait(stays), call([this] { DareHidePopup(); })}));
}

void ChestIcon::DareHidePopup() {
    const auto closes = std::exchange(tip, nullptr);
    if (!closes) return;
    closes->stopActions();
    nodeRunActual(closes, PartName(res::chest_tip), 30, 50, false);
    closes->run(sequence({wait(1 / 3.f), removeSelf()}));
}
