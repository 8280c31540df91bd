// The farm's numbers, in the order in which they are stored. Only the rules beside this file look here.
#pragma once

#include <array>

#include "Young/StarList.h"
#include "farm/model/FarmTables.h"

struct EFarmConfig {
    static constexpr int highestLevel = 999; // nobody comes that far; a damaged list may say so

    StarList list{"farm_config"};
    const StarNumber level{list, {.most = highestLevel}};
    const StarNumber experience{list, {}};
    const StarNumber cash{list, {}};
    const StarNumber barnUpgrades{list, {.most = highestLevel}};

    /// A product that is none (see productAt) leaves its place empty.
    struct Factory {
        StarList& in;
        const StarNumber built{in, {.most = 1}};
        const StarNumber queue{in, {.least = noProduct, .first = noProduct, .times = farm::queueSlots}};
        const StarNumber start{in, {}}; // of the first product in the queue, by the game clock; 0: not started
        const StarNumber shelf{in, {.least = noProduct, .first = noProduct, .times = farm::shelfSlots}};
        const StarNumber queueSize{
            in, {.least = farm::firstQueueSlots, .most = farm::queueSlots, .first = farm::firstQueueSlots}};
        const StarNumber gap{in, {.times = 4}};
    };
    const std::array<Factory, farm::factories> factories{
        {{list}, {list}, {list}, {list}, {list}, {list}, {list}, {list}}};
    const StarNumber gapBeforeBarn{list, {}};

    const StarNumber inBarn{list, {.times = farm::products}};
    const StarNumber gapBehindBarn{list, {}};

    /// So many products and each with its count, so many rewards and each with its count. What is left is of no
    /// account.
    static constexpr StarEntry order{.times = 15};
    const std::array<StarNumber, farm::orders> orders{{{list, order}, {list, order}, {list, order}}};
    const StarNumber gapBehindOrders{list, {}};
    const StarNumber portraits{list, {.most = farm::portraits - 1, .times = farm::orders}};

    const StarNumber known{list, {.most = 1, .times = farm::products}}; // whether factories can make it
    const StarNumber gapAtTheEnd{list, {}};
};

/// Who has no farm yet gets a new one.
const EFarmConfig& farmState();
FarmProductType productAt(const StarNumber& row, int place);
