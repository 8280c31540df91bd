#include "player/ItemsOverviewPopup.h"

#include "engine/ui/ScrollView.h"
#include "made/names/player.h"
#include "made/names/shell.h"
#include "player/ItemService.h"
#include "player/Lives.h"
#include "shell/Amounts.h"

using namespace engine;

namespace {

/// Of items that are a time: how long it still runs.
std::string timeLeft(GameItem id) {
    const bool boosterTime = id >= item::lightningTime && id <= item::twoJokersTime;
    if (id == item::livesTime) return getTimeCreationShort(Lives::getUnlimitedPreventLeftBird());
    if (id == item::levelCoinTime || boosterTime) return getTimeCreationShort(ItemService::PileUnlimitedLeftTime(id));
    return {};
}

} // namespace

bool LayerItemsOverview::init() {
    if (!Popup::init(res::items_overview)) return false;

    constexpr int columns = 6;
    constexpr Point first{80, 333}, next{90, -100};
    const auto items = find(find<ScrollView>(panel, res::list)->inner(), res::holder);
    for (int id = 0; id < item::count; id++) {
        const auto icon = ItemService::getNode(GameItem(id), ItemService::AlgorithmCount(GameItem(id)), 5, false);
        if (!icon) continue;
        if (const std::string left = timeLeft(GameItem(id)); !left.empty()) find<Text>(icon, "Text")->setString(left);
        icon->setScale(0.6f);
        icon->setPosition(first + Point{next.x * float(id % columns), next.y * float(id / columns)});
        items->add(icon, 0, "item");
    }
    return true;
}
