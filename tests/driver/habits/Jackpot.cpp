#include "games/jackpot/Jackpot.h"

#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"

namespace {

const std::string hall = "LayerJackpot/";

/// Which pocket it will be is chance; a ball brings one thing.
void hopeForBall(Evening& player, int price) {
    Books::Changes best{{item::coins, 2800}};
    for (int booster = item::fiveCards; booster <= item::twoJokers; booster++) best.push_back({booster, 1});
    player.books.gets({item::livesTime, 1}, best);
    player.books.hope("a ball", best, price);
}

void play(Evening& player) {
    if (!screen::enabled(hall + "drop_button"))
        return player.sometimes(30) ? player.hands.tap({640, 360}) : player.hands.wait(player.look);
    if (player.sometimes(20)) return player.hammer(hall + "close_button");
    if (player.sometimes(20) && screen::enabled(hall + "wave_button")) return player.hammer(hall + "wave_button");
    const bool watches = player.sometimes(20) && screen::enabled(hall + "video_button");
    if (watches) player.hammer(hall + "video_button");
    if (!watches && !player.considers(hall + "drop_button")) return;
    hopeForBall(player, watches || jackpot::freeBalls() ? 0 : jackpot::price); // the video's falls at once
    if (watches)
        player.watchVideo();
    else
        player.hammer(hall + "drop_button");
    player.books.forget(); // or to the coins store
}

const Habit machine{"LayerJackpot", play};
const EndHabit falling{
    {.event = FeatureId::jackpot, .stored = {"dropFreeCount 1"}, .comes = {"tap LayerJackpot/drop_button"}}};

} // namespace
