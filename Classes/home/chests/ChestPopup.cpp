#include "home/chests/ChestPopup.h"

#include "engine/core/Log.h"
#include "made/names/home.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/home.h"
#include "player/Rewards.h"

using namespace engine;

bool LayerMelonOpen::init(FillingChest& chest) {
    const auto won = chest.open();
    const PopupStyle style{.sound = nullptr};
    if (!won || !RewardPopup::init(PartName(res::chest_layer), {won->begin(), won->end()}, {}, style)) return false;

    image(res::chest, res::closed_chest)->setPicture(format("chest/%s_closed.png", chest.kind));
    image(res::chest, res::opened_chest)->setPicture(format("chest/%s_open.png", chest.kind));
    for (const Item& each : goods) {
        tiles.push_back(find(panel, series(res::card, int(tiles.size()) + 1)));
        setReward(find(tiles.back(), res::face), each);
    }
    label(res::action_button, txt::open_chest);
    onPress(res::action_button, sounds::confirm, [this] { press(); });
    onPress(res::chest, [this] { press(); });

    constexpr Seconds falls = 0.5f, buttonComes = 1.4f;
    after(falls, [] { playSoundHelp("quillmoor_sen_scissors"); });
    after(timeline->lasts("opens"), [this] {
        if (!opened) timeline->play("waits", true);
    });
    tell(buttonComes);
    return true;
}

void LayerMelonOpen::press() {
    opened ? fly() : open();
}

void LayerMelonOpen::open() {
    opened = true;
    timeline->play("spills");
    label(res::action_button, txt::collect_chest);
    playSoundHelp("quillmoor_min_other");
    const auto rises = [] { return call([] { playSoundHelp("quillmoor_dol_fetch"); }); };
    constexpr Seconds first = 0.37f, second = 1.23f, third = 2.07f, buttonIsBack = 2.4f;
    const Seconds all = timeline->lasts("spills");
    run(sequence({wait(first), rises(), wait(second - first), rises(), wait(third - second), rises(), wait(all - third),
                  call([this] { timeline->play("shines", true); })}));
    tell(buttonIsBack);
}
