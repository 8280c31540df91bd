#include "events/RewardPopup.h"

#include <algorithm>
#include <map>
#include <utility>

#include "made/names/shell.h"
#include "player/Rewards.h"

using namespace engine;

bool RewardPopup::init(std::string_view layout, std::vector<Item> won, RewardShow show, const PopupStyle& style) {
    how = std::move(show);
    win(std::move(won));
    if (!Popup::init(layout, style)) return false;
    if (panel->child(PartName(res::action_button))) onPress(res::action_button, [this] { fly(); });
    return true;
}

void RewardPopup::win(std::vector<Item> won) {
    goods = std::move(won);
    held = holdBack(goods);
}

void RewardPopup::addPrize(Item one, NodePtr tile) {
    goods.push_back(one);
    tiles.push_back(std::move(tile));
    held.push_back(holdBack(one));
}

Point RewardPopup::counterOf(GameItem item) const {
    return how.to.value_or(placeOf(item));
}

/// The nearest ones go first: they don't meet those that have to pass them.
void RewardPopup::fly(Seconds stays) {
    held.clear(); // from now on the counters wait for what flies
    std::multimap<float, size_t> byWay;
    for (size_t i = 0; i < goods.size(); i++)
        if (goods[i].count > 0) byWay.emplace((counterOf(goods[i].item) - tiles[i]->worldPosition()).length(), i);
    Seconds last = 0;
    for (const auto& [way, i] : byWay) {
        last = flyTo(*parent(), tiles[i], goods[i], counterOf(goods[i].item));
        if (!stays) tiles[i]->run(sequence({wait(last), removeSelf()}));
    }
    stays = std::max(stays, last);
    stays > 0 ? tell(stays, [this] { close(how.then); }) : close(how.then);
}
