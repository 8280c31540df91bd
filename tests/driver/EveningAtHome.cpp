// The evening's player at home: the farm, events, offers, chests and settings. What they do in a level stands in
// Evening.cpp.
#include "Evening.h"
#include "Hands.h"
#include "Screen.h"
#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "farm/map/FarmPointerPossible.h"
#include "farm/model/FarmProgress.h"
#include "farm/model/FarmRowProgram.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "player/Lives.h"
#include "player/ShownLater.h"
#include "shell/Bridge.h"
#include "shell/Popup.h"
#include "shell/Promise.h"

using engine::format;

namespace {

/// The farm pays in the frame in which a place is built or a field is harvested: also by a tap that was meant for what
/// stood there a moment ago.
Books::Changes farmPays(const Books& books, bool won) {
    static std::pair<int, int> known;
    static std::optional<int> ripe; // the chapter
    if (won) return {};
    Books::Changes brings;
    const auto& built = FarmProgress::lastBuild();
    const std::pair now{built.chapter, built.place};
    if (std::exchange(known, now) != now && built.reward)
        for (const Item& reward : built.reward->rewards) books.gets(reward, brings);
    const auto fields = std::exchange(ripe, FarmProgress::harvestChapter());
    if (fields && FarmProgress::ForkFarmTime() >= FarmProgress::ripening - 1)
        brings.push_back({item::coins, 2000 + 400 * *fields + 200 * FarmProgress::hasField(*fields, 1)});
    return brings;
}

const WinHabit fields{farmPays};

} // namespace

// ---- Home

void Evening::home() {
    const int shown = screen::number(screen::words(screen::find("SceneHome/coins/counter_button")));
    if (shown + ShownLater::amount(CoinsService::changed) != books.owned()[item::coins])
        throw Mistake(format("the counter says %d coins", shown));
    for (const std::string chest : {"SceneHome/star_chest", "SceneHome/level_chest"})
        if (screen::seen(chest + "/full_chest") && sometimes(60)) return openChest(chest);
    if (FarmProgress::canBuild() && screen::onScreen("build_button") && sometimes(60))
        buildFarm();
    else if (FarmProgress::hasField(FarmProgress::m_index, 0) && FarmProgress::ForkFarmTime() < 0 && sometimes(30))
        harvest();
    else if (sometimes(10))
        tap("SceneHome/lives/counter_button");
    else if (sometimes(5))
        tap("SceneHome/settings_button");
    else if (screen::seen("FarmItemBestseller/button") && sometimes(30))
        tap("FarmItemBestseller/button");
    else if (sometimes(10) && screen::seen("NodeHierarchicalFirstIcon/button"))
        tap("NodeHierarchicalFirstIcon/button");
    else if (sometimes(30))
        anyEvent();
    else if (sometimes(5))
        tap("NodeBorrowMap/button");
    else if (sometimes(50))
        tap("SceneHome/start_button");
    hands.wait(look); // the way on also opens by itself
}

void Evening::anyEvent() {
    std::vector<const engine::Node*> icons;
    for (const auto& icon : screen::find("HomeIcons").children())
        if (icon->shown() && (screen::type(*icon) == "EventIcon" || screen::type(*icon) == "StepIcon"))
            icons.push_back(icon.get());
    if (!icons.empty()) hands.tap(screen::middle(*icons[chance() % icons.size()]));
}

void Evening::buildFarm() {
    hands.wait(2); // the land glides there
    if (!screen::seen("SceneHome/start_button") || screen::inFront(called) != "SceneHome") return;
    const float across = screen::middle(screen::find("build_button")).x;
    constexpr float events = 260, offers = 130; // their icons cover the land there
    if (across < events || across > engine::Stage::get().size().width - offers || sometimes(20))
        return tap("DolphinFarmBuildFetch/button");
    hands.tap(screen::middle(screen::find("build_button"))); // or on what stands in front of it
    if (sometimes(50)) hands.wait(6);                        // and looks how it rises
}

void Evening::nextPlace() {
    if (screen::seen("farm_progress/hurry")) return hammer("farm_progress/hurry");
    const bool builds = FarmProgress::canBuild() && screen::seen("farm_progress/action_button");
    if (!builds || sometimes(20)) return hammer("farm_progress/close_button");
    hammer("farm_progress/action_button");
}

void Evening::factories() {
    if (sometimes(40)) return hammer("FarmLayerFactories/collect_all");
    if (sometimes(40)) return tap("FarmLayerFactories/orders_button");
    hammer(sometimes(50) ? "FarmLayerFactories/factory0" : "FarmLayerFactories/close_button");
}

void Evening::factory() {
    const auto at = [](const char* node) {
        const auto point = screen::middle(screen::find(node));
        return format("%.0f %.0f", point.x, point.y);
    };
    hands.run("press " + at("farm_factory/choice0"));
    hands.run("drag " + at("farm_factory/queue_place1"));
    hands.run("release " + at("farm_factory/queue_place1"));
    hands.wait(look);
    if (screen::inFront(called) != "farm_factory") return; // too little cash
    if (screen::seen("farm_factory/shelf_place0/good") && sometimes(60)) return hammer("farm_factory/shelf_place0");
    if (sometimes(30) && screen::seen("farm_factory/speed_up_button")) return hammer("farm_factory/speed_up_button");
    if (sometimes(50)) hammer("farm_factory/close_button");
}

void Evening::orders() {
    for (int order = 0; order < farm::orders; order++) {
        const std::string button = format("farm_orders/order_card%d/deliver_button", order);
        if (!screen::seen(button)) continue;
        Books::Changes pays;
        for (const Item& reward : FarmRowProgram::readCall(order).rewards) books.gets(reward, pays);
        books.expect("an order", pays);
        hammer(button);
        return books.settle();
    }
    hammer("farm_orders/close_button");
}

/// Both fields of the chapter, whichever is tapped.
void Evening::harvest() {
    const auto map = FarmPointerPossible::onScreen();
    if (!map || map->isTrousers() || screen::inFront(called) != "SceneHome") return;
    const std::string button = sometimes(50) ? "NodeFarmGratefulUnhealthy/button" : "ripe_sign/button";
    map->setMapAfricaInventionIndex(FarmProgress::onView().fields[0]);
    hands.wait(0.1);
    if (!screen::seen(button) || screen::inFront(called) != "SceneHome") return;
    tap(button);
    hands.wait(2 * look); // and watches how it flies
    map->setMapAfricaInventionIndex(-1);
}

void Evening::lookAtLives() {
    hammer(sometimes(50) ? "LayerGetterBuild/close_button" : "LayerGetterBuild/action_button");
}

void Evening::settings() {
    if (sometimes(20)) return hammer("LayerSetting/language_button");
    if (sometimes(40) && screen::seen("LayerSetting/inbox_button")) return hammer("LayerSetting/inbox_button");
    const bool inLevel = screen::seen("LayerSetting/exit_button");
    hammer(inLevel && sometimes(50) ? "LayerSetting/exit_button" : "LayerSetting/done_button");
}

void Evening::inbox() {
    if (screen::seen("LayerInbox/claim_button")) {
        books.expect("a tournament's prize",
                     {{item::coins, screen::number(screen::words(screen::find("LayerInbox/amount")))}});
        hammer("LayerInbox/claim_button");
        return books.settle();
    }
    if (!screen::seen("LayerInbox/delete_button")) return hammer("LayerInbox/close_button");
    hammer(sometimes(50) ? "LayerInbox/delete_button" : "LayerInbox/close_button");
}

void Evening::freeCoins() {
    if (sometimes(30) && screen::enabled("LayerFreeCoins/refresh_button"))
        return hammer("LayerFreeCoins/refresh_button");
    if (sometimes(40) || !screen::seen("LayerFreeCoins/watch_button")) return hammer("LayerFreeCoins/close_button");
    tap("LayerFreeCoins/watch_button");
    watchVideo();
}

void Evening::manyCoins() {
    if (sometimes(40)) return hammer("LayerWatchVideoX2/close_button");
    tap("LayerWatchVideoX2/watch_button");
    watchVideo();
}

void Evening::ownAd() {
    hammer("LayerCrossPromo/close_button");
}

void Evening::languages() {
    if (sometimes(50)) hands.tap({float(300 + chance() % 700), float(250 + chance() % 300)}); // any
    hammer("LayerLanguages/confirm_button");
}

void Evening::coinsStore() {
    if (sometimes(50) || !screen::seen("LayerStoreCoins/part1")) return hammer("LayerStoreCoins/close_button");
    const int coins = screen::number(screen::words(screen::find("LayerStoreCoins/part1/amount")));
    if (!considers("LayerStoreCoins/part1/buy_button")) return;
    hands.forgetAsked();
    tap("LayerStoreCoins/part1/buy_button");
    if (hands.asked() <= messages::purchase) return; // it was asked for a moment ago
    books.buy(coins);
    hands.serve();
    hands.wait(2);
}

void Evening::lesson() {
    for (const auto expect : lessons()) expect(*this);
    if (screen::enabled("LayerGuide/button"))
        hammer("LayerGuide/button");
    else // the player has done what it asks for
        hands.wait(look);
    taught = true; // what it brings may still be on its way
}

void Evening::anyPopup() {
    const std::string front = screen::inFront(
        [](const engine::Node& node) { return dynamic_cast<const Popup*>(&node) ? screen::label(node) : ""; });
    for (const char* const button : {"/action_button", "/close_button"})
        if (screen::seen(front + button)) return hammer(front + button);
    hands.wait(look); // it closes by itself
}

void Evening::openChest(const std::string& chest) {
    Books::Changes prize{{item::coins, 2900}};
    for (int thing = item::joker; thing <= item::twoJokers; thing++) prize.push_back({thing, 1});
    const int before = books.owned()[item::coins];
    books.hope("a chest", prize);
    hammer(chest + "/button");
    if (screen::inFront(called) != "layerChestOpen") return books.forget(); // something else opened under the finger
    books.settle();
    if (books.owned()[item::coins] < before + 2000) throw Mistake("a chest without its coins");
}

void Evening::chest() {
    if (screen::seen("layerChestOpen/action_button"))
        hammer("layerChestOpen/action_button");
    else if (sometimes(50))
        hands.tap({float(200 + chance() % 800), 500}); // hurries it
    hands.wait(look);
}

/// The days that are taken say no amount; the first one that does is today's.
void Evening::garden() {
    if (screen::seen("LayerDeskHarvest/action_button")) {
        int day = 1;
        while (!screen::seen(format("LayerDeskHarvest/day%d/amount", day))) day++;
        const std::string today = format("LayerDeskHarvest/day%d/", day);
        const int coins = screen::number(screen::words(screen::find(today + "amount")));
        const int boosters = screen::seen(today + "pays2") ? 2 : screen::seen(today + "pays1") ? 1 : 0;
        const int before = books.owned()[item::coins];
        books.hope("a day", {{item::coins, coins}, {item::lightning, boosters}, {item::wand, boosters}});
        hammer("LayerDeskHarvest/action_button");
        books.settle();
        if (books.owned()[item::coins] != before + coins) throw Mistake("a day that doesn't pay what it says");
        return;
    }
    if (sometimes(50)) hands.tap({float(200 + chance() % 800), 500}); // hurries it
    hands.wait(look);
}
