#include "games/santa/Santa.h"

#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "games/santa/SantaScreen.h"

namespace {

constexpr engine::Point anywhereElse{640, 200};

/// Any landing may bring coins, and what ends a climb one more thing.
void hopeForLuck(Evening& player) {
    Books::Changes best{{item::coins, 2000}};
    for (int booster = item::joker; booster <= item::dice; booster++) best.push_back({booster, 1});
    player.books.hope("a climb", best);
}

/// Jumps when it is time, now and then too early or not at all, until the panda is off the tower or at the top.
void climbOn(Evening& player) {
    constexpr int slips = 6;
    const auto tower = [] { return dynamic_cast<const LayerSmellySanta*>(screen::seen("LayerSantaClimb")); };
    bool asleep = false;
    while (tower() && tower()->nowClimbs() && tower()->nowClimbs()->state() != Climb::fallen && !santa::atTop()) {
        const bool early = player.below(1000) < 2;
        if (!tower()->nowClimbs()->calls())
            asleep = false;
        else if (!asleep)
            asleep = player.sometimes(slips);
        hopeForLuck(player);
        if (player.below(2000) < 1)
            player.hammer("LayerSantaClimb/close_button"); // in the middle of a jump, too
        else if (early || (tower()->nowClimbs()->calls() && !asleep))
            player.hands.tap(anywhereElse);
        else
            player.hands.frame();
        player.books.forget();
        if (screen::seen("LayerGuide/button")) return; // the lesson, please
    }
    player.hands.wait(player.look); // and enjoys it
}

void tower(Evening& player) {
    const auto& layer = dynamic_cast<const LayerSmellySanta&>(screen::find("LayerSantaClimb"));
    if (layer.nowClimbs()) return player.mood == player.takes ? player.hands.wait(player.look) : climbOn(player);
    if (player.sometimes(5)) return player.hammer("LayerSantaClimb/close_button");
    if (player.sometimes(10)) return player.hammer("LayerSantaClimb/sack_button");
    if (player.sometimes(10) && !santa::doorLeft()) {
        auto goods = santa::inPack(santa::reached());
        if (santa::bought() == santa::packs - 1) goods.push_back(santa::forPacks);
        return player.buy("LayerSantaClimb/buy_button", goods);
    }
    if (player.considers("LayerSantaClimb/climb_button")) player.hammer("LayerSantaClimb/climb_button");
}

const Habit atTower{"LayerSantaClimb", tower};
const Habit atTop{
    "LayerSantaAgain", [](Evening& player) {
        player.hammer(player.sometimes(80) ? "LayerSantaAgain/quit_button" : "LayerSantaAgain/stay_button");
    }};
const LessonHabit firstJump{hopeForLuck};
const EndHabit lastStep{{.event = FeatureId::santa,
                         .stored = {"jolly_santa_config \"1*1*3*3*3*29*0*0\""},
                         .comes = {"tap LayerSantaClimb/climb_button", "wait 5.4", "tap 640 200", "wait 0.7"},
                         .takes = {"wait 4"}}};

} // namespace
