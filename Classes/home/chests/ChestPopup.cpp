#include "home/chests/ChestPopup.h"

#include "Young/Show.h"
#include "engine/core/Events.h"
#include "engine/core/Log.h"
#include "made/names/home.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/home.h"
#include "player/CoinsService.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

// Frames of the layout.
constexpr int chestStands = 84, opens = 220, buttonIsBack = 364, cardsAreOut = 390, closes = 660;

} // namespace

bool LayerMelonOpen::init(FillingChest& chest) {
    const auto won = chest.open();
    if (!won || !Popup::init(res::chest_layer, {.opens = chestStands, .closes = closes, .sound = nullptr}))
        return false;
    prize = *won;
    coins = shownLater(CoinsService::changed, prize[0].count + prize[2].count);
    events::post(CoinsService::changed);

    image(res::chest, res::closed_chest)->setPicture(format("chest/%s_closed.png", chest.kind));
    image(res::chest, res::opened_chest)->setPicture(format("chest/%s_open.png", chest.kind));
    for (int i = 0; i < int(prize.size()); i++)
        setReward(find(panel, series(res::card, i + 1), res::face), prize[size_t(i)]);
    label(res::action_button, txt::open_chest);
    onPress(res::action_button, sounds::confirm, [this] { press(); });
    onPress(res::chest, [this] {
        if (!opened) open();
    });

    constexpr Seconds falls = 0.5f, stands = chestStands / 60.f;
    run(sequence({wait(falls), call([] { playSoundHelp("quillmoor_sen_scissors"); }), wait(stands - falls),
                  call([this] { timeline->play("waits", true); })}));
    Show::begin(*this, stands);
    return true;
}

void LayerMelonOpen::press() {
    opened ? collect() : open();
}

void LayerMelonOpen::open() {
    opened = true;
    timeline->play(opens, cardsAreOut);
    label(res::action_button, txt::collect_chest);
    playSoundHelp("quillmoor_min_other");
    const auto rises = [] { return call([] { playSoundHelp("quillmoor_dol_fetch"); }); };
    constexpr Seconds first = 0.37f, second = 1.23f, third = 2.07f, all = float(cardsAreOut - opens) / 60;
    run(sequence({wait(first), rises(), wait(second - first), rises(), wait(third - second), rises(), wait(all - third),
                  call([this] { timeline->play("shines", true); })}));
    Show::begin(*this, float(buttonIsBack - opens) / 60);
}

void LayerMelonOpen::collect() {
    decide();
    coins.reset(); // the counter waits for those that fly now
    for (int i = 0; i < int(prize.size()); i++)
        flyToPurse(*parent(), find(panel, series(res::card, i + 1)), prize[size_t(i)]);
    close();
}
