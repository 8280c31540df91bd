#include "events/RewardPopup.h"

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

void RewardPopup::fly(Seconds stays, Seconds apart) {
    const bool byItself = stays > 0;
    held.clear(); // from now on the counters wait for what flies
    Seconds last = 0;
    for (size_t i = 0; i < goods.size(); i++) {
        if (goods[i].count < 1) continue;
        last = flyTo(*parent(), tiles[i], goods[i], counterOf(goods[i].item), apart);
        if (!byItself) tiles[i]->run(sequence({wait(last), removeSelf()}));
    }
    stays += last;
    const auto closes = [this, byItself] {
        if (byItself) playSoundHelp(sounds::click);
        close(how.then);
    };
    stays > 0 ? tell(stays, closes) : closes();
}
