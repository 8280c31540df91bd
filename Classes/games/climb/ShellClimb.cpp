#include "games/climb/ShellClimb.h"

#include <algorithm>

#include "Young/Moment.h"
#include "Young/Random.h"
#include "player/CoinsService.h"
#include "player/Rewards.h"

using namespace item;

namespace {

constexpr int perTicket = 2000;

// By these places they are stored.
constexpr Item prizes[] = {{coins, 1500},  {livesTime, 30},     {undo, 1},     {lightning, 1},      {wand, 1},
                           {dice, 1},      {twoJokers, 1},      {joker, 1},    {lightningTime, 10}, {wandTime, 10},
                           {diceTime, 10}, {twoJokersTime, 10}, {fiveCards, 1}};
constexpr int kinds = std::size(prizes);
constexpr int firstPlain = 2, jokers = 7, lastFour = 9, extraCards = 12;

constexpr int treatPrices[] = {0, 15'000, 15'000, 35'000}; // the last one stays

const StoredNumber tickets("shell_ticket", climb::price, {0, climb::price});
const StoredNumber floorNow("shell_floor", -1, {-1, climb::top});
const StoredNumber lastGhost("ghost_floor", -1, {-1, climb::top});
const StoredNumber treats("treat_idx", 0, {0, 10});
const StoredNumber caught("shell_caught", 0, {0, 1});
const StoredMoment lastShown("last_shell_showtime");
StarList found("shell_rewards", {{.most = 1000, .times = kinds}});

void restart(int floor) {
    floorNow.set(floor);
    lastGhost.set(-1);
    treats.set(0);
    caught.set(0);
}

int anyPrize() {
    int kind = chance::below(kinds);
    if (chance::percent(25) && chance::percent(50)) kind = lastFour + chance::below(4);
    const bool dear = kind == jokers || kind == extraCards;
    return dear && chance::percent(50) ? firstPlain + chance::below(4) : kind;
}

/// It spares beginners, and who has just met it; and sooner or later it finds everybody.
bool ghostIn(int shell) {
    constexpr int safeFloors = 3, safeAfter = 2;
    const int floor = floorNow.get(), since = floor - lastGhost.get();
    const bool patient = since < 5 + chance::below(3) - (floor + 5) / 10;
    if (!patient) return true;
    return floor > safeFloors && since > safeAfter && chance::below(climb::shells) == shell;
}

} // namespace

namespace climb {

int ticket() {
    return tickets.get();
}
void CoughTicket(int by) {
    tickets.change(by);
}
void begin() {
    tickets.set(0);
}
std::vector<Item> end() {
    if (isCaught()) caught.set(0);
    return collect();
}

bool HoorayShow() {
    constexpr int news = 14, often = 900;
    const int left = shellClimb.left();
    const bool hasReason = ticket() >= price || left >= shellClimb.run.lasts - news;
    return left > 0 && hasReason && lastShown.secondsSince() > often;
}
void OdrShowed() {
    lastShown.isNow();
}

int floor() {
    return floorNow.get();
}
bool isClimbing() {
    return floor() >= 0;
}
bool atTop() {
    return floor() == top;
}

int startPrice() {
    return (price - ticket()) * perTicket;
}
bool start() {
    if (isClimbing() || !CoinsService::pay(startPrice())) return false;
    tickets.set(0);
    restart(0);
    return true;
}

Pick pick(int shell) {
    if (!isClimbing() || atTop() || isCaught()) return {};
    std::array<int, shells> kindsHeld;
    std::ranges::generate(kindsHeld, anyPrize);
    Pick done{.ghost = ghostIn(shell)};
    for (int i = 0; i < shells; i++) done.held[size_t(i)] = prizes[kindsHeld[size_t(i)]];
    const int ghost = done.ghost ? shell : (shell + 1 + chance::below(shells - 1)) % shells;
    done.held[size_t(ghost)].count = 0;
    if (done.ghost) {
        lastGhost.set(floor());
        caught.set(1);
    } else {
        found.change(kindsHeld[size_t(shell)], 1);
        floorNow.change(1);
    }
    return done;
}

bool isCaught() {
    return isClimbing() && caught.get();
}
int treatPrice() {
    return treatPrices[std::min(treats.get(), int(std::size(treatPrices)) - 1)];
}
bool treat() {
    if (!isCaught() || !CoinsService::pay(treatPrice())) return false;
    treats.change(1);
    caught.set(0);
    return true;
}
void giveUp() {
    found.reset();
    restart(-1);
}

std::vector<Item> won() {
    std::vector<Item> all;
    for (int kind = 0; kind < kinds; kind++) {
        const auto [item, each] = prizes[kind];
        const bool bonus = atTop() && item == coins;
        const int count = std::max(found.get(kind), int(bonus)) * each + bonus * topBonus;
        if (count > 0) all.push_back({item, count});
    }
    return all;
}

std::vector<Item> collect() {
    if (floor() < 1 || isCaught()) return {};
    const auto all = won();
    std::ranges::for_each(all, credit);
    giveUp();
    return all;
}

} // namespace climb
