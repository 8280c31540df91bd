#include "Evening.h"

#include <algorithm>
#include <filesystem>

#include "CardPlay.h"
#include "Hands.h"
#include "Screen.h"
#include "cards/table/LayerCardTable.h"
#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "player/ItemService.h"
#include "player/Lives.h"
#include "player/ProceduralLivesRefill.h"
#include "shell/Bridge.h"
#include "shell/Popup.h"
#include "shell/Promise.h"

using engine::format;

namespace {

constexpr double frameLength = 1 / 60.0;
constexpr double halfAnHour = 1800;

struct Pause {}; // the time is up

} // namespace

Evening::Habits& Evening::habits() {
    static Habits all{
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
    return all;
}

std::vector<void (*)(Evening&)>& Evening::lessons() {
    static std::vector<void (*)(Evening&)> all;
    return all;
}

std::string Evening::called(const engine::Node& node) {
    for (const std::string* name : {&node.name(), &screen::type(node)})
        if (!name->empty() && habits().contains(*name)) return *name;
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
                act(here);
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

void Evening::act(const std::string& screen) {
    if (std::exchange(taught, false)) books.forget(); // the lesson was about something else
    keepPicture(screen);
    habits().at(screen)(*this);
}

void Evening::keepPicture(const std::string& here) {
    if (diary.empty() || here == pictured) return;
    pictured = here;
    std::filesystem::create_directories(diary);
    const auto kept = std::distance(std::filesystem::directory_iterator(diary), {}); // also before the game was killed
    std::string name = format("%04d-level-%d-%s", int(kept) + 1, books.owned()[Books::level], here.c_str());
    std::ranges::replace(name, ' ', '-');
    hands.run(format("picture %s/%s.png", diary.c_str(), name.c_str()));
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
    const std::string here = screen::inFront(called);
    std::string said = hands.tapNode(node);
    if (said.starts_with("resting")) { // the cross of a screen stood there a moment ago
        hands.wait(1.5);
        if (!screen::seen(node)) return books.forget();
        said = hands.tapNode(node);
    }
    if (said.starts_with("nobody") && screen::inFront(called) != here) return books.forget(); // opened under the finger
    if (!said.empty()) throw Mistake("a tap on " + node + ": " + said);
}

void Evening::hammer(const std::string& node) {
    const auto at = screen::middle(screen::find(node));
    tap(node);
    while (sometimes(30)) hands.tap(at);
    hands.wait(look);
}

bool Evening::considers(const std::string& button) {
    constexpr double enough = 1.5;
    hands.wait(enough);
    return screen::enabled(button); // what was on sale may be over
}

void Evening::buy(const std::string& node, const std::vector<Item>& goods) {
    if (!considers(node)) return;
    hands.forgetAsked();
    tap(node);
    if (hands.asked() <= messages::purchase) return; // the phone's shop has only just been there
    books.watch(goods);
    hands.serve();
    hands.wait(2);
}

/// Now and then the player doesn't come back before the next day: events end and begin whatever was open. Or they go on
/// a journey, and sometimes a long one.
void Evening::phoneRings() {
    constexpr int hour = 3600, longest = 40, month = 30 * 24 * hour;
    hands.run("background");
    // A booster that was free a moment ago may cost something by then, or the other way round.
    if (!books.waits() && !screen::seen("LayerPreLevel")) {
        if (sometimes(10)) device.clock() += hour * (1 + int(chance() % longest));
        if (sometimes(20)) travel();
        if (sometimes(2)) device.clock() += month;
    }
    hands.wait(20);
    hands.run("foreground");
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
        if (sometimes(15) && screen::enabled(slot + "button")) chooseBooster(booster, slot);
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
    if (screen::seen(slot + "price") && !considers(slot + "button")) return;
    if (const auto* costs = screen::seen(slot + "price")) {
        const int price = screen::number(screen::words(*costs));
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
        if (!considers("ProceduralLivesRefill/refill_button")) return;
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
    if (!waitForTurn(hands) || !screen::seen("end_button/end_button") || screen::seen("LayerGuide")) return;
    if (sometimes(20) && use(item::joker, "joker")) return;
    if (sometimes(40) && use(item::fiveCards, "five_cards")) return;
    tap("end_button/end_button");
    hands.wait(look);
}

bool Evening::use(GameItem what, const std::string& place) {
    const std::string button = what == item::undo ? "/undo_button" : "/button";
    const CardTable& rules = LayerCardTable::getInstance()->rules();
    const bool inVain =
        what == item::joker && (rules.card(rules.wasteCards().back()).t == kind::joker || rules.moreToCome());
    if (inVain || !screen::enabled(place + button)) return false;
    if (screen::seen(place + "/item_count")) {
        books.expect("an item", {{what, -1}});
    } else {
        const int price = screen::number(screen::words(screen::find(place + "/price")));
        if (price <= books.owned()[item::coins]) books.expect("an item's price", {{item::coins, -price}});
    }
    tap(place + button);
    // It waits for what is under way: that may make it needless, and then it costs nothing.
    while (books.waits() && LayerCardTable::getInstance() && rules.moreToCome()) hands.wait(0.1);
    hands.wait(0.1);
    if (what != item::undo) books.forget();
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
