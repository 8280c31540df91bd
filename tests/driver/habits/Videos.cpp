#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"

namespace {

void freeCoins(Evening& player) {
    if (player.sometimes(30) && screen::enabled("LayerFreeCoins/refresh_button"))
        return player.hammer("LayerFreeCoins/refresh_button");
    if (player.sometimes(40) || !screen::seen("LayerFreeCoins/watch_button"))
        return player.hammer("LayerFreeCoins/close_button");
    player.tap("LayerFreeCoins/watch_button");
    player.watchVideo();
}

void manyCoins(Evening& player) {
    if (player.sometimes(40)) return player.hammer("LayerWatchVideoX2/close_button");
    player.tap("LayerWatchVideoX2/watch_button");
    player.watchVideo();
}

void ownAd(Evening& player) {
    player.hammer("LayerCrossPromo/close_button");
}

void watch(Evening& player) {
    player.hands.wait(player.look);
}

const Habit coins{"LayerFreeCoins", freeCoins};
const Habit twice{"LayerWatchVideoX2", manyCoins};
const Habit advertisement{"LayerCrossPromo", ownAd};
const Habit coinsCome{"LayerFreeCoinsReward", watch}, boosterComes{"LayerPlayLevelV", watch};

} // namespace
