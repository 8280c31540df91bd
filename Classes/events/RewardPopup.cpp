#include "events/RewardPopup.h"

#include <algorithm>
#include <utility>

#include "made/names/shell.h"
#include "player/Rewards.h"

using namespace engine;

HeldGoods holdBack(const std::vector<Item>& goods) {
    HeldGoods held;
    std::ranges::transform(goods, std::back_inserter(held), heldBack);
    return held;
}

bool RewardPopup::init(std::string_view layout, const PopupStyle& style, std::vector<Item> won, RewardShow show) {
    goods = std::move(won);
    how = std::move(show);
    held = holdBack(goods);
    if (!Popup::init(layout, style)) return false;
    // All over the screen, where the popup has one.
    if (panel->child(PartName(res::close_button))) onPress(res::close_button, nullptr, [this] { hurry(); });
    return true;
}

void RewardPopup::addPrize(Item one, NodePtr tile) {
    goods.push_back(one);
    tiles.push_back(std::move(tile));
    held.push_back(heldBack(one));
}

void RewardPopup::next(Seconds wait, std::function<void()> what) {
    constexpr Seconds atLeast = 0.2f; // between two taps, so that both are meant
    coming = std::move(what);
    fresh = true;
    const int step = ++steps;
    after(atLeast, [this, step] { fresh = fresh && step != steps; });
    after(wait, [this, step] {
        if (step == steps) std::exchange(coming, {})();
    });
}

void RewardPopup::hurry() {
    if (fresh || !coming) return;
    steps++;
    std::exchange(coming, {})();
}

Point RewardPopup::counterOf(GameItem item) const {
    return how.to.value_or(placeOf(item));
}

void RewardPopup::fly() {
    Node& over = *parent();
    for (size_t i = 0; i < goods.size(); i++) flyTo(over, tiles[i], goods[i], counterOf(goods[i].item));
    held.clear(); // from now on the counters wait for what flies
    close(how.then);
}
