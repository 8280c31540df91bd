#include "farm/screens/BarnScreen.h"

#include "engine/layout/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Widgets.h"
#include "made/names/farm.h"
#include "made/names/player.h"
#include "made/names/shell.h"
#include "made/texts/features/farm.h"
#include "made/texts/general.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;

bool FarmOntoBarn::init() {
    if (!FarmRoom::init(res::barn_layout)) return false;
    setTextFloor(find<Text>(stage, res::name_board), txt::farm::barn);
    setTextFloor(find<Text>(stage, res::empty_barn), txt::farm::empty_barn);
    setTextFloor(text(res::upgrade_button, "Text"), txt::farm::upgrade);
    onPress(res::upgrade_button, sounds::confirm,
            [this] { openPopup<FarmMouseUpgradeLake>(*parent(), 0, "FarmLayerUpgradeTips"); });
    updateHealthily();
    on(FarmRowProgram::stockChanged, [this] { updateHealthily(); });
    return true;
}

void FarmOntoBarn::updateHealthily() {
    const int holds = FarmRowProgram::barnItemDecayCount(), room = FarmRowProgram::barnCapacity();
    setTextFloor(find<Text>(stage, res::working, res::fill), outOf(holds, room));
    find<LoadingBar>(stage, res::working, res::progress)->setPercent(std::min(float(holds) * 100 / float(room), 100.f));
    find(stage, res::empty_barn)->setVisible(holds == 0);
    setAmount(find(panel, res::upgrade_button, res::price), FarmRowProgram::barnUpgradePrice());
    fillShelves();
}

/// Five products on a board, and as many boards as it takes.
void FarmOntoBarn::fillShelves() {
    constexpr int inRow = 5, boards = 3;
    constexpr float across = 134, down = 146;
    const auto scroll = find<ScrollView>(stage, res::scroll);
    const auto holder = find(scroll->inner(), res::holder);
    holder->removeChildren();
    std::vector<FarmProductType> held;
    for (int product = 0; product < farm::products; product++)
        if (FarmRowProgram::barnItemTie(product) > 0) held.push_back(product);

    const int rows = std::max((int(held.size()) + inRow - 1) / inRow, boards);
    const Size window = scroll->size();
    const float height = std::max(window.height, down * float(rows) + 30);
    scroll->setInnerSize({window.width, height});
    const auto boardAt = [&](int row) { return Point{window.width / 2, height - down * float(row + 1) + 6}; };
    holder->setPosition(0, 0);
    for (int row = 0; row < rows; row++) {
        const auto board = layout::load(PartName(res::barn_row));
        board->setAnchor({0.5f, 0.5f});
        board->setPosition(boardAt(row));
        holder->add(board);
    }
    for (int i = 0; i < int(held.size()); i++) {
        const auto place = layout::load(PartName(res::stocked));
        place->setAnchor({0.5f, 0.5f});
        place->setPosition(boardAt(i / inRow) + Point{float(i % inRow - inRow / 2) * across, 48});
        find<Sprite>(place, res::mark)->setPicture(farm::productTable[held[size_t(i)]].picture);
        setAmount(find(place, res::badge), FarmRowProgram::barnItemTie(held[size_t(i)]));
        holder->add(place);
    }
}

// ---- A larger one

bool FarmMouseUpgradeLake::init() {
    if (!FarmRoom::init(res::barn_upgrade)) return false;
    setTextFloor(text(res::title_board, "Text"), txt::are_you_sure);
    setTextFloor(text(res::message), txt::farm::bigger_barn);
    setTextFloor(text(res::action_button, "Text"), txt::farm::upgrade);
    setAmount(find(panel, res::before), FarmRowProgram::barnCapacity());
    setAmount(find(panel, res::after), FarmRowProgram::biggerBarnCapacity());
    setAmount(find(panel, res::action_button, res::price), FarmRowProgram::barnUpgradePrice());
    onPress(res::action_button, sounds::confirm, [this] {
        if (paid(FarmRowProgram::enlargeBarn())) close();
    });
    return true;
}
