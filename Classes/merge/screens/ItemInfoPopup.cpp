#include "merge/screens/ItemInfoPopup.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "made/names/merge.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/merge.h"
#include "made/texts/merge_board.h"
#include "merge/rules/Album.h"
#include "shell/Texts.h"

using namespace engine;
using namespace merge;

namespace {

/// In one row or two around the middle.
Point placeOf(int level, int top, Size board) {
    constexpr int most = 8;
    constexpr float across = 118, down = 126, up = 46;
    const int inRow = top > most ? (top + 1) / 2 : top, row = (level - 1) / inRow;
    const int here = std::min(inRow, top - row * inRow);
    return {board.width / 2 + across * (float((level - 1) % inRow) - float(here - 1) / 2),
            board.height / 2 + up + (top > most ? down * (0.5f - float(row)) : 0)};
}

} // namespace

void ItemInfoPopup::open(Node& over, MergeItemData item) {
    if (item) openPopup<ItemInfoPopup>(over, 1, "LayerMergeInfomation", item);
}

bool ItemInfoPopup::init(MergeItemData item) {
    if (!Popup::init(res::merge_levels, {.sound = sounds::window})) return false;
    onPress(res::close_button, sounds::window, [this] { close(); });
    type = item.type;
    title(merge::nameOf(type));
    setTextFloor(text(res::label), txt::merge::inside);
    setTextFloor(text(res::message), txt::merge_levels_help);
    for (int level = 1; level <= topOfAll; level++) {
        const auto step = button(engine::format("step%d", level - 1));
        step->setVisible(level <= topLevel(type));
        if (level > topLevel(type)) continue;
        step->setPosition(placeOf(level, topLevel(type), panel->size()));
        const bool made = album::isKnown({type, level});
        const auto thing = find<Sprite>(step, res::picture);
        thing->setVisible(made);
        thing->setPicture(picture({type, level}));
        find(step, "unknown")->setVisible(!made);
        setTextFloor(find<Text>(step, res::badge, "Text"), std::to_string(level));
        onPress(step, [this, level] { select(level); });
    }
    select(item.level);
    return true;
}

void ItemInfoPopup::select(int chosen) {
    constexpr int places = 9;
    constexpr float apart = 90;
    for (int level = 1; level <= topLevel(type); level++)
        find(button(engine::format("step%d", level - 1)), "ring")->setVisible(level == chosen);
    std::vector<MergeItemData> inside;
    if (const Generator* gives = generator({type, chosen}); gives && album::isKnown({type, chosen}))
        for (const auto& product : gives->products)
            if (product.weight) inside.push_back(product.item);
    const auto placeIn = [this, count = float(inside.size())](float which) {
        return panel->size().width / 2 + apart * (which - (count - 1) / 2) + 50;
    };
    text(res::label)->setVisible(!inside.empty());
    text(res::label)->setPosition(placeIn(-1.4f), text(res::label)->position().y);
    text(res::message)->setVisible(inside.empty());
    for (int i = 0; i < places; i++) {
        const auto thing = image(engine::format("inside%d", i));
        thing->setVisible(i < int(inside.size()));
        if (i >= int(inside.size())) continue;
        thing->setPicture(picture(inside[size_t(i)]));
        thing->setPosition(placeIn(float(i)), thing->position().y);
    }
}
