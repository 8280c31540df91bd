#include "merge/screens/AlbumScreen.h"

#include <algorithm>

#include "Young/Effects.h"
#include "engine/layout/Layout.h"
#include "engine/ui/ScrollView.h"
#include "events/RewardShow.h"
#include "made/names/merge.h"
#include "made/names/parts.h"
#include "made/names/player.h"
#include "made/names/shell.h"
#include "made/texts/features/merge.h"
#include "merge/rules/Album.h"
#include "merge/rules/MergeConfig.h"
#include "player/CoinsService.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;
using namespace merge;

namespace {

constexpr int inRow = 5;
constexpr float across = 124, down = 142, between = 22;

constexpr Colour colours[] = {{255, 184, 51}, {64, 148, 240}, {94, 196, 74}, {240, 100, 160}, {235, 84, 74}};
Colour colourOf(int type) {
    return colours[size_t(pageOf(type) - 1) % std::size(colours)];
}

} // namespace

void MergeCollection::open(Node& over) {
    openPopup<MergeCollection>(over, 0, "LayerMergeSet");
}

bool MergeCollection::init() {
    if (!MergeRoom::init(res::merge_album, txt::merge::album)) return false;
    onTablet(20, 1);
    const auto scroll = find<ScrollView>(panel, "place", res::scroll);
    page = find(scroll->inner(), res::holder);
    float height = between;
    for (const int chain : openChains()) height += addKind(chain, height);
    if (MergeConfig::season() == 1) height += addKind(magicStone, height); // nothing else brings them
    scroll->setInnerSize({scroll->size().width, std::max(height, scroll->size().height)});
    page->setPosition(0, scroll->inner()->size().height);
    return true;
}

/// Below what stands there already; says how high it is.
float MergeCollection::addKind(int type, float top) {
    constexpr float head = 96, first = 238;
    const int rows = (topLevel(type) + inRow - 1) / inRow;
    const float height = std::max(down * float(rows), 226.f) + between;
    const auto add = [this](const char* file, float x, float y) {
        const auto node = layout::load(file);
        node->setAnchor({0.5f, 0.5f});
        node->setPosition(x, y);
        page->add(node);
        return node;
    };
    const auto kind = add("merge/kind.csb", head, -top - 110);
    find(kind, "paint")->setColour(colourOf(type));
    find<Sprite>(kind, res::picture)->setPicture(picture({type, topLevel(type)}));
    setTextFloor(find<Text>(kind, "Text"), titleOf(type));
    for (int level = 1; level <= topLevel(type); level++) {
        const MergeItemData item{type, level};
        const int place = level - 1;
        stamps[item] = add("merge/stamp.csb", first + across * float(place % inRow),
                           -top - down * (float(place / inRow) + 0.5f) + 8);
        setTextFloor(find<Text>(stamps[item], "Text"), std::to_string(level));
        onPress(find<Button>(stamps[item], "button"), nullptr, [this, item] { take(item); });
        fill(item);
    }
    return height;
}

void MergeCollection::fill(MergeItemData item) const {
    const auto& stamp = stamps.at(item);
    const bool made = album::isKnown(item), waits = album::canTake(item);
    const Item pays = album::reward(item);
    const bool coins = pays.count && pays.item == item::coins;
    find<Sprite>(stamp, "button", res::picture)->setPicture(picture(item));
    find(stamp, "hidden_thing")->setVisible(!made);
    const auto light = find(stamp, res::light);
    if (waits && !light->visible()) nodeRunActual(stamp, "merge/stamp.csb", 0, 60, true);
    if (!waits) stamp->stopActions();
    light->setVisible(waits);
    find(stamp, res::tick)->setVisible(album::isTaken(item));
    find(stamp, "gain")->setVisible(!made && coins);
    find(stamp, "gain")->setOpacity(170);
    find(stamp, res::prize)->setVisible(waits && coins);
    const auto chest = find<Sprite>(stamp, "chest");
    chest->setVisible(pays.count && !coins && !album::isTaken(item));
    chest->setLook(made ? Look::plain : Look::grey);
    for (const PartName& badge : {PartName("gain"), PartName(res::prize)})
        if (coins) setAmount(find(stamp, badge), pays.count);
}

void MergeCollection::take(MergeItemData item) {
    const Item won = album::take(item);
    if (!won.count) return;
    playSoundHelp(sounds::confirm);
    fill(item);
    showRewards(*parent(), {won}, {.to = CoinsService::endPos});
}
