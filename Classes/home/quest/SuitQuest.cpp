#include "home/quest/SuitQuest.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "Young/Moment.h"
#include "Young/Random.h"
#include "Young/Settings.h"
#include "cards/LevelData.h"
#include "cards/road/Result.h"
#include "player/Rewards.h"
#include "shell/Feature.h"

using namespace item;

namespace {

constexpr int firstLevel = 20;
constexpr int hour = 3600, day = 24 * hour, longest = 2 * day;
constexpr int firstTarget = 50, highest = 600;

const StoredNumber suit("quest_type", -1, {-1, 3});
const StoredMoment ends("quest_end_time");
const StoredNumber target("quest_finish_count", 0, {0, highest});
const StoredNumber points("quest_current_count", 0, {0, highest});
const StoredNumber prizeItem("quest_reward_item"), prizeCount("quest_reward_item_count");

constexpr Item prizes[] = {{diceTime, 10},      {lightningTime, 15}, {undo, 2},      {coins, 2000},
                           {levelCoinTime, 15}, {dice, 2},           {wandTime, 10},              // for short ones
                           {coins, 4000},       {levelCoinTime, 15}, {dice, 2},                   // from 201 points on
                           {fiveCards, 1},      {coins, 6000},       {coins, 4000},  {joker, 1}}; // from 301 on

/// Whoever has been away for half a day begins with two easy quests: how many they have had, -1 before that.
int welcomedBack = -1;
QuestNews& unseen = *new QuestNews; // never ends: at the exit, what it holds back would miss its counters

bool running() {
    return ends.secondsLeft(longest) > 0;
}

int oneOf(std::initializer_list<int> all) {
    return std::data(all)[chance::below(int(all.size()))];
}

int prizeFor(int itsTarget) {
    const int now = DeferAllSecs();
    return itsTarget > 300 ? now % 4 + 10 : itsTarget > 200 ? now % 3 + 7 : now % 7;
}

Item prize() {
    const Item stored{GameItem(prizeItem.get()), prizeCount.get()};
    const auto known = std::ranges::find_if(
        prizes, [&](const Item& each) { return each.item == stored.item && each.count == stored.count; });
    return known == std::end(prizes) ? prizes[0] : *known;
}

} // namespace

bool SuitQuest::HoorayShow() {
    return LevelData::level() >= firstLevel && !features::get(FeatureId::pass).running();
}

int SuitQuest::type() {
    return HoorayShow() ? suit.get() : -1;
}

bool SuitQuest::leans() {
    return welcomedBack < 2;
}

QuestProgress SuitQuest::progress() {
    return {std::max(suit.get(), 0), points.get(), std::max(target.get(), firstTarget), prize()};
}

int SuitQuest::secondsLeft() {
    return ends.secondsLeft();
}

bool SuitQuest::makeExpression(int itsSuit, int rank) {
    constexpr int courtCard = 10;
    if (itsSuit != type() || itsSuit < 0) return false;
    features::collect(FeatureId::quest, std::min(rank + 1, courtCard));
    return true;
}

void SuitQuest::won(int earned) {
    if (earned < 1 || !HoorayShow()) return;
    refreshQuest();
    if (!unseen.points) unseen.before = progress();
    unseen.points += earned;
    for (int missing; earned >= (missing = std::max(progress().target - points.get(), 1)); earned -= missing) {
        const Item won = prize();
        credit(won);
        unseen.prizes.push_back(won);
        unseen.held.push_back(holdBack(won));
        startNextQuest();
    }
    points.change(earned);
}

void SuitQuest::refreshQuest() {
    constexpr int longAway = day / 2;
    if (!HoorayShow()) return;
    if (welcomedBack < 0 && !points.get() && WinHistory::getHandlerWinTime() > longAway) {
        welcomedBack = 0;
        startNextQuest();
    }
    if (!target.get() || !running()) startNextQuest();
}

const QuestNews& SuitQuest::news() {
    return unseen;
}

QuestNews SuitQuest::takeNews() {
    return std::exchange(unseen, {});
}

void SuitQuest::giveBack(QuestNews untold) {
    unseen = std::move(untold);
}

/// The suit stays until the day is over.
void SuitQuest::startNextQuest() {
    int next = nextTarget(), reward = prizeFor(next);
    if (!running()) {
        ends.isIn(day + chance::below(5) * hour);
        suit.set(suit.get() < 0 ? 0 : chance::below(4));
    }
    if (welcomedBack == 0 || welcomedBack == 1) {
        next = firstTarget;
        reward = welcomedBack++;
    }
    target.set(next);
    points.set(0);
    prizeItem.set(prizes[reward].item);
    prizeCount.set(prizes[reward].count);
}

/// They grow to 150, and then vary. A day without a point makes the next one short.
int SuitQuest::nextTarget() {
    const int before = target.get();
    if (before && !running() && !points.get()) return oneOf({80, 100});
    if (before <= 100) return before + 50;
    return chance::percent(35) ? oneOf({200, 300, 400, 500, 600}) : oneOf({100, 150, 200});
}
