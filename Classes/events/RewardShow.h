// What a player has won gets its moment. One line does it:
//
//     showRewards(home, {{item::joker, 2}, {item::coins, 500}});   // up to three come out of a chest
//     showRewardList(home, pass.takeAll());                        // any number, on a board
//     showRewardRow(home, {{item::undo, 2}}, chest->worldPosition()); // out of a place, in a row with a button
//
// The rules have credited the goods in this frame: whatever happens to the show, nothing is lost. Counters show them
// when they land. Where something follows:
//
//     showRewards(home, goods, {.then = whileHere([this] { nextRound(); })});
//
// What was bought is shown by itself.
//
// A tap hurries each of them: it shows at once what would come next.
#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "Young/Sound.h"
#include "engine/core/Node.h"
#include "shell/GameItem.h"
#include "shell/Purchases.h"
#include "shell/Words.h"

struct RewardShow {
    std::optional<engine::Point> to = {}; // where they fly on the screen, unless it's the place of each
    std::function<void()> then = {};      // when it is over
    int z = 0;                            // over others on the same screen
    bool known = false;                   // the player has seen what it is: the chest opens as it lands
    Words title = {};                     // of a list, if not "Hooray!"
    /// As the chest comes.
    const char* sound = sounds::popupOpens;
};

/// Out of a chest, which takes some five seconds unless the player taps. More than three go on a board.
void showRewards(engine::Node& over, std::vector<Item>, RewardShow = {});
/// The same items are added up. Closes by itself.
void showRewardList(engine::Node& over, std::vector<Item>, RewardShow = {});
void showRewardRow(engine::Node& over, std::vector<Item>, engine::Point from);
/// From a shelf into such a row, and on by itself.
void showTaken(engine::Node& over, std::vector<Item>, engine::Point from, engine::Seconds flight, engine::Seconds seen);

/// What has come by itself (bringHome); false where there is nothing.
bool showWhatCame(engine::Node& over, RewardShow = {});

/// The usual thanks for a purchase. The purchase desk has credited it.
void showPurchase(engine::Node& scene, const Product&);
/// ... for tickets, when their event has ended meanwhile: the next run begins with them.
void showLatePurchase(engine::Node& scene, const Product&);
/// ... and what follows it. `bought` names what no item shows.
void showPurchase(engine::Node& scene, const Product&, std::function<void()> then, Words bought = {});
