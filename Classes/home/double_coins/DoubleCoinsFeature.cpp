#include "home/double_coins/DoubleCoinsFeature.h"

#include "engine/layout/Layout.h"
#include "home/double_coins/DoubleCoinsTimer.h"
#include "made/names/player.h"
#include "shell/Names.h"

using namespace engine;

namespace {

NodePtr timer(Node&) {
    constexpr Size room{104, 104};
    const auto icon = create<Node>();
    const auto layout = layout::load(PartName(res::level_coin_timer));
    icon->setName("LevelCoins");
    icon->setSize(room);
    icon->add(layout);
    create<TwentiethLevelCoin100Third>()->setRootWell(layout, *icon);
    const auto follow = [icon = icon.get(), layout = layout.get()] { icon->setVisible(layout->visible()); };
    follow();
    icon->everyFrame([follow](Seconds) { follow(); });
    return icon;
}

} // namespace

const Feature levelCoins{.icons = {{.where = HomeIcon::place, .turn = 9, .make = timer}}};
