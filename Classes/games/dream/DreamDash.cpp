#include "games/dream/DreamDash.h"

#include <algorithm>
#include <numeric>
#include <utility>

#include "Young/Moment.h"
#include "Young/Random.h"
#include "engine/core/Events.h"
#include "engine/store/Store.h"
#include "events/board/DiceTickets.h"
#include "player/ItemService.h"
#include "player/Rewards.h"

using namespace item;

namespace {

constexpr int firstDice = 3;
constexpr int bonusAtOnce = 1500, bonusDice = 5;

struct Board {
    int chest, prize; // in coins
    std::vector<int> places;
};
const Board plans[dream::boards] = {
    {800, 12'000, {2, 6, 9, 12, 14, 19, 22, 25, 27, 29}},
    {900, 15'000, {2, 6, 9, 12, 14, 19, 22, 24, 27, 29}},
    {1000, 18'000, {2, 4, 6, 9, 12, 14, 17, 19, 22, 26, 29}},
    {1200, 21'000, {2, 4, 6, 9, 12, 14, 17, 19, 22, 25, 29}},
    {1500, 25'000, {2, 4, 6, 9, 12, 14, 17, 19, 22, 25, 27, 29}},
};
constexpr int giftPlaces[] = {3, 5, 7, 8, 10, 11, 13, 15, 16, 18, 20, 21, 23, 28}; // nothing else ever lies there

constexpr int firstDeal[] = {undo, coinBag, dreamBonus, wand, coins, bigCoinBag, joker, lightning, wildcard, coinStack};
constexpr int always[] = {coinBag, wildcard, coins, coinStack, dreamBonus};
constexpr int further[] = {joker,     undo,      lightning, wand,     dice,    fiveCards,
                           twoJokers, dreamDice, freeDrop,  wildcard, wildcard};
constexpr int surprises[] = {joker,         fiveCards, undo,          lightning,  wand,
                             dice,          twoJokers, lightningTime, wandTime,   diceTime,
                             twoJokersTime, coins,     freeDrop,      dreamBonus, dreamDice};
constexpr int chestSurprises = 13; // the first of them

const StoredNumber ticketsWon("dream_ticket");
const StoredNumber cycle("dice_index", 1, {1, 100'000});
const StoredNumber place("m_arrowIndex", 0, {0, dream::squares - 1});
const StoredNumber collected("collect_money");
const StoredNumber chestsOpen("show_reward_times", 0, {0, dream::chests - 1});
const StoredNumber dealt("initDeamData", 0, {0, 1});
const StoredNumber hasThrown("firstDashTool", 0, {0, 1}); // ever
const StoredNumber throwsMade("showDiceGuideTimes");

// What the way up to the moon has still to show
const StoredNumber clearedLast("dice_level_old", 0, {0, dream::boards - 1});
const StoredNumber clearedOne("showDiceLevelAni", 0, {0, 1});
const StoredNumber clearedAll("bCompleteAllBoards", 0, {0, 1});
const StoredNumber wayKnown("showDreamDashLevelGuide", 0, {0, 1});
const StoredNumber chestsKnown("showDreamDashGuide", 0, {0, 1});

const StoredNumber giftLaid("showGiftTime", 0, {0, 1});
const StoredNumber giftTaken("getGiftTime", 0, {0, 1});
const StoredNumber giftPlace("timeGiftPos", 0, {0, dream::squares - 1});
constexpr const char* giftEnds = "giftTime_endTime";
constexpr int giftLasts = 600;

const StoredMoment lastShown("dream_showtime");
const StoredMoment lastPresent("intervalTime");
const StoredMoment lastFirstPack("intervalFirstBuyTime");
const StoredMoment lastBanner("intervalFlyTime");
int bonusShown = 0; // dice that are still to be shown

StoredNumber boardOf(int turn) {
    return StoredNumber("dice_level_" + std::to_string(turn), 0, {0, dream::boards - 1});
}
StoredNumber bonusOf(int board) {
    return StoredNumber("gold_star_" + std::to_string(board), 0, {0, Item::most});
}
StoredNumber thingAt(int slot) {
    return StoredNumber("show_dash_tool_" + std::to_string(slot), slot, {0, timeGift});
}
StoredNumber placeOfThing(int slot) {
    return StoredNumber("show_dash_tool_pos_" + std::to_string(slot), slot, {0, dream::squares - 1});
}

const Board& plan() {
    return plans[dream::board()];
}
int slots() {
    return int(plan().places.size());
}

// ---- What lies on the pillows

int amountAsItLies(int thing) {
    switch (thing) {
        case coins:
            return 4000;
        case coinStack:
            return 2000;
        case dreamBonus:
            return bonusAtOnce;
        case coinBag:
            return 200;
        case bigCoinBag:
            return 400;
        default:
            return 1;
    }
}

std::vector<int> anyDeal() {
    std::vector<int> things(std::begin(always), std::end(always)), more(std::begin(further), std::end(further));
    std::ranges::shuffle(more, chance::generator());
    more.resize(size_t(slots()) - things.size());
    things.insert(things.end(), more.begin(), more.end());
    std::ranges::shuffle(things, chance::generator());
    return things;
}

void deal() {
    const std::vector<int> things =
        hasThrown.get() ? anyDeal() : std::vector(std::begin(firstDeal), std::end(firstDeal));
    for (int slot = 0; slot < slots(); slot++) {
        placeOfThing(slot).set(plan().places[size_t(slot)]);
        thingAt(slot).set(things[size_t(slot) % things.size()]);
    }
    dealt.set(1);
}

/// `count` of a surprise, or `coinsWon`.
Item amountOf(int thing, int count, int coinsWon) {
    if (lightningTime <= thing && thing <= twoJokersTime) return {GameItem(thing), 10 + chance::below(6)};
    return {GameItem(thing), thing == coins || thing == dreamBonus ? coinsWon : count};
}

/// One of the first so many.
Item surprise(int outOf, int count, int coinsWon) {
    return amountOf(surprises[chance::below(outOf)], count, coinsWon);
}

// ---- The gift that lies there for ten minutes

int giftsOpened = 0; // since the game has started: what they hold comes in turn

int giftSeconds() {
    const double left = engine::Store::get().real(giftEnds) - DeferAllSecs();
    return left > 0 && left <= giftLasts ? int(left) : 0;
}

/// A new one comes as soon as a chest is open, or else some time after the last one.
void layGift() {
    const double since = DeferAllSecs() - engine::Store::get().real(giftEnds);
    if (giftLaid.get() || since < giftLasts) return;
    engine::Store::get().set(giftEnds, double(DeferAllSecs() + giftLasts));
    int square = 0;
    do square = giftPlaces[chance::below(int(std::size(giftPlaces)))];
    while (square == place.get());
    giftPlace.set(square);
    giftLaid.set(1);
    giftTaken.set(0);
}

void letNextGiftCome() {
    if (dream::timeGift().square >= 0) return;
    engine::Store::get().set(giftEnds, 0.0);
    giftLaid.set(0);
    giftTaken.set(0);
}

// ---- A throw

Item land(const Item& lay) {
    if (lay.item == coinBag || lay.item == bigCoinBag) { // for the chests
        collected.change(lay.count);
        return lay;
    }
    Item found = lay;
    if (lay.item == wildcard)
        found = surprise(int(std::size(surprises)), 1 + chance::below(2), 2000 + 100 * chance::below(26));
    if (lay.item == timeGift) {
        giftTaken.set(1);
        found = amountOf(surprises[giftsOpened++ % int(std::size(surprises))], 1, 1000 + 100 * chance::below(26));
    }
    if (found.count) credit(found);
    return found;
}

std::vector<Item> openChest() {
    const std::vector<Item> goods{{dreamBonus, bonusAtOnce},
                                  {dreamDice, 1 + chance::below(2)},
                                  surprise(chestSurprises, 1 + chance::below(2), 2000)};
    std::ranges::for_each(goods, credit);
    return goods;
}

/// Pays for it, and goes on to the next one.
int finishBoard() {
    const int board = dream::board(), prize = dream::prize(), next = (board + 1) % dream::boards;
    credit({coins, prize});
    collected.set(0);
    chestsOpen.set(0);
    dealt.set(0);
    clearedLast.set(board);
    clearedOne.set(1);
    if (!next) {
        cycle.change(1);
        clearedAll.set(1);
        credit({coins, dream::grandPrize});
    }
    boardOf(cycle.get()).set(next);
    bonusOf(next).set(0);
    return prize;
}

} // namespace

namespace dream {

const StoredCounter dice{StoredNumber("dice_count", firstDice), changed};

void begin() {
    for (const auto* number :
         {&place, &chestsOpen, &collected, &dealt, &ticketsWon, &clearedLast, &clearedOne, &clearedAll})
        number->set(0);
    cycle.set(1);
    boardOf(1).set(0);
    bonusOf(0).set(0);
    engine::Store::get().set(giftEnds, double(DeferAllSecs() + giftLasts));
    dice.number.set(firstDice);
    engine::events::post(changed);
}

int tickets() {
    return ticketsWon.get();
}
void levelWon(const WonLevel&) {
    if (dreamDash.running()) ticketsWon.change(ticketsAWin);
}

int board() {
    return boardOf(cycle.get()).get();
}
int square() {
    return place.get();
}
int coins() {
    return collected.get();
}
int chestCoins() {
    return plan().chest;
}
int opened() {
    return chestsOpen.get();
}
int prize() {
    return plan().prize + bonusOf(board()).get();
}
void addPrize(int by) {
    bonusOf(board()).change(by);
}

Item at(int square) {
    if (timeGift().square == square) return {item::timeGift, 1};
    for (int slot = 0; slot < slots() && dealt.get(); slot++) {
        if (placeOfThing(slot).get() != square) continue;
        const int thing = thingAt(slot).get();
        const bool isKnown = thing == wildcard || ItemService::isCounted(GameItem(thing));
        return {GameItem(thing), isKnown ? amountAsItLies(thing) : 0};
    }
    return {item::coins, 0};
}

TimeGift timeGift() {
    const int left = giftSeconds();
    if (!giftLaid.get() || giftTaken.get() || !left) return {};
    return {giftPlace.get(), left};
}

int arrive() {
    constexpr int patience = 2 * EventRun::day;
    OdrShowed();
    diceTickets.exchange(ticketsWon, dice);
    if (!dealt.get()) deal();
    const bool isNew = !lastPresent.get();
    if (lastPresent.secondsSince() < patience) return 0;
    lastPresent.isNow();
    if (isNew) return 0;
    dice.change(1);
    return 1;
}

Throw roll() {
    if (!dice.get() || !dealt.get()) return {};
    constexpr int leastCoins = 11, moreCoins = 9;
    Throw done{.from = square()};
    for (int& face : done.faces) face = 1 + chance::below(6);
    if (!hasThrown.get()) done.faces = {2, 4}; // to a purse
    hasThrown.set(1);
    throwsMade.change(1);
    dice.change(-1);
    done.steps.resize(size_t(done.walks()));
    for (int& step : done.steps) step = leastCoins + chance::below(moreCoins);
    collected.change(std::accumulate(done.steps.begin(), done.steps.end(), 0));
    place.set((done.from + done.walks()) % squares);
    done.lay = at(square());
    if (done.lay.count) done.found = land(done.lay);
    layGift();
    if (coins() < chestCoins() * (opened() + 1)) return done;
    letNextGiftCome();
    if (opened() + 1 == chests) {
        done.bonus = bonusOf(board()).get();
        done.boardPrize = finishBoard();
        done.grandPrize = clearedAll.get() ? grandPrize : 0;
    } else {
        chestsOpen.change(1);
        done.chest = openChest();
    }
    return done;
}

Way way() {
    const Way news{board(), clearedOne.get() ? clearedLast.get() : -1, clearedAll.get() != 0};
    clearedOne.set(0);
    clearedAll.set(0);
    return news;
}

void packPaid(const Product&) {
    constexpr Item more{dreamDice, bonusDice};
    if (lastFirstPack.secondsSince() < EventRun::day) return;
    lastFirstPack.isNow();
    if (features::keptForNextRun(more)) return;
    bonusShown = more.count;
    credit(more);
}

int takeBonusDice() {
    return std::exchange(bonusShown, 0);
}

bool bannerFlies() {
    constexpr int often = 1800;
    if (lastFirstPack.secondsSince() < EventRun::day || lastBanner.secondsSince() < often) return false;
    lastBanner.isNow();
    return true;
}

bool HoorayShow() {
    constexpr int news = 5 * EventRun::day - 15, often = 1020;
    const int left = dreamDash.left();
    return left > 0 && (left > news || ticketsWon.get() == diceTickets.price) && lastShown.secondsSince() > often;
}
void OdrShowed() {
    lastShown.isNow();
}

int throws() {
    return throwsMade.get();
}
bool knowsWay() {
    return wayKnown.get();
}
void learnWay() {
    wayKnown.set(1);
}
bool knowsChests() {
    return chestsKnown.get();
}
void learnChests() {
    chestsKnown.set(1);
}

} // namespace dream
