#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "Luck.h"
#include "engine/core/Log.h"
#include "games/eggs/EggSmash.h"

namespace {

void hopeForEgg(Evening& player) {
    if (eggs::isArmed()) player.books.hope("an egg", anything(6000, 2));
}

/// What an egg holds is chance, and whatever comes out is the player's with the blow.
void smash(Evening& player) {
    if (player.sometimes(10)) return player.hammer("LayerEggSmash/close_button");
    const bool leavesHammers = player.mood == player.takes && !eggs::isArmed();
    if (leavesHammers || player.sometimes(10)) return player.hammer("LayerEggSmash/shop_button");
    if (!eggs::isArmed()) {
        if (screen::seen("LayerEggSmash/action_button")) player.hammer("LayerEggSmash/action_button");
        return player.hands.wait(player.look);
    }
    const int egg = player.below(eggs::count);
    if (eggs::isBroken(egg)) return;
    hopeForEgg(player);
    player.hammer(engine::format("LayerEggSmash/egg%d", egg + 1));
    player.books.forget(); // the stage was still opening
    player.hands.wait(2);
}

void shop(Evening& player) {
    const auto [product, goods] = eggs::bundle();
    if ((player.mood != player.plays && !eggs::bundleWaits()) || player.sometimes(40))
        return player.hammer("LayerEggSmashShop/close_button");
    if (product) return player.buy("LayerEggSmashShop/bundle1/buy_button", goods);
    Books::Changes brings;
    for (const auto& [what, count] : goods)
        if (what <= item::lifeRefill) brings.push_back({what, count});
    if (!brings.empty()) player.books.expect("a free bundle", brings);
    player.tap("LayerEggSmashShop/bundle1/buy_button");
    player.hands.wait(1);
}

const Habit stage{"LayerEggSmash", smash};
const Habit stall{"LayerEggSmashShop", shop};
const LessonHabit firstEgg{hopeForEgg};
const EndHabit hammer{
    {.event = FeatureId::eggSmash,
     .stored = {"egg_smash_config \"0*1*0*0*3*9*2*1*4*6*7*5*0*8*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*1*"
                "5*0*0*0\""},
     .takes = {"tap LayerEggSmash/egg1"}}};

} // namespace
