#include "games/journey/Journey.h"

#include <algorithm>
#include <string_view>

#include "Young/Moment.h"
#include "Young/Random.h"
#include "engine/core/Events.h"
#include "events/board/DiceTickets.h"
#include "player/Rewards.h"

using namespace item;
using journey::Stone, journey::Task;

namespace {

// ---- The way: a plain stone, coins, a chest, a building, the palace
constexpr std::string_view way =
    "..c..c..c.x...c..c.c..x.c..c...c..x...c.c..c.x..b"
    "...c...c..x..c...c..c.x..c...c..c..x.c.c..c..x..b"
    "..c..x..c..c..c..x..c..c...c..x.c..c...c..x..c..b"
    "...x.c..c..c.x..c.c..c..x..c...c..c..x...c...c..b"
    "..c.c..c.x..c...c.c...x..c...c.c...x.c..c..c.x..b"
    "...c...c..x..c..c...c.x..c..c.c...x.c..c..c..x..b"
    "..c..x..c.c..c..x..c..c.c..x..c...c..c.x.c...c..b"
    "...x..c..c..c...x...c..c.c.x...p";
static_assert(way.size() == journey::stones);

constexpr int steps[journey::faces] = {1, 2, 3, 4, 5, 6, 10, 20};
constexpr int minute = 60, hour = 3600;
constexpr int firstDice = 2;
constexpr int ofAPack = 30 * minute, mostBought = 10 * hour, taskTime = 28 * hour;

constexpr Item chestPrizes[] = {{lightning, 2}, {twoJokers, 2}, {journeyDice, 2}, {joker, 1},  {cash, 2000},
                                {balloon, 1},   {cash, 3000},   {item::dice, 2},  {cash, 5000}};
constexpr int withoutBalloon = 5; // the first ones

// What a task wants: at least, and so many steps more.
struct TaskRow {
    int least, choices, each;
};
constexpr TaskRow taskRows[] = {{30, 20, 1}, {10, 10, 1}, {80, 30, 1}, {11'000, 6, 1000}, {2, 4, 1}};

// ---- What is stored
StarList state("asiajourney_config");
const StarNumber ticketsWon(state, {});

} // namespace

const Counter journey::dice{{state, {.first = firstDice}}, diceChanged};

namespace {

const StarNumber lastFace(state, {.most = journey::faces - 1, .first = journey::faces - 1});
const StarNumber boardLesson(state, {.most = 6, .stays = true});
const StarNumber place(state, {.most = journey::stones});
const StarMoment extraCoinsEnd(state, {.stays = true});
const StarMoment superDiceEnd(state, {.stays = true});
const StarNumber built(state, {.most = journey::storeys, .times = journey::buildings});
const StarNumber palaceBuilt(state, {.most = journey::palaceStoreys});
const StarNumber extraPrize(state, {});
const StarMoment taskEnd(state, {});
const StarNumber taskType(state, {.most = int(std::size(taskRows)) - 1});
const StarNumber taskTarget(state, {.least = 2, .first = 2});
const StarNumber taskProgress(state, {});
const StarNumber finished(state, {});
const StarNumber hourEnds(state, {.times = journey::buildings + 1});
const StarNumber taskLesson(state, {.most = 1, .stays = true});
const StarNumber balloonLesson(state, {.most = 1, .stays = true});
const StarMoment lastShown(state, {});
// Packs that were paid for when the event was over.
constexpr StarEntry latePacks{.most = mostBought / ofAPack, .stays = true};
const StarNumber extraCoinsLate(state, latePacks), superDiceLate(state, latePacks);

void post(const char* event) {
    engine::events::post(event);
}

void advance(Task what, int done) {
    if (what != journey::task() || !journey::taskLeft()) return;
    taskProgress.set(journey::taskDone() + done);
    post(journey::taskChanged);
}

int win(int coinCount) {
    credit({coins, coinCount});
    advance(Task::coins, coinCount);
    return coinCount;
}

int fewCoins() {
    return win(1000 * (1 + chance::below(2)));
}

/// Gives its face.
int throwDie() {
    lastFace.set(chance::below(journey::faces));
    journey::dice.change(-1);
    advance(Task::throwDice, 1);
    advance(Task::points, journey::points(lastFace.get()));
    return lastFace.get();
}

bool stopsAt(int position) {
    return journey::buildingAt(position) >= 0;
}

/// How far a balloon carries the panda: to a plain stone, and never past a building.
int reach(int from) {
    constexpr int most = 30, last = 314; // from where
    if (from > last) return 0;
    for (int ahead = 0; ahead < most; ahead++)
        if (stopsAt(from + ahead)) return 0;
    for (int stone = most; stone > 0; stone--)
        if (journey::stoneAt(from + stone) == Stone::plain) return stone;
    return 0;
}

journey::Chest openChest() {
    constexpr int worthIt = 10;
    advance(Task::chests, 1);
    const int far = reach(place.get());
    int row = chance::below(int(std::size(chestPrizes)));
    if (chestPrizes[row].item == balloon && far < worthIt) row = chance::below(withoutBalloon);
    journey::Chest found{chestPrizes[row]};
    if (found.prize.item == cash)
        extraPrize.change(found.prize.count);
    else if (found.prize.item == balloon)
        place.change(found.flies = far);
    else
        credit(found.prize);
    return found;
}

// ---- What is bought

int boughtTime(const StarMoment& end) {
    return std::min(end.secondsLeft(), mostBought);
}

void lengthen(const StarMoment& end, int packs) {
    if (packs) end.isIn(boughtTime(end) + packs * ofAPack);
}

/// A pack brings five dice more than stand on it, and half an hour. Where the run is over before that, all of it comes
/// in the next one.
void sell(const StarMoment& end, const StarNumber& late) {
    constexpr Item more{journeyDice, 5};
    const bool waits = features::keptForNextRun(more);
    if (!waits) {
        lengthen(end, 1);
        credit(more);
    }
    if (waits || boughtTime(end) > longJourney.left()) late.change(1);
    post(journey::diceChanged);
}

} // namespace

namespace journey {

void begin() {
    state.reset();
    newTask();
    post(diceChanged);
    lengthen(extraCoinsEnd, extraCoinsLate.get());
    lengthen(superDiceEnd, superDiceLate.get());
    for (const auto* late : {&extraCoinsLate, &superDiceLate}) late->reset();
}
std::vector<Item> end() {
    auto goods = claimTask();
    addTo(goods, {coins, collect()});
    return goods;
}

bool HoorayShow() {
    constexpr int often = 1200, enough = 2;
    return longJourney.running() && longJourney.tickets.plays() >= enough && lastShown.secondsSince() > often;
}
void OdrShowed() {
    lastShown.isNow();
}

Stone stoneAt(int position) {
    if (position < 1 || position > stones) return Stone::start;
    switch (way[size_t(position - 1)]) {
        case 'c':
            return Stone::coins;
        case 'x':
            return Stone::chest;
        case 'b':
            return Stone::building;
        case 'p':
            return Stone::palace;
        default:
            return Stone::plain;
    }
}
int buildingAt(int position) {
    const Stone stone = stoneAt(position);
    if (stone == Stone::palace) return palace;
    return stone == Stone::building ? int(std::ranges::count(way.substr(0, size_t(position)), 'b')) - 1 : -1;
}
int stoneOf(int building) {
    int position = 1;
    while (buildingAt(position) != building) position++;
    return position;
}

int tickets() {
    return ticketsWon.get();
}
void addTickets(int by) {
    ticketsWon.change(by);
}
int position() {
    return place.get();
}
void changeTickets() {
    diceTickets.exchange(ticketsWon, dice);
}

int face() {
    return lastFace.get();
}
int points(int which) {
    return steps[which] * (superDice() ? 2 : 1);
}
int superDice() {
    return boughtTime(superDiceEnd);
}
int extraCoins() {
    return boughtTime(extraCoinsEnd);
}
void superDicePaid(const Product&) {
    sell(superDiceEnd, superDiceLate);
}
void extraCoinsPaid(const Product&) {
    sell(extraCoinsEnd, extraCoinsLate);
}

// ---- a walk

bool canWalk() {
    const int here = buildingAt(position());
    return dice.get() > 0 && (here < 0 || (here != palace && isRaised(here)));
}

Walk walk() {
    if (!canWalk()) return {};
    Walk done{.face = throwDie(), .from = position()};
    done.to = done.from;
    for (int step = points(done.face); step > 0 && (done.to == done.from || !stopsAt(done.to)); step--) done.to++;
    place.set(done.to);
    advance(Task::walk, done.to - done.from);
    const Stone stone = stoneAt(done.to);
    if (stone == Stone::coins || (stone == Stone::plain && extraCoins())) done.coins = fewCoins();
    if (stone == Stone::building) hourEnds.set(buildingAt(done.to), DeferAllSecs() + hour);
    if (stone == Stone::chest) done.chest = openChest();
    if (done.chest.flies && extraCoins()) done.coinsAfter = fewCoins();
    return done;
}

// ---- a building

int needs(int building) {
    return building == palace ? palaceStoreys : storeys;
}
int raised(int building) {
    return building == palace ? palaceBuilt.get() : built.get(building);
}
bool isRaised(int building) {
    return raised(building) == needs(building);
}
int hourLeft(int building) {
    const int seconds = hourEnds.get(building) - DeferAllSecs();
    return 0 < seconds && seconds < hour ? seconds : 0;
}
int coinsOf(int building) {
    return building < 3 ? 10'000 : 11'000;
}
std::vector<Item> prizesOf(int building) {
    return {{building % 2 ? joker : fiveCards, 1}, {journeyDice, 3}, {GameItem(lightning + building % 4), 1}};
}

Raise raise() {
    const int here = buildingAt(position());
    if (here < 0 || isRaised(here) || !dice.get()) return {};
    Raise done{.face = throwDie(), .from = raised(here)};
    done.to = std::min(done.from + points(done.face), needs(here));
    if (here == palace) {
        palaceBuilt.set(done.to);
        return done;
    }
    built.set(here, done.to);
    if (!isRaised(here)) return done;
    done.coins = win(coinsOf(here));
    if (hourLeft(here)) done.prizes = prizesOf(here);
    std::ranges::for_each(done.prizes, credit);
    post(diceChanged); // they can be thrown for the way again
    return done;
}

int grandPrize() {
    return basePrize + extraPrize.get();
}
bool isComplete() {
    return isRaised(palace);
}
int collect() {
    if (!isComplete()) return 0;
    const int prize = grandPrize();
    // The player's dice go along on the next journey, and so does a task that is done.
    for (const auto* number : {&ticketsWon, &lastFace, &place, &built, &palaceBuilt, &extraPrize, &finished, &hourEnds})
        number->reset();
    if (taskDone() < taskNeeds()) newTask();
    dice.change(std::max(firstDice - dice.get(), 0));
    credit({coins, prize});
    return prize;
}

// ---- the task

Task task() {
    return Task(taskType.get());
}
int taskNeeds() {
    return taskTarget.get();
}
int taskDone() {
    return std::min(taskProgress.get(), taskNeeds());
}
int taskLeft() {
    return taskEnd.secondsLeft(taskTime);
}
int tasksFinished() {
    return finished.get();
}
std::vector<Item> taskPays() {
    constexpr int first = 3;
    std::vector<Item> all{{journeyDice, 3}};
    if (tasksFinished() < first) all.push_back({fiveCards, 1});
    return all;
}
std::vector<Item> claimTask() {
    if (taskDone() < taskNeeds()) return {};
    const auto all = taskPays();
    std::ranges::for_each(all, credit);
    finished.change(1);
    newTask();
    return all;
}
void newTask() {
    taskType.set(chance::below(int(std::size(taskRows))));
    const auto [least, choices, each] = taskRows[taskType.get()];
    taskTarget.set(least + each * chance::below(choices));
    taskProgress.set(0);
    taskEnd.isIn(taskTime);
    post(taskChanged);
}

int lesson(Lesson of) {
    return (of == board ? boardLesson : of == tasks ? taskLesson : balloonLesson).get();
}
void setLesson(Lesson of, int step) {
    (of == board ? boardLesson : of == tasks ? taskLesson : balloonLesson).set(step);
}

} // namespace journey
