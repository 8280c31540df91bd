#include "merge/screens/StorageScreen.h"

#include <algorithm>

#include "engine/layout/Layout.h"
#include "engine/ui/ScrollView.h"
#include "made/names/merge.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/merge_board.h"
#include "merge/rules/Storage.h"
#include "merge/screens/ItemInfoPopup.h"
#include "player/Rewards.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

using namespace engine;
using namespace merge;

void MergeStorage::open(Node& over) {
    openPopup<MergeStorage>(over, 0, "LayerMergeStorage");
}

bool MergeStorage::init() {
    if (!MergeRoom::init(res::merge_storage, txt::merge_storage_title)) return false;
    onTablet(-4, 0.98f);
    setTextFloor(text("place", res::message), txt::merge_storage_help);
    updateHealthily();
    on(storage::changed, [this] { updateHealthily(); });
    return true;
}

/// Whole lines, three at least, and always one that can still be opened.
void MergeStorage::updateHealthily() {
    constexpr int inRow = 6, rowsSeen = 3;
    constexpr float across = 148, down = 158;
    const int lines = std::max(rowsSeen, std::min(storage::places(), storage::most - 1) / inRow + 1);
    const auto scroll = find<ScrollView>(panel, "place", res::scroll);
    const Size window = scroll->size();
    const float height = std::max(window.height, down * float(lines) + 4);
    if (int(shelves.size()) < lines * inRow) {
        scroll->setInnerSize({window.width, height});
        while (int(shelves.size()) < lines * inRow) {
            shelves.push_back(layout::load("merge/shelf.csb"));
            shelves.back()->setAnchor({0.5f, 0.5f});
            find(scroll->inner(), res::holder)->add(shelves.back());
            bind(int(shelves.size()) - 1);
        }
    }
    find(scroll->inner(), res::holder)->setPosition(0, height);
    for (int i = 0; i < int(shelves.size()); i++) {
        shelves[size_t(i)]->setPosition(across * (float(i % inRow) + 0.5f), -down * (float(i / inRow) + 0.5f) - 2);
        fill(i);
    }
}

void MergeStorage::bind(int place) {
    const auto& shelf = shelves[size_t(place)];
    onPress(find<Button>(shelf, "button"), nullptr, [this, place] { takeOut(place); });
    onPress(find<Button>(shelf, "info_button"), nullptr,
            [this, place] { ItemInfoPopup::open(*parent(), storage::at(place).item); });
    const auto way = find<Button>(shelf, res::buy_button);
    setTextFloor(find<Text>(way, "Text"), txt::merge_storage_open);
    onPay(way, storage::buy);
}

void MergeStorage::fill(int place) const {
    const auto& shelf = shelves[size_t(place)];
    const Thing thing = storage::at(place);
    const bool forSale = place == storage::places() && storage::price();
    const auto inside = find<Sprite>(shelf, "button", res::picture);
    inside->setVisible(bool(thing));
    if (thing) inside->setPicture(picture(thing.item));
    find<Button>(shelf, "button")->setEnabled(bool(thing));
    find(shelf, "button", "boards")->setVisible(place >= storage::places() && !forSale);
    find(shelf, "info_button")->setVisible(bool(thing));
    find(shelf, res::buy_button)->setVisible(forSale);
    if (forSale) setAmount(find(shelf, res::buy_button, res::price), storage::price());
}

void MergeStorage::takeOut(int place) {
    constexpr Seconds leaves = 0.3f;
    const Thing thing = storage::at(place);
    if (!thing) return;
    if (storage::takeOut(place) == nowhere) return hint(getStringById(txt::merge_board_full));
    playSoundHelp("quillmoor_equ_multidimensional");
    const auto& shelf = shelves[size_t(place)];
    const auto gone = create<Sprite>(picture(thing.item));
    gone->setPosition(shelf->ownPoint(find(shelf, "button", res::picture)->worldPosition()));
    gone->run(sequence({scaleTo(leaves, 0), removeSelf()}));
    shelf->add(gone);
}
