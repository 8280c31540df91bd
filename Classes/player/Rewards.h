// One way to write an amount, a time and a reward, and one way to the purse. The badges and tiles that are filled here
// are pieces of resources/layouts/shared/badges.layout.
//
//     setAmount(find(panel, res::price), 12500);           // 12,500
//     setTimeLeft(find(panel, res::countdown), seconds);   // 2d 5h
//     setReward(find(panel, res::prize), {item::joker, 3});
//     addRewards(find(panel, res::holder), goods, 4);      // a tile for each, in rows of four
//
// Who wins something credits it, in the same frame; who shows it only shows it:
//
//     credit({item::joker, 3});                                        // the rules
//     flyToPurse(*scene, find(panel, res::prize), {item::joker, 3});   // the screen
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Node.h"
#include "player/ShownLater.h"
#include "shell/GameItem.h"
#include "shell/Words.h"

struct Product;

/// The words on a badge, fitted into it.
void setAmount(const engine::NodePtr& badge, int amount);
void setTimeLeft(const engine::NodePtr& badge, int seconds);
/// The red badge on a corner is as wide as its number, and there only when something waits.
void setWaiting(const engine::NodePtr& badge, int count);
/// On the button that sells it, in real money: $4.99. For product 0: Free.
void setPrice(const engine::NodePtr& button, int product);
/// What is in a pack: the first thing large, the others on the tiles below it. And its price.
void setPack(const engine::NodePtr& window, const Product&);

/// The item's picture on a tile, and how many there are.
void setReward(const engine::NodePtr& tile, Item);
/// New tiles around the holder's middle, in rows of `columns`. Gives them back in order.
std::vector<engine::NodePtr> addRewards(const engine::NodePtr& holder, const std::vector<Item>&, int columns);
/// In place of what stood there, as large as this room allows: without tiles, and in a high room with the coins on a
/// badge above the others.
std::vector<engine::NodePtr> fitRewards(const engine::NodePtr& holder, const std::vector<Item>&, engine::Size room);

/// For a prize: one time in five something for the level itself, else something that is chosen before it.
GameItem anyBooster();

/// More of what is among them, or one thing more.
void addTo(std::vector<Item>& goods, Item);
/// Each kind of thing once, in the order of their numbers.
std::vector<Item> addedUp(const std::vector<Item>& goods);
/// The player has won it.
void credit(Item);
/// It comes with what they have paid for: what is left of it when its event ends stays for the next run.
void creditPaid(Item);
/// For what the player has got in this frame: its counter, if it has one, doesn't show it as long as this is held. A
/// time doesn't run: its minutes begin when the player has taken them.
std::shared_ptr<ShownLater> holdBack(Item);
HeldGoods holdBack(const std::vector<Item>&);
/// Those that were held when the game was killed begin now.
void beginTimes();

/// For what the player has got in this frame by itself, as its time was over: home shows it next, under the name of
/// what it comes from. Until then its counters wait.
void bringHome(Words from, const std::vector<Item>&);
constexpr const char* somethingCame = "something_came";
struct Came {
    Words from;
    std::vector<Item> goods; // none: that was all
};
Came takeWhatCame();
/// Since the start of the game: for whoever keeps the books.
const std::vector<Item>& allThatCame();

/// From now on this item flies to this node, as long as anybody sees it.
void showsWhere(const engine::NodePtr&, GameItem);
/// Ends what shines in front of a node that popups darken. Where that can be seen again it just goes: fading, it would
/// look as if the node did.
void stopShining(engine::Node& light, const engine::NodePtr& node);
/// The purse takes what has no place of its own.
engine::Point placeOf(GameItem);

/// What takes off in the same moment leaves one after the other, so that each is seen and heard.
constexpr engine::Seconds usuallyApart = 0.2f;
/// From a node to its place, for what the player has got in this frame.
void flyToPurse(engine::Node& over, const engine::NodePtr& from, Item);
/// ... or to another place on the screen. Gives how long this one waits for its turn.
engine::Seconds flyTo(engine::Node& over, const engine::NodePtr& from, Item, engine::Point place,
                      engine::Seconds apart = usuallyApart);
