#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "Home.h"

namespace {

void open(Evening& player, const std::string& chest) {
    Books::Changes prize{{item::coins, 2900}};
    for (int thing = item::joker; thing <= item::twoJokers; thing++) prize.push_back({thing, 1});
    const int before = player.books.owned()[item::coins];
    player.books.hope("a chest", prize);
    player.hammer(chest + "/button");
    if (player.inFront() != "layerChestOpen") return player.books.forget(); // something else opened under the finger
    player.books.settle();
    if (player.books.owned()[item::coins] < before + 2000) throw Mistake("a chest without its coins");
}

void take(Evening& player) {
    if (screen::seen("layerChestOpen/action_button"))
        player.hammer("layerChestOpen/action_button");
    else if (player.sometimes(50))
        player.hands.tap({float(200 + player.below(800)), 500}); // hurries it
    player.hands.wait(player.look);
}

const Habit prize{"layerChestOpen", take};

} // namespace

bool opensChest(Evening& player) {
    for (const std::string chest : {"SceneHome/star_chest", "SceneHome/level_chest"}) {
        if (!screen::seen(chest + "/full_chest") || !player.sometimes(60)) continue;
        open(player, chest);
        return true;
    }
    return false;
}
