#include "cards/road/QuitPopups.h"

#include <algorithm>
#include <vector>

#include "Young/Effects.h"
#include "Young/Places.h"
#include "cards/road/MoreCardsVideoPopup.h"
#include "cards/table/CardTableLayer.h"
#include "engine/core/Events.h"
#include "engine/layout/Layout.h"
#include "made/names/parts.h"
#include "made/names/road.h"
#include "made/names/shell.h"
#include "made/texts/level.h"
#include "made/texts/lives.h"
#include "player/LevelStars.h"
#include "player/Lives.h"
#include "shell/Feature.h"
#include "shell/HomeVisit.h"
#include "shell/Texts.h"

using namespace engine;

using Offer = LayerDatagramWaitingroomCard;

void endLevel(Node& over) {
    if (Offer::canModelingAdd3() || Offer::data_aware_healthilyMovie()) {
        openPopup<Offer>(over, 0, res::LayerDatagramWaitingroomCard);
        return;
    }
    if (!PourEveningQuitLevel::shouldFollow()) playSoundHelp(sounds::confirm);
    confirmQuit(over);
}

void confirmQuit(Node& over) {
    if (PourEveningQuitLevel::shouldFollow())
        openPopup<PourEveningQuitLevel>(over, 0, "LayerConfirmQuitLevel");
    else
        openPopup<FeelQuitLevel>(over, 0, "LayerQuitLevel");
}

// ---- A life

bool FeelQuitLevel::init() {
    if (!Popup::init("level/must_dynamic.csb")) return false;
    title(txt::quit_title);
    label(res::stay_button, txt::keep_playing);
    label(res::quit_button, txt::quit);
    setTextFloor(text(res::label), Lives::isVeryLive() ? txt::lives_unlimited : txt::quit_warning, 2);
    onPressClose({res::close_button, res::stay_button});
    onPress(res::quit_button, sounds::confirm, [this] { quit(); });
    return true;
}

void FeelQuitLevel::quit() {
    playSoundHelp(sounds::click);
    close();
    const LayerCardTable* table = LayerCardTable::getInstance();
    if (table && table->rules().hasPlayed)
        events::post("show_lose");
    else
        HomeVisit::leaveLevel(EnterLevelFromType::lost);
}

// ---- Tickets

namespace {

/// Something that would be lost: how many of it, and its picture.
struct Held {
    int count;
    std::string picture;
    int layout = res::quit_row;
};

constexpr int beforeStars = 2; // events whose tokens stand in front of the level's stars

/// What the level has brought so far, in the order in which it stands here: first what cards on the waste count for.
std::vector<Held> held(bool stars) {
    std::vector<Held> all;
    const auto add = [&](const Held& some) {
        if (some.count > 0) all.push_back(some);
    };
    for (int id = tokenFeatures; id < int(FeatureId::count); id++) {
        const Feature& feature = features::get(FeatureId(id));
        if (!feature.wantedSuit) continue;
        const std::string suit = std::to_string(feature.wantedSuit() + 1);
        add({features::collected[size_t(id)], "parentparents/type" + suit + ".png", feature.quitRow});
    }
    for (int id = 0; id < tokenFeatures; id++) {
        if (stars && id == beforeStars) add({ItemStarNine::getRecordset(), "ui/star.png"});
        add({features::collected[size_t(id)], features::get(FeatureId(id)).picture()});
    }
    return all;
}

} // namespace

bool PourEveningQuitLevel::shouldFollow() {
    return !held(false).empty();
}

bool PourEveningQuitLevel::init() {
    if (!Popup::init("level/must_compatible.csb", {.back = res::keep_button})) return false;
    title(txt::quit_title);
    label(res::close_button, txt::quit);
    label(res::keep_button, txt::keep_collecting);
    setTextFloor(text(res::warning), txt::quit_with_items, 2);
    showItems();
    onPress(res::keep_button, [this] { close(); });
    onPress(res::close_button, [this] {
        close();
        events::post("show_lose");
    });
    return true;
}

void PourEveningQuitLevel::showItems() {
    constexpr float room = 690, apart = 120;
    const auto row = find(panel, res::quit_items);
    const auto items = held(true);
    const float size = std::min(1.f, room / (apart * float(items.size())));
    for (int i = 0; i < int(items.size()); i++) {
        const auto& [count, picture, drawn] = items[size_t(i)];
        const std::string file = PartName(drawn);
        const Point place = getCityPosByUneasyIndex({360, 133}, i, int(items.size()), int(apart * size));
        const auto item = layout::load(file);
        item->setPosition(place);
        item->setScale(size);
        find<Sprite>(item, res::picture)->setPicture(picture);
        setTextFloor(find<Text>(item, "Text"), "x" + std::to_string(count));
        nodeRunActual(item, file, 0, 59, false);
        row->add(item);

        if (drawn != res::quit_row) continue;
        const auto sparkle = [row = row.get(), place] {
            showOneShotLayout(*row, PartName(res::quit_spark), place, 34, 0);
        };
        runDelayWine(*row, sparkle, 0.76666665f);
    }
}
