#include "passes/adventure/AdventurePass.h"
#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "engine/core/Log.h"

using PassLine = pass::Line;

namespace {

const std::string screenName = "LayerAdventurePass/";

void takeAll(Evening& player) {
    Books::Changes brings;
    for (int tier = 0; tier < pass::tiers; tier++)
        for (const PassLine line : {PassLine::free, PassLine::vip})
            if (pass::canTake(line, tier)) player.books.gets(pass::reward(line, tier), brings);
    if (!brings.empty()) player.books.expect("what waits on the pass", brings);
    player.hammer(screenName + "action_button");
    player.books.settle();
}

void takeOne(Evening& player) {
    const int tier = player.below(pass::tiers);
    const PassLine line = player.sometimes(50) ? PassLine::free : PassLine::vip;
    const std::string place =
        engine::format("tier_place%d/%s", tier + 1, line == PassLine::free ? "free_half" : "vip_half");
    constexpr float signs = 126; // the track moves below them
    if (!screen::onScreen(screenName + place) || screen::middle(screen::find(screenName + place)).x < signs) return;
    Books::Changes brings;
    if (pass::canTake(line, tier)) player.books.gets(pass::reward(line, tier), brings);
    if (!brings.empty()) player.books.expect("a reward of the pass", brings);
    player.hammer(screenName + place);
    player.books.settle();
}

void openBox(Evening& player) {
    player.books.hope("a box of the pass",
                      {{item::coins, 15'000}, {item::joker, 2}, {item::dice, 2}, {item::fiveCards, 2}});
    player.hammer(screenName + "bonus_box");
    player.books.settle();
}

void look(Evening& player) {
    if (screen::seen(screenName + "show")) { // can't wait, or looks on
        if (player.sometimes(50)) player.hands.tap({640, 360});
        return player.hands.wait(player.look);
    }
    for (const char* const rewards : {"ImmutabilityRewardPraiseItems", "LayerAdventurePassReward"})
        if (screen::seen(rewards)) return player.hands.wait(player.look); // they are closing
    if (player.sometimes(25)) return player.hammer(screenName + "close_button");
    if (player.sometimes(10)) return player.hammer(screenName + "help_button");
    if (player.sometimes(10) && screen::seen(screenName + "vip_button"))
        return player.hammer(screenName + "vip_button");
    if (!screen::seen(screenName + "track_view")) return player.hammer(screenName + "track_tab");
    if (screen::seen(screenName + "action_button") && player.sometimes(50)) return takeAll(player);
    if (pass::isVip() && pass::boxes() && screen::onScreen(screenName + "bonus_box")) return openBox(player);
    takeOne(player);
}

void shop(Evening& player) {
    if (player.sometimes(50)) return player.hammer("LayerAdventurePassBuy/close_button");
    player.buy("LayerAdventurePassBuy/buy_button", {});
}

void expectFirstReward(Evening& player) {
    if (!pass::canTake(PassLine::free, 0)) return; // a quick thumb presses through the lessons before it, too
    Books::Changes brings;
    player.books.gets(pass::reward(PassLine::free, 0), brings);
    player.books.expect("the pass's first reward", brings);
}

const Habit track{"LayerAdventurePass", look};
const Habit vip{"LayerAdventurePassBuy", shop};
const LessonHabit firstReward{expectFirstReward};
const EndHabit tiers{{.event = FeatureId::pass,
                      .stored = {"adventure_pass_config \"2*1*5*0*5\""},
                      .comes = {"tap LayerAdventurePass/track_tab"},
                      .takes = {"tap LayerAdventurePass/action_button"}}};
const EndHabit task{{.event = FeatureId::pass,
                     .stored = {"adventure_pass_config \"2*1*4*0*5*0*85*85*0*0*0*1*8*0*0*0*0*0*0*0*0*0*1*1*1*1\""},
                     .comes = {"level 60 tests/scripts/levels/coins.json", "level 60", "wait 2"},
                     .takes = {"play"},
                     .inLevel = true}};

} // namespace
