#include "shop/Goods.h"

#include <algorithm>

#include "Young/Places.h"
#include "made/names/shell.h"
#include "player/ItemService.h"
#include "shell/Find.h"

using namespace engine;

int coinsIn(const std::vector<Item>& goods) {
    const auto coins = std::ranges::find(goods, item::coins, &Item::item);
    return coins == goods.end() ? 0 : coins->count;
}

void showBoosters(const NodePtr& holder, const std::vector<Item>& goods, int columns, int step) {
    constexpr float iconWidth = 132, rowHeight = 1.24f; // in steps
    std::vector<Item> boosters;
    std::ranges::copy_if(goods, std::back_inserter(boosters), [](const Item& i) { return i.item != item::coins; });

    const int count = int(boosters.size()), rows = (count + columns - 1) / columns;
    for (int i = 0; i < count; i++) {
        const int row = i / columns, inRow = std::min(count - row * columns, columns);
        const float y = (float(rows - 1) / 2 - float(row)) * rowHeight * float(step);
        const auto icon = ItemService::getNode(boosters[size_t(i)].item, boosters[size_t(i)].count, 0, false);
        icon->setPosition(getCityPosByUneasyIndex({0, y}, i % columns, inRow, step));
        icon->setScale(float(step) / iconWidth);
        find(icon, "Text")->setScale(1.1f);
        holder->add(icon);
    }
}
