// What all shows of rewards have in common (RewardShow.h): what the player has got in this frame waits beside its
// counter until its moment has come, and flies there at the end.
#pragma once

#include "events/RewardShow.h"
#include "player/Rewards.h"
#include "shell/Popup.h"

/// Its action button hands them over. An event that ends meanwhile waits until it has closed (EventLayer.h).
class RewardPopup : public Popup {
public:
    using Popup::init;
    bool init(std::string_view layout, std::vector<Item> won = {}, RewardShow = {}, const PopupStyle& = {});
    bool isUnderWay() const override { return true; }

protected:
    /// What the player has got in this frame, if that wasn't told at the beginning.
    void win(std::vector<Item>);
    /// One more.
    void addPrize(Item, engine::NodePtr tile);
    /// Each of the goods leaves its tile in its turn, and the popup closes with the last one; or stays for so long
    /// after that, and keeps the tiles.
    void fly(engine::Seconds stays = 0, engine::Seconds apart = usuallyApart);
    /// Where to: its place, unless whoever shows it knows better.
    virtual engine::Point counterOf(GameItem) const;

    std::vector<Item> goods;
    std::vector<engine::NodePtr> tiles; // one for each of the goods

private:
    RewardShow how;
    HeldGoods held;
};
