#include "Evening.h"

#include "CardPlay.h"
#include "Hands.h"
#include "Screen.h"
#include "cards/table/LayerCardTable.h"
#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Button.h"
#include "farm/map/FarmPointerPossible.h"
#include "farm/model/FarmProgress.h"
#include "farm/model/FarmRowProgram.h"
#include "games/eggs/EggSmash.h"
#include "games/wheel/WishWheel.h"
#include "made/names/farm_map.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "player/Lives.h"
#include "player/ProceduralLivesRefill.h"
#include "player/ShownLater.h"
#include "shell/Bridge.h"
#include "shell/Popup.h"
#include "shell/Promise.h"

using engine::format;

namespace {

constexpr double frameLength = 1 / 60.0;
constexpr double look = 0.5; // seconds that a screen takes to come or to go
constexpr double halfAnHour = 1800;

struct Pause {}; // the time is up

/// "1,500" or "x3".
int number(const std::string& words) {
    std::string digits;
    for (const char letter : words)
        if (isdigit(letter)) digits += letter;
    return digits.empty() ? 0 : std::stoi(digits);
}

/// The farm's last chapters may still be on the easel.
bool leadsToPaintedLand() {
    const bool last = FarmProgress::getFarmKeepCurrentArchitectureChapterIndex() + 1 == FarmProgress::current().size();
    const int next = std::min(FarmProgress::index() + last, farm::chapterCount - 1);
    return engine::layout::exists(PrecedenceEncStringEatId(res::farm_meadow + next));
}

bool onScreen(const std::string& button) {
    const auto* found = screen::seen(button);
    if (!found) return false;
    const auto [x, y] = screen::middle(*found);
    return x > 0 && y > 0 && x < engine::Stage::get().size().width && y < engine::Stage::get().size().height;
}

bool enabled(const std::string& button) {
    const auto* found = dynamic_cast<const engine::Button*>(screen::seen(button));
    return found && found->enabled();
}

} // namespace

const std::map<std::string, void (Evening::*)()> Evening::places = {
    {"SceneHome", &Evening::home},
    {"layerChestOpen", &Evening::chest},
    {"LayerDeskHarvest", &Evening::garden},
    {"LayerGetterBuild", &Evening::lookAtLives},
    {"LayerSetting", &Evening::settings},
    {"LayerLanguages", &Evening::languages},
    {"LayerInbox", &Evening::inbox},
    {"LayerFreeCoins", &Evening::freeCoins},
    {"LayerFreeCoinsReward", &Evening::watch},
    {"LayerWatchVideoX2", &Evening::manyCoins},
    {"LayerCrossPromo", &Evening::ownAd},
    {"LayerStoreCoins", &Evening::coinsStore},
    {"LayerEggSmash", &Evening::eggs},
    {"LayerEggSmashShop", &Evening::eggShop},
    {"LayerWishWheel", &Evening::wishWheel},
    {"any popup", &Evening::anyPopup},
    {"farm_progress", &Evening::nextPlace},
    {"FarmLayerChestRewardBox", &Evening::watch},
    {"FarmLayerFactories", &Evening::factories},
    {"farm_factory", &Evening::factory},
    {"farm_orders", &Evening::orders},
    {"LayerGuide", &Evening::lesson},
    {"LayerPreLevel", &Evening::beforeLevel},
    {"LayerPlayLevelV", &Evening::watch},
    {"ProceduralLivesRefill", &Evening::outOfLives},
    {"LayerCardTable", &Evening::playOn},
    {"LayerDatagramWaitingroomCard", &Evening::offeredCards},
    {"FeelQuitLevel", &Evening::leave},
    {"LayerConfirmQuitLevel", &Evening::leave},
    {"LayerLose", &Evening::levelLost},
    {"LayerLevelWin", &Evening::levelWon},
};

std::string Evening::called(const engine::Node& node) {
    for (const std::string& name : {node.name(), screen::type(node)})
        if (places.contains(name)) return name;
    return dynamic_cast<const Popup*>(&node) ? "any popup" : "";
}

Evening::Evening(Hands& h, Device& d) : hands(h), device(d), books(d) {}

std::string Evening::play(int levels, double seconds) {
    chance.seed(device.chance);
    left = seconds;
    quiet = 0;
    books.open();
    hands.afterFrame = [this] { afterFrame(); };
    const struct Watch {
        Hands& hands;
        ~Watch() { hands.afterFrame = {}; }
    } watch{hands};
    try {
        std::string before;
        while (books.won() + books.lost() < levels) {
            const std::string here = screen::inFront(called);
            // A card that was on its way may win the level under an open popup.
            const bool celebrates = screen::seen("LayerLevelRoot/show");
            if (engine::Stage::get().changing() || here.empty() || here != before || celebrates)
                hands.wait(look); // and see what there is
            else
                (this->*places.at(here))();
            before = here;
            if (sometimes(1)) phoneRings();
        }
    } catch (const Pause&) {
        return {};
    }
    books.close();
    const auto& own = books.owned();
    return format("%d won, %d lost; %d coins, %d lives, level %d\n", books.won(), books.lost(), own[item::coins],
                  own[Books::lives], own[Books::level]);
}

void Evening::afterFrame() {
    books.compare();
    if (const int now = books.won() + books.lost(); now != ended) {
        ended = now;
        quiet = 0;
    }
    if ((quiet += frameLength) > halfAnHour)
        throw Mistake("no level ends any more:\n" + screen::describe(screen::scene()));
    if ((left -= frameLength) < 0) throw Pause();
}

// ---- Fingers

void Evening::tap(const std::string& node) {
    device.note("taps " + node);
    const std::string here = screen::inFront(called), said = hands.tapNode(node);
    if (said.starts_with("nobody") && screen::inFront(called) != here) return; // something opened under the finger
    if (!said.empty()) throw Mistake("a tap on " + node + ": " + said);
}

void Evening::hammer(const std::string& node) {
    const auto at = screen::middle(screen::find(node));
    tap(node);
    while (sometimes(30)) hands.tap(at);
    hands.wait(look);
}

/// Now and then the player doesn't come back before the next day: events end and begin whatever was open.
void Evening::phoneRings() {
    constexpr int hour = 3600, longest = 40;
    hands.run("background");
    if (sometimes(10)) device.clock() += hour * (1 + int(chance() % longest));
    hands.wait(20);
    hands.run("foreground");
}

// ---- Home

void Evening::home() {
    const int shown = number(screen::words(screen::find("SceneHome/coins/counter_button")));
    if (shown + ShownLater::amount(CoinsService::changed) != books.owned()[item::coins])
        throw Mistake(format("the counter says %d coins", shown));
    for (const std::string chest : {"SceneHome/star_chest", "SceneHome/level_chest"})
        if (screen::seen(chest + "/full_chest") && sometimes(60)) return openChest(chest);
    if (FarmProgress::canBuild() && leadsToPaintedLand() && onScreen("build_button") && sometimes(60))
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
        if (icon->shown() && screen::type(*icon) == "EventIcon") icons.push_back(icon.get());
    if (!icons.empty()) hands.tap(screen::middle(*icons[chance() % icons.size()]));
}

void Evening::hopeForEgg() {
    Books::Changes best{{item::coins, 6000}};
    for (int booster = item::joker; booster <= item::twoJokers; booster++) best.push_back({booster, 2});
    books.hope("an egg", best);
}

/// What an egg holds is chance, and whatever comes out is the player's with the blow.
void Evening::eggs() {
    if (screen::seen("LayerEggSmash/show")) return hands.wait(look);
    if (sometimes(20)) return hammer("LayerEggSmash/" + std::string(sometimes(50) ? "close_button" : "shop_button"));
    if (!eggs::isArmed()) {
        if (screen::seen("LayerEggSmash/action_button")) hammer("LayerEggSmash/action_button");
        return hands.wait(look);
    }
    const int egg = int(chance() % eggs::count);
    if (eggs::isBroken(egg)) return;
    hopeForEgg();
    hammer(format("LayerEggSmash/egg%d", egg + 1));
    books.forget(); // the stage was still opening
    hands.wait(2);
}

void Evening::eggShop() {
    const auto [cents, goods] = eggs::bundle();
    if (cents || sometimes(40)) return hammer("LayerEggSmashShop/close_button");
    Books::Changes brings;
    for (const auto& [what, count] : goods)
        if (what <= item::lifeRefill) brings.push_back({what, count});
    if (!brings.empty()) books.expect("a free bundle", brings);
    tap("LayerEggSmashShop/buy_button");
    hands.wait(1);
}

void Evening::wishWheel() {
    if (screen::seen("LayerWishWheel/show") && sometimes(50)) return hands.tap({640, 360}); // can't wait
    if (!enabled("LayerWishWheel/spin_button")) return hands.wait(look);
    if (sometimes(30)) return hammer("LayerWishWheel/close_button");
    if (sometimes(80)) return hammer("LayerWishWheel/spin_button"); // or on to the next level, for tickets
    const auto pack = wheel::pack(wheel::LookupReward());
    tap("LayerWishWheel/buy_button");
    if (hands.asked() <= messages::purchase) return; // the phone's shop has only just been there
    books.watch(pack);
    hands.serve();
    hands.wait(2);
}

/// What the books see of a reward.
void Evening::gets(const Item& reward, Books::Changes& changes) const {
    const auto& [what, count] = reward;
    if (what <= item::twoJokers || what == item::coins) changes.push_back({what, count});
    if (what == item::livesTime) changes.push_back({Books::lives, Lives::most - books.owned()[Books::lives]});
}

/// Some places bring a reward, in the frame in which they are paid for.
void Evening::expectPlace() {
    const int now = FarmProgress::getFarmKeepCurrentArchitectureChapterIndex() + 1;
    Books::Changes brings;
    for (const auto& checkpoint : FarmProgress::current().checkpoints) {
        if (checkpoint.built != now) continue;
        for (const Item& reward : checkpoint.rewards) gets(reward, brings);
    }
    if (!brings.empty()) books.expect("a place of the farm", brings);
}

void Evening::buildFarm() {
    hands.wait(2); // the land glides there
    if (!screen::seen("SceneHome/start_button") || screen::inFront(called) != "SceneHome") return;
    const float across = screen::middle(screen::find("build_button")).x;
    constexpr float icons = 130; // cover the land there
    if (across < icons || across > engine::Stage::get().size().width - icons || sometimes(20))
        return tap("DolphinFarmBuildFetch/button");
    const int before = FarmProgress::getFarmKeepCurrentArchitectureChapterIndex();
    expectPlace();
    tap("build_button");
    if (FarmProgress::getFarmKeepCurrentArchitectureChapterIndex() == before) return books.forget(); // still opening
    books.settle();
    if (sometimes(50)) hands.wait(6); // and looks how it rises
}

void Evening::nextPlace() {
    if (screen::seen("farm_progress/hurry")) return hammer("farm_progress/hurry");
    const bool builds = FarmProgress::canBuild() && leadsToPaintedLand() && screen::seen("farm_progress/action_button");
    if (!builds || sometimes(20)) return hammer("farm_progress/close_button");
    expectPlace();
    hammer("farm_progress/action_button");
    books.forget(); // the popup was still opening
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
        for (const Item& reward : FarmRowProgram::readCall(order).rewards) gets(reward, pays);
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
    const int chapter = FarmProgress::m_index;
    const std::string button = sometimes(50) ? "NodeFarmGratefulUnhealthy/button" : "ripe_sign/button";
    map->setMapAfricaInventionIndex(FarmProgress::onView().fields[0]);
    hands.wait(0.1);
    if (!screen::seen(button) || screen::inFront(called) != "SceneHome") return;
    books.expect("a harvest", {{item::coins, 2000 + 400 * chapter + 200 * FarmProgress::hasField(chapter, 1)}});
    tap(button);
    if (FarmProgress::ForkFarmTime() < 0) return books.forget();
    books.settle();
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
        books.expect("a tournament's prize", {{item::coins, number(screen::words(screen::find("LayerInbox/amount")))}});
        hammer("LayerInbox/claim_button");
        return books.settle();
    }
    if (!screen::seen("LayerInbox/delete_button")) return hammer("LayerInbox/close_button");
    hammer(sometimes(50) ? "LayerInbox/delete_button" : "LayerInbox/close_button");
}

void Evening::freeCoins() {
    if (sometimes(30) && enabled("LayerFreeCoins/refresh_button")) return hammer("LayerFreeCoins/refresh_button");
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
    const int coins = number(screen::words(screen::find("LayerStoreCoins/part1/amount")));
    tap("LayerStoreCoins/part1/buy_button");
    books.buy(coins);
    hands.serve();
    hands.wait(2);
}

void Evening::lesson() {
    if (eggs::isArmed()) hopeForEgg();
    if (FarmProgress::canBuild()) expectPlace();
    hammer("LayerGuide/button");
    books.forget(); // it was about something else
}

void Evening::anyPopup() {
    hammer(screen::seen("action_button") ? "action_button" : "close_button");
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
        const int coins = number(screen::words(screen::find(today + "amount")));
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

// ---- Before a level

void Evening::beforeLevel() {
    constexpr int soon = 40; // longer than a phone call
    books.forget();          // an earlier press on the start button came too soon
    for (int booster = item::lightning; booster <= item::twoJokers; booster++) {
        const int free = ItemService::PileUnlimitedLeftTime(GameItem(booster));
        if (free > 0 && free < soon) return hands.wait(free + 1); // or it may cost something after all
    }
    Books::Changes taken;
    for (int booster = item::lightning; booster <= item::twoJokers; booster++) {
        const std::string slot = format("LayerPreLevel/booster_place%d/", booster - 2);
        if (sometimes(15) && enabled(slot + "button")) chooseBooster(booster, slot);
        if (screen::seen("LayerStoreCoins")) return; // too dear
        // The farm makes boosters free for a while, and that may end while they stand here.
        const int freeFor = ItemService::PileUnlimitedLeftTime(GameItem(booster));
        if (freeFor < 10 && screen::seen(slot + "free_plate")) return hands.wait(freeFor + 1);
        const bool free = ItemService::isCoke(GameItem(booster)) || books.owned()[size_t(booster)] < 1;
        if (screen::seen(slot + "chosen") && !free) taken.push_back({booster, -1});
    }
    if (sometimes(3)) return hammer("LayerPreLevel/close_button");
    for (const auto& booster : taken) books.expect("a booster taken along", {booster});
    if (!sometimes(20) || !screen::seen("LayerPreLevel/video_button")) return hammer("LayerPreLevel/start_button");
    hammer("LayerPreLevel/video_button");
    const auto booster = watchVideo();
    if (booster && !ItemService::isCoke(booster->item)) books.expect("the video's booster", {{booster->item, -1}});
    hands.wait(6); // it is drawn, and the level begins with it
}

std::optional<Item> Evening::watchVideo() {
    if (hands.asked() != messages::video) return {};
    const auto goods = writtenDown("video_asked").value().goods;
    books.watch(goods);
    hands.serve();
    hands.wait(0.1);
    return goods.front();
}

void Evening::watch() {
    hands.wait(look);
}

void Evening::chooseBooster(int booster, const std::string& slot) {
    if (const auto* costs = screen::seen(slot + "price")) {
        const int price = number(screen::words(*costs));
        if (price <= books.owned()[item::coins])
            books.expect("a booster bought", {{item::coins, -price}, {booster, 1}});
    }
    tap(slot + "button");
    books.settle();
}

void Evening::outOfLives() {
    books.forget(); // no boosters without a level
    if (rested) throw Mistake("no life has come back in half an hour");
    const int refills = books.owned()[item::lifeRefill], coins = books.owned()[item::coins];
    const int price = ProceduralLivesRefill::price;
    const bool canPay = refills > 0 || coins >= price;
    if (canPay && sometimes(50)) {
        const Books::Change cost =
            refills > 0 ? Books::Change{item::lifeRefill, -1} : Books::Change{item::coins, -price};
        books.expect("a refill", {cost, {Books::lives, Lives::most - books.owned()[Books::lives]}});
        hammer("ProceduralLivesRefill/refill_button");
        return books.settle();
    }
    hammer("ProceduralLivesRefill/close_button");
    device.clock() += halfAnHour * (1 + chance() % 4) + 1;
    hands.wait(2);
    rested = true;
}

// ---- On the table

void Evening::playOn() {
    rested = false;
    const std::string went = playCards(hands, 1 + int(chance() % 5));
    if (went == "playing\n" || went.starts_with("no move")) books.settle(); // what was taken along is used up
    if (went.starts_with("no move")) return stuck();
    if (went != "playing\n" || !waitForTurn(hands) || screen::seen("LayerGuide")) return hands.wait(look);
    const int idea = int(chance() % 100);
    if (idea < 5)
        use(item::undo, "undo");
    else if (idea < 7)
        use(item::joker, "joker");
    else if (idea < 8)
        tap("settings_button");
}

void Evening::stuck() {
    hands.wait(look);
    // Cards may still have come, or the last ones gone.
    if (!waitForTurn(hands) || !screen::seen("end_button/end_button")) return;
    if (sometimes(20) && use(item::joker, "joker")) return;
    if (sometimes(40) && use(item::fiveCards, "five_cards")) return;
    tap("end_button/end_button");
    hands.wait(look);
}

bool Evening::use(GameItem what, const std::string& place) {
    const std::string button = what == item::undo ? "/undo_button" : "/button";
    const CardTable& rules = LayerCardTable::getInstance()->rules();
    const bool inVain = what == item::joker && rules.card(rules.wasteCards().back()).t == kind::joker;
    if (inVain || !enabled(place + button)) return false;
    if (screen::seen(place + "/item_count")) {
        books.expect("an item", {{what, -1}});
    } else {
        const int price = number(screen::words(screen::find(place + "/price")));
        if (price <= books.owned()[item::coins]) books.expect("an item's price", {{item::coins, -price}});
    }
    tap(place + button);
    // A full streak's own card may come first: then nobody has to pay for more.
    if (what == item::fiveCards && rules.stockCards().size() < 5) books.forget();
    books.settle();
    return true;
}

void Evening::offeredCards() {
    if (sometimes(50)) return hammer("LayerDatagramWaitingroomCard/close_button");
    tap("LayerDatagramWaitingroomCard/video_button");
    watchVideo();
    hands.wait(2);
}

void Evening::leave() {
    const bool goes = sometimes(70);
    if (screen::seen("LayerConfirmQuitLevel"))
        hammer(goes ? "LayerConfirmQuitLevel/close_button" : "LayerConfirmQuitLevel/keep_button");
    else
        hammer(goes ? "FeelQuitLevel/quit_button" : "FeelQuitLevel/stay_button");
}

// ---- After it

void Evening::levelLost() {
    books.settle(); // the life is gone
    hammer(sometimes(70) ? "LayerLose/retry_button" : "LayerLose/leave_button");
}

void Evening::levelWon() {
    if (screen::seen("LayerLevelWin/show") && sometimes(50)) return hands.tap({640, 360}); // can't wait
    if (screen::seen("LayerLevelWin/show") || !screen::seen("LayerLevelWin/continue_button")) return hands.wait(look);
    hammer("LayerLevelWin/continue_button");
}
