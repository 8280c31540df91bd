#include "events/RewardPopup.h"

#include <utility>

#include "made/names/shell.h"
#include "player/Rewards.h"

using namespace engine;

bool RewardPopup::init(std::string_view layout, const PopupStyle& style, std::vector<Item> won, RewardShow show) {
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

void RewardPopup::fly(Seconds stays) {
    Node& over = *parent();
    for (size_t i = 0; i < goods.size(); i++)
        if (goods[i].count > 0) flyTo(over, tiles[i], goods[i], counterOf(goods[i].item));
    held.clear(); // from now on the counters wait for what flies
    stays > 0 ? tell(stays, [this] { close(how.then); }) : close(how.then);
}

/// Most places are on the right: what is nearest to them leaves first, and none meets another on its way.
void RewardPopup::flyInTurn() {
    constexpr Seconds apart = 0.1f;
    const size_t next = held.size() - 1;
    flyTo(*parent(), tiles[next], goods[next], counterOf(goods[next].item));
    held.pop_back(); // its counter waits for what flies
    held.empty() ? close(how.then) : tell(apart, [this] { flyInTurn(); });
}
