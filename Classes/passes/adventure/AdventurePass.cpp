#include "passes/adventure/AdventurePass.h"

#include <algorithm>

#include "Young/Clock.h"
#include "Young/Random.h"
#include "Young/StarList.h"
#include "engine/core/Events.h"
#include "engine/store/Store.h"
#include "passes/PaidPass.h"
#include "player/Rewards.h"

using namespace item;

namespace {

constexpr int mostPoints = 1000, mostTask = 4000, mostTier = 100'000, lastKind = int(PassTask::count) - 1;
StarList state("adventure_pass_config");
const StarNumber tickets(state, {.first = 2}); // as every event has them; nothing costs any here
const StarNumber lap(state, {.least = 1, .most = 2, .first = 1});
const StarNumber reached(state, {.least = 1, .most = mostTier, .first = 1});
const StarNumber boughtInFirstLap(state, {.most = 1}); // only tells whoever looks into a stored game, like `complete`
const StarNumber lessons(state, {.most = 5, .stays = true});
const StarNumber vip(state, {.most = 1});
const StarNumber pool(state, {.most = mostPoints}); // the same as `points`: they are spent at once
const StarNumber points(state, {.most = mostPoints});
const StarNumber bonusBoxes(state, {.most = mostTier});
const StarNumber complete(state, {.most = 1});
const StarNumber kind[pass::tasks] = {{state, {.most = lastKind, .first = 0}},
                                      {state, {.most = lastKind, .first = 1}},
                                      {state, {.most = lastKind, .first = 2}}};
const StarNumber stage(state, {.most = 2, .times = pass::tasks});
const StarNumber progress(state, {.most = mostTask, .times = pass::tasks});
const StarNumber seen(state, {.most = mostTask, .times = pass::tasks});
const StarNumber taken(state, {.most = 1, .times = 2 * pass::tiers}); // the free line's, then those for VIPs

// ---- The rule book

/// A task has two or three stages, some harder than others; which one comes is chance.
struct Stage {
    int target, points;
};
const std::vector<Stage> stages[] = {
    {{1, 10}, {3, 30}, {5, 50}},               // fewLevels
    {{5, 20}, {10, 40}, {20, 60}},             // manyLevels
    {{20, 30}, {40, 60}},                      // thirdSuit
    {{20, 30}, {40, 60}},                      // secondSuit
    {{20, 30}, {40, 60}},                      // firstSuit
    {{20, 30}, {40, 60}},                      // fourthSuit
    {{3, 30}, {6, 60}},                        // fullStreak
    {{6, 30}, {12, 60}},                       // cardLeftInStock
    {{1000, 30}, {2000, 60}, {mostTask, 120}}, // coinOfLevel
    {{50, 30}, {100, 60}},                     // blackCard
    {{50, 30}, {100, 60}},                     // redCard
    {{1, 40}, {2, 80}, {3, 120}},              // jokerDropped
    {{1, 15}, {2, 30}, {3, 45}},               // fiveMoreCards
};

/// From each tier to the next one, in both laps; from the last one to a box.
constexpr int pointsNeeded[][pass::tiers + 1] = {
    {0, 20, 40, 60, 90, 120, 150, 180, 200, 200, 1000},
    {0, 50, 100, 150, 200, 250, 300, 350, 400, 600, 1000},
};

constexpr Item freeLine[][pass::tiers] = {
    {{coins, 1000},
     {lightningTime, 10},
     {undo, 1},
     {wandTime, 10},
     {coins, 1000},
     {diceTime, 10},
     {undo, 1},
     {twoJokersTime, 10},
     {coins, 2000},
     {fiveCards, 1}},
    {{coins, 2000},
     {lightningTime, 15},
     {undo, 2},
     {wandTime, 15},
     {coins, 2000},
     {diceTime, 15},
     {undo, 2},
     {twoJokersTime, 15},
     {coins, 4000},
     {joker, 1}},
};
constexpr Item vipLine[] = { // twice as many in the second lap
    {coins, 5000}, {lightning, 2}, {fiveCards, 1}, {wand, 2},       {coins, 5000},
    {dice, 2},     {fiveCards, 1}, {twoJokers, 2}, {coins, 10'000}, {joker, 1}};
constexpr Item inBoxes[] = {{coins, 15'000}, {joker, 2}, {dice, 2}, {fiveCards, 2}};

constexpr EventRun cycle{.lasts = 36'000, .rests = EventRun::day};
constexpr const char* endKey = "refresh_run_endtime"; // kept as a real number
const StoredNumber cycleEnds(endKey);

// ---- Points

void setPoints(int now) {
    pool.set(now);
    points.set(now);
}

void reachNextTier() {
    setPoints(0);
    reached.change(1);
    if (pass::tier() > pass::tiers && pass::secondLap()) bonusBoxes.change(1);
    if (pass::isComplete()) complete.set(1);
}

std::vector<pass::Stretch> earn(int more) {
    std::vector<pass::Stretch> way;
    while (more > 0 && !pass::isComplete()) {
        auto next = pass::stretch();
        next.to = std::min(next.from + more, next.needed);
        more -= next.to - next.from;
        way.push_back(next);
        if (next.to < next.needed)
            setPoints(next.to);
        else
            reachNextTier();
    }
    return way;
}

// ---- Tasks

/// Of another kind than the other two.
void drawTask(int place) {
    std::vector<int> kinds;
    for (int each = 0; each < int(PassTask::count); each++) {
        const auto has = [&](int other) { return other != place && kind[other].get() == each; };
        if (!has(0) && !has(1) && !has(2)) kinds.push_back(each);
    }
    const int drawn = kinds[size_t(chance::below(int(kinds.size())))];
    kind[place].set(drawn);
    stage.set(place, chance::below(int(stages[drawn].size())));
    progress.set(place, 0);
    seen.set(place, 0);
}

// ---- Rewards

int slotOf(pass::Line line, int tier) {
    return int(line) * pass::tiers + tier;
}

/// In the lap that it was paid for.
void openPaid() {
    if (!pass::secondsOfVip() || pass::isVip()) return;
    const int line = paidPass::opens(pass::vipProduct(), pass::secondLapVip);
    if (!line) return;
    lap.set(line == pass::secondLapVip ? 2 : 1);
    vip.set(1);
}

/// The first lap ends with its last reward. VIPs of the second one pay anew.
void endLap() {
    if (std::ranges::count(taken.all(), 0) || pass::secondLap()) return;
    lap.set(2);
    reached.set(1);
    for (const StarNumber& begins : {complete, vip, taken}) begins.reset();
    setPoints(0);
    openPaid();
}

std::vector<Item> vipGoods(int itsLap) {
    std::vector<Item> all{{coins, 0}};
    for (const auto& [item, count] : vipLine) addTo(all, {item, count * itsLap});
    std::ranges::sort(all.begin() + 1, all.end(), {}, &Item::item);
    return all;
}

/// It opens the line of the lap that it was ordered for, and that line once.
bool opens(const Product& line) {
    if (!adventurePass.running()) return !paidPass::waits(line.number);
    pass::refresh(); // or what has just been paid would go with the tasks of ten hours ago
    return !pass::isVip() && pass::secondLap() == (line.number == pass::secondLapVip);
}

} // namespace

namespace pass {

// (The first tier needs no points.)
std::vector<Item> end() {
    handIn();
    std::vector<Item> goods;
    if (tier() > 1 || isVip()) goods = takeAll();
    while (const auto won = openBox()) goods.push_back(*won);
    state.reset();
    return goods;
}

// ---- Tasks

void levelWon(const WonLevel& level) {
    if (!adventurePass.running()) return;
    for (int place = 0; place < tasks; place++) {
        const Task now = task(place);
        progress.set(place, std::min(now.done + level.done[size_t(now.kind)], now.target));
    }
}

Task task(int place) {
    const int itsKind = kind[place].get();
    const auto& all = stages[itsKind];
    const auto& [target, pays] = all[std::min(size_t(stage.get(place)), all.size() - 1)];
    return {PassTask(itsKind), progress.get(place), target, pays, seen.get(place)};
}

bool hasFinished() {
    return task(0).finished() || task(1).finished() || task(2).finished();
}

void see() {
    for (int place = 0; place < tasks; place++) seen.set(place, progress.get(place));
}

// A task that hasn't been begun gets its first step as a present. It may be its only one.
std::optional<HandedIn> handIn() {
    if (!hasFinished()) return {};
    HandedIn all;
    int won = 0;
    for (int place = 0; place < tasks; place++) {
        const Task before = task(place);
        if (!before.done) progress.set(place, 1);
        all.tasks[size_t(place)] = task(place);
        if (task(place).finished()) won += task(place).points;
    }
    all.way = earn(won);
    see();
    for (int place = 0; place < tasks; place++)
        if (task(place).finished()) drawTask(place);
    return all;
}

// ---- The track

bool secondLap() {
    return lap.get() == 2;
}
bool isComplete() {
    return tier() >= tiers && !secondLap();
}
int tier() {
    return std::min(reached.get(), secondLap() ? mostTier : tiers);
}
Stretch stretch() {
    const int now = points.get();
    return {tier(), now, now, pointsNeeded[secondLap()][std::min(tier(), tiers)]};
}

bool isVip() {
    return vip.get();
}
Item reward(Line line, int tier) {
    if (line == Line::free) return freeLine[secondLap()][tier];
    return {vipLine[tier].item, vipLine[tier].count * lap.get()};
}
bool isTaken(Line line, int tier) {
    return taken.get(slotOf(line, tier));
}
bool canTake(Line line, int which) {
    return which < tier() && !isTaken(line, which) && (line == Line::free || isVip());
}

int waiting() {
    int all = isVip() ? boxes() : 0;
    for (int each = 0; each < tiers; each++) all += canTake(Line::free, each) + canTake(Line::vip, each);
    return all;
}

std::optional<Item> take(Line line, int which) {
    if (!canTake(line, which)) return {};
    const Item won = reward(line, which);
    credit(won);
    taken.set(slotOf(line, which), 1);
    endLap();
    return won;
}

std::vector<Item> takeAll() {
    std::vector<Item> all;
    for (int each = 0; each < tiers; each++)
        for (const Line line : {Line::free, Line::vip})
            if (const auto won = take(line, each)) all.push_back(*won);
    return all;
}

int boxes() {
    return bonusBoxes.get();
}
std::optional<Item> openBox() {
    if (!isVip() || !boxes()) return {};
    const Item won = inBoxes[chance::below(int(std::size(inBoxes)))];
    credit(won);
    bonusBoxes.change(-1);
    return won;
}

std::vector<Item> vipRewards() {
    return vipGoods(lap.get());
}
std::vector<Item> brings(const Product& line) {
    return opens(line) ? std::vector<Item>() : vipGoods(line.number == secondLapVip ? 2 : 1);
}
void paid(const Product& line) {
    if (!opens(line)) return;
    paidPass::paid(line.number, secondsOfVip());
    if (!adventurePass.running()) return;
    if (line.number == firstLapVip) boughtInFirstLap.set(1);
    vip.set(1);
    engine::events::post(changed);
}
int vipProduct() {
    return secondLap() ? secondLapVip : firstLapVip;
}

// ---- Time

int secondsToRefresh() {
    return std::max(cycle.left(cycleEnds.get()), 0);
}
int secondsOfVip() {
    return std::min(secondsToRefresh(), std::max(adventurePass.left(), 0));
}

void refresh() {
    if (secondsToRefresh()) return openPaid();
    const auto goods = end();
    engine::Store::get().set(endKey, double(DeferAllSecs() + cycle.lasts));
    bringHome(adventurePass.name, goods);
    for (int place = 0; place < tasks; place++) drawTask(place);
    openPaid();
    engine::events::post(changed);
}

int lesson() {
    return lessons.get();
}
void setLesson(int step) {
    lessons.set(step);
}

} // namespace pass
