#include "Way.h"

#include "../Hands.h"
#include "Luck.h"

void way::walk(Evening& player, const std::string& screen) {
    if (player.sometimes(20)) return player.hammer(screen + "/close_button");
    player.hammer(screen + "/start_button"); // or to the shop, for tickets
    player.hands.wait(2);
}

void way::hopeForChest(Evening& player, const Path& path) {
    if (path.get(Path::board) % 2 == 0) player.books.hope("a chest on the way", anything(10'000, 2));
}
