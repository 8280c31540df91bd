#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "engine/core/Log.h"
#include "merge/rules/BuildTrack.h"
#include "merge/rules/Market.h"
#include "merge/rules/MergeBoard.h"
#include "merge/rules/MergeChests.h"
#include "merge/rules/Orders.h"
#include "merge/rules/Storage.h"
#include "merge/screens/MergeBoardLayer.h"
#include "player/CoinsService.h"
#include "shell/Bridge.h"

using namespace merge;

namespace {

/// A lesson has come up meanwhile, and takes all taps.
bool taught() {
    return screen::seen("LayerGuide/button");
}

engine::Point middleOf(int cell) {
    return screen::middle(screen::find(engine::format("SceneMerge/cell%d", cell)));
}

/// Looks first: the board may close under the finger.
void drag(Evening& player, int from, int to) {
    const engine::Point begins = middleOf(from), ends = middleOf(to);
    player.hands.press(begins);
    player.hands.drag(ends);
    player.hands.release(ends);
}

/// One tap selects, another one uses.
void use(Evening& player, int cell) {
    const auto [type, level] = at(cell).item;
    const engine::Point place = middleOf(cell);
    player.hands.tap(place);
    if (type == coinHeap && !at(cell).bursts) player.books.expect("a heap of coins", {{item::coins, coinsIn(level)}});
    for (int i = player.below(4); i >= 0; i--) player.hands.tap(place);
    player.books.forget(); // another one was selected before
}

void sell(Evening& player, int cell) {
    if (!price(cell) || !usable(cell)) return;
    const engine::Point place = middleOf(cell);
    drag(player, cell, cell);
    player.hands.tap(place);
    if (taught() || !screen::seen("SceneMerge/action_button")) return;
    const int selected = MergeBoardLayer::instance->selected(); // another one, where the tap has used it up
    player.books.expect("a thing of the board", {{item::coins, price(selected)}});
    player.hammer("SceneMerge/action_button");
    player.books.forget();
}

/// The selected one.
void expectBubble(Evening& player) {
    const auto* layer = MergeBoardLayer::instance;
    const Thing& bubble = at(layer ? layer->selected() : nowhere);
    const int coins = bubblePrice(bubble.item.level);
    if (bubble.bursts && CoinsService::count() >= coins) player.books.expect("a bubble", {{item::coins, -coins}});
}

void free(Evening& player, int cell) {
    player.hands.tap(middleOf(cell));
    if (!player.considers("SceneMerge/action_button")) return;
    const auto* layer = MergeBoardLayer::instance;
    if (!layer || !at(layer->selected()).bursts) return; // it has burst meanwhile, and the button sells something
    expectBubble(player);
    player.hammer("SceneMerge/action_button");
    player.books.forget(); // for a video, or too late
}

void enterRoom(Evening& player) {
    constexpr const char* doors[] = {"SceneMerge/orders_button",   "SceneMerge/build_button",
                                     "SceneMerge/album_button",    "SceneMerge/storage_button",
                                     "SceneMerge/bar/info_button", "SceneMerge/shop_button"};
    const std::string door = doors[player.below(int(std::size(doors)))];
    if (screen::seen(door) && screen::enabled(door)) player.hammer(door);
}

void play(Evening& player) {
    const int cell = player.below(cells);
    if (player.sometimes(3)) return player.hammer("SceneMerge/close_button");
    if (player.sometimes(15)) return player.hammer("SceneMerge/corner_button");
    if (player.mood == player.takes || player.sometimes(10)) return enterRoom(player);
    if (player.sometimes(5) && screen::seen("SceneMerge/new_things_button"))
        return player.hammer("SceneMerge/new_things_button");
    if (at(cell).bursts) return free(player, cell);
    if (at(cell).gives() || at(cell).item.type == coinHeap) return use(player, cell);
    if (freeCells() < 10 && player.sometimes(20)) return sell(player, cell);
    const auto pairs = twins();
    if (pairs.empty() || player.sometimes(10)) {
        if (usable(cell) && at(cell)) drag(player, cell, player.below(5 * columns)); // just to tidy up
        return player.hands.wait(0.3);
    }
    const auto [one, other] = pairs[size_t(player.below(int(pairs.size())))];
    drag(player, one, other);
}

// ---- The rooms around the board

void orderRoom(Evening& player) {
    const auto all = orders.all();
    if (player.sometimes(10) && CoinsService::count() >= orders.price) {
        if (!player.considers("LayerMergeOrder/refresh_button")) return;
        player.books.expect("new orders", {{item::coins, -orders.price}});
        return player.hammer("LayerMergeOrder/refresh_button");
    }
    for (size_t i = 0; i < all.size(); i++) {
        const std::string button = engine::format("LayerMergeOrder/order%d/claim_button", int(i));
        if (!all[i].isReady() || !screen::seen(button) || screen::middle(screen::find(button)).x > 1200) continue;
        if (!player.considers(button)) return;
        Books::Changes changes;
        player.books.gets(all[i].reward, changes);
        if (!changes.empty()) player.books.expect("an order", changes);
        player.tap(button);
        return player.books.forget(); // new ones have come meanwhile
    }
    player.hammer("LayerMergeOrder/close_button");
}

/// Only the last thing of a picture pays.
void buildRoom(Evening& player) {
    const auto ready = track::ready();
    const bool builds = !ready.empty() && screen::seen("LayerMergeBuild/action_button") && !player.sometimes(10);
    if (player.sometimes(5)) return player.hammer("LayerMergeBuild/pictures_button");
    if (!builds) return player.hammer("LayerMergeBuild/close_button");
    const int picture = track::index(), left = int(track::things(picture).size()) - track::built(picture);
    if (left == 1) player.books.expect("a picture", {{item::coins, track::reward(picture)}});
    player.tap("LayerMergeBuild/action_button");
}

void lookAtPictures(Evening& player) {
    player.hammer(player.sometimes(50) ? "LayerMergeOverView/close_button"
                                       : engine::format("LayerMergeOverView/card%d", player.below(track::pictures)));
}

void storeRoom(Evening& player) {
    const std::string room = "LayerMergeStorage";
    const auto* next = screen::seen(room + "/buy_button");
    if (next && player.sometimes(20) && storage::price() && CoinsService::count() >= storage::price()) {
        constexpr engine::Point low{640, 200}, high{640, 500};
        if (screen::middle(*next).y < low.y / 2) { // it stands farther down
            player.hands.press(low);
            player.hands.drag(high);
            return player.hands.release(high);
        }
        if (!player.considers(room + "/buy_button")) return;
        player.books.expect("a shelf", {{item::coins, -storage::price()}});
        player.hammer(room + "/buy_button");
        return player.books.forget(); // it lies below the others
    }
    player.sometimes(50) && storage::used() ? player.hammer(room + "/button") : player.hammer(room + "/close_button");
}

void albumRoom(Evening& player) {
    player.hammer("LayerMergeSet/close_button");
}

void buyChests(Evening& player) {
    const auto* room = screen::seen("LayerMergeStore") ? "LayerMergeStore" : "LayerMergeCoinStore";
    const std::string cards = std::string(room) + "/holder/chest";
    if (player.sometimes(70)) return player.hammer(std::string(room) + "/close_button");
    if (player.sometimes(50)) return player.buy(cards + "1/buy_button", {{item::coins, 20'000}});
    if (CoinsService::count() < market::chestPrice) return;
    if (!player.considers(cards + "0/action_button")) return;
    player.books.expect("a chest", {{item::coins, -market::chestPrice}});
    player.hammer(cards + "0/action_button");
}

/// For a bubble or a chest.
void watchOrNot(Evening& player) {
    const std::string offer = "LayerMergeVideo";
    if (player.sometimes(30)) return player.hammer(offer + "/close_button");
    player.hands.forgetAsked();
    player.hammer(offer + "/action_button");
    if (player.mood == player.plays && player.hands.asked() == messages::video) player.hands.serve();
}

/// Some lessons wait until the player has moved something.
void dragAsTold(Evening& player) {
    if (!screen::seen("SceneMerge") || screen::enabled("LayerGuide/button")) return;
    const auto pairs = twins();
    const auto& all = things();
    const int any = int(std::ranges::find_if(all, &Thing::operator bool) - all.begin());
    if (!pairs.empty())
        drag(player, pairs[0].first, pairs[0].second);
    else if (any < columns)
        drag(player, any, any + columns);
}

const Habit board{"SceneMerge", play};
const Habit picturesToBuild{"LayerMergeBuild", buildRoom};
const Habit allPictures{"LayerMergeOverView", lookAtPictures};
const Habit crate{"LayerMergeStorage", storeRoom};
const Habit stamps{"LayerMergeSet", albumRoom};
const Habit chestShop{"LayerMergeCoinStore", buyChests};
const Habit rubyShop{"LayerMergeStore", buyChests};
const Habit video{"LayerMergeVideo", watchOrNot};
const Habit ordersOnTheLine{"LayerMergeOrder", orderRoom};
const LessonHabit firstDrag{dragAsTold};
const LessonHabit firstBubble{expectBubble};

} // namespace
