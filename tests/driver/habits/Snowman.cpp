#include "games/snow/SnowmanIsland.h"

#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"

namespace {

/// A thumb that swipes up and down, now and then too soon.
void slide(Evening& player) {
    const engine::Point thumb{300, 300};
    player.hands.press(thumb);
    player.hands.drag(thumb + engine::Point{0, player.sometimes(50) ? 80.f : -80.f});
    player.hands.release(thumb);
    player.hands.wait(player.look * player.below(4));
}

void lane(Evening& player) {
    if (player.sometimes(3)) return player.hammer("LayerSnowmanIsland/close_button");
    for (const char* button : {"start_button", "next_button", "haul/buy_button"}) {
        const std::string path = std::string("LayerSnowmanIsland/") + button;
        if (!screen::seen(path) || !screen::enabled(path) || player.sometimes(30)) continue;
        if (player.sometimes(80) && !player.considers(path)) return;
        const int before = snow::tickets.get(), price = snow::price();
        player.hammer(path);
        if (snow::tickets.get() < before - price) throw Mistake("a hurried thumb rides twice");
        return;
    }
    if (screen::seen("LayerSnowmanIsland/message")) return player.hammer("LayerSnowmanIsland/close_button");
    slide(player);
}

void haul(Evening& player) {
    if (player.sometimes(50)) return player.hammer("LayerSnowmanRiderShop/close_button");
    player.buy("LayerSnowmanRiderShop/buy_button", snow::haul());
}

const LessonHabit firstSwipe{[](Evening& player) {
    if (screen::seen("LayerSnowmanIsland/rider") && !screen::enabled("LayerGuide/button")) slide(player);
}};
const Habit lanes{"LayerSnowmanIsland", lane};
const Habit stall{"LayerSnowmanRiderShop", haul};
const EndHabit fullHaul{
    {.event = FeatureId::snowman,
     .stored = {"snowman_rider_config \"90*1*1*0*2*1*6*11*3*20*3*6*12600*0*0*5\""},
     .comes = {"tap LayerSnowmanIsland/buy_button", "wait 2", "tap LayerSnowmanRiderShop/buy_button"},
     .takes = {"shell bought 60"}}};

} // namespace
