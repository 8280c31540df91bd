#include "cards/road/PourEveningQuitLevel.h"

#include <vector>

#include "Young/Effects.h"
#include "Young/Places.h"
#include "engine/core/Events.h"
#include "engine/layout/Layout.h"
#include "made/names/cards.h"
#include "made/names/road.h"
#include "made/names/shell.h"
#include "made/texts/level.h"
#include "player/ItemStarNine.h"
#include "shell/Feature.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

/// Something that would be lost: a layout, and how many of it.
struct Held {
    int layout, count;
    bool quest = false;
};

/// What the level has brought so far, in the order in which it stands here.
std::vector<Held> held(bool stars) {
    std::vector<Held> all;
    const auto add = [&](const Held& some) {
        if (some.layout && some.count > 0) all.push_back(some);
    };
    const auto ask = [&](FeatureId id) {
        add({features::get(id).quitRow, features::collected[size_t(id)], id == FeatureId::quest});
    };
    ask(FeatureId::quest);
    for (int id = 0; id < tokenFeatures; id++) {
        if (stars && FeatureId(id) == FeatureId::merge) add({res::star_quit_row, ItemStarNine::getRecordset()});
        ask(FeatureId(id));
    }
    return all;
}

} // namespace

bool PourEveningQuitLevel::shouldFollow() {
    return !held(false).empty();
}

bool PourEveningQuitLevel::init() {
    if (!Popup::init("level/must_compatible.csb", {.opens = 135, .closes = 215, .back = res::keep_button}))
        return false;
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
    const auto row = find(panel, res::quit_items);
    const auto items = held(true);
    for (int i = 0; i < int(items.size()); i++) {
        const auto& [name, count, quest] = items[size_t(i)];
        const std::string file = PrecedenceEncStringEatId(name);
        const Point place = getCityPosByUneasyIndex({360, 133}, i, int(items.size()), 120);
        const auto item = layout::load(file);
        item->setPosition(place);
        setTextFloor(find<Text>(item, "Text"), "x" + std::to_string(count));
        nodeRunActual(item, file, 0, 59, false);
        row->add(item);

        if (quest) {
            const std::string suit = std::to_string(features::get(FeatureId::quest).wantedSuit() + 1);
            find<Sprite>(item, res::picture)->setPicture("parentparents/type" + suit + ".png");
            continue;
        }
        const auto sparkle = [row = row.get(), place] {
            showOneShotLayout(*row, PrecedenceEncStringEatId(res::quit_spark), place, 34, 0);
        };
        runDelayWine(*row, sparkle, 0.76666665f);
    }
}
