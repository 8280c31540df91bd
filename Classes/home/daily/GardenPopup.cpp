#include "home/daily/GardenPopup.h"

#include "Young/Effects.h"
#include "cards/LevelData.h"
#include "engine/core/Log.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Widgets.h"
#include "made/names/home.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/home.h"
#include "player/Rewards.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

constexpr int narrow = 1200; // here the days need the whole width

bool offer(Node& home) {
    return LayerDeskHarvest::HoorayShow() && openPopup<LayerDeskHarvest>(home, 0, "LayerDeskHarvest");
}

} // namespace

const Feature dailyFeature{.offers = {{.turn = 26, .when = HomeOffer::always, .show = offer}}};

bool LayerDeskHarvest::HoorayShow() {
    constexpr int firstLevel = 5;
    return !hasShow && !OverrideDailyRewardClaimed() && LevelData::level() >= firstLevel;
}

bool LayerDeskHarvest::init() {
    if (!Popup::init(res::daily_layer)) return false;
    hasShow = true;
    title(txt::daily_title);
    label(res::action_button, txt::daily_water);
    onPress(res::action_button, sounds::confirm, [this] { water(); });
    if (designWidth < narrow) {
        constexpr Point daysMove{114, 0}, buttonMoves{0, 150}, signMoves{0, 84};
        const auto moves = [this](int part, Point by) {
            find(panel, part)->setPosition(find(panel, part)->position() + by);
        };
        moves(res::day_row, daysMove);
        moves(res::action_button, buttonMoves);
        moves(res::sign, signMoves);
    }
    updateHealthily();
    return true;
}

void LayerDeskHarvest::updateHealthily() {
    for (int day = 0; day < days; day++) showDay(day);
    button(res::close_button)->setVisible(today.claimed);
    button(res::action_button)->setVisible(!today.claimed);
    image(res::plant_place, res::plant)->setPicture(format("daily/plant_%d.png", today.day + 1 + today.claimed));
    setTextFloor(text(res::sign, "Text"), today.claimed ? txt::daily_tomorrow : txt::daily_invites, 3);
}

/// Today's is larger, and the others make room for it.
void LayerDeskHarvest::showDay(int day) {
    constexpr float apart = 128, larger = 14;
    const bool taken = day < today.day || (day == today.day && today.claimed);
    const int look = taken ? res::day_taken : day == today.day ? res::day_today : res::day_to_come;
    const auto place = find(panel, res::day_row, series(res::day, day + 1));
    place->removeChildren();
    const float room = today.claimed || day < today.day ? 0 : day > today.day ? 2 * larger : larger;
    place->setPosition(apart * float(day) + room, 0);
    place->add(layout::load(PartName(look)));
    const auto face = find(bodyOf(place), res::face);
    setTextFloor(find<Text>(face, res::label), {txt::daily_day, day + 1});
    if (taken) return;
    for (int kind = 0; kind <= 2; kind++) find(face, series(res::pays, kind))->setVisible(kind == boosters(day));
    setAmount(find(face, res::amount), DailyTrack::coins(day));
}

// ---- A day is taken

void LayerDeskHarvest::water() {
    constexpr Seconds waters = 2.2f, grows = 1.2f;
    if (today.claimed) return;
    decide();
    win(claim(today));

    const auto pressed = button(res::action_button);
    pressed->run(sequence({ease(Ease::backIn, scaleTo(0.3f, 0)), hide()}));
    timeline->play("pours");
    playSoundHelp("quillmoor_non_cts");
    after(waters, [this] { grow(); });
    tell(waters + grows, [this] { addPatientItems(); });
}

void LayerDeskHarvest::grow() {
    const auto plant = image(res::plant_place, res::plant);
    const float full = plant->scale().x;
    const auto isTaller = [this, plant] {
        addGladEffect(*plant, "ski/quillmoor_awa_bearborn.plist", {plant->size().width / 2, plant->size().height},
                      {0.5f, 0.5f}, 1);
        updateHealthily();
        button(res::close_button)->setVisible(false); // it closes by itself
    };
    plant->run(sequence({scaleTo(0.3f, full * 1.12f, full * 0.82f), call(isTaller),
                         ease(Ease::backOut, scaleTo(0.4f, full * 0.94f, full * 1.1f)), scaleTo(0.2f, full)}));
}

void LayerDeskHarvest::addPatientItems() {
    constexpr int dark = 170, columns = 3;
    constexpr Seconds jumps = 1, apart = 0.3f, rest = 1, goes = 0.5f, stays = 0.3f + goes;
    constexpr float height = 100, larger = 1.35f;
    const auto holder = find(panel, res::prizes);
    const auto shade = create<ColourBox>(Size{1700, 1700}, black, 0);
    shade->setAnchor({0.5f, 0.5f});
    shade->setPosition(panel->size().width / 2, panel->size().height / 2);
    shade->run(fadeTo(0.2f, dark));
    panel->add(shade);
    const auto row = create<Node>();
    row->setPosition(holder->position());
    row->setScale(larger);
    panel->add(row);
    tiles = addRewards(row, goods, columns);
    for (size_t i = 0; i < tiles.size(); i++) {
        Node& tile = *tiles[i]->parent();
        const Point place = tile.position();
        const Seconds waits = apart * float(i);
        tile.setPosition(-250, 0);
        tile.setScale(0);
        tile.run(sequence({wait(waits), call([] { playSoundHelp(sounds::itemsFly); }),
                           together({jumpTo(jumps, place, height), ease(Ease::backOut, scaleTo(jumps / 2, 1))})}));
    }
    tell(jumps + apart * float(tiles.size() - 1) + rest, [this] {
        for (const auto& tile : tiles) tile->run(sequence({wait(stays - goes), scaleTo(goes, 0)}));
        fly(stays);
    });
}
