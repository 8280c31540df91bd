// The long journey: one die with eight faces, a way of 375 stones with coins and chests, and seven buildings at which
// every walk ends until they are raised: sixty points each, thrown with the same die. At the end of the way a palace
// wants a hundred; then the grand prize is the player's, and a new journey begins.
//
// Here are the rules. A throw is decided when the player throws: where the panda comes to, what it finds there and what
// a building gains is stored in the same frame. The screens (JourneyScreen.h, JourneyBuildingScreen.h) tell of it
// afterwards.
#pragma once

#include <vector>

#include "shell/Feature.h"

extern const Feature longJourney;

namespace journey {

constexpr int stones = 375;              // behind the start, which is 0
constexpr int buildings = 7, palace = 7; // the palace is the eighth, on the last stone
constexpr const char *diceChanged = "aisa_dice_changed", *taskChanged = "aisa_task_changed";

enum class Stone { start, plain, coins, chest, building, palace };
Stone stoneAt(int position);
/// 0 to 7; -1 elsewhere.
int buildingAt(int position);
int stoneOf(int building);

/// A new run. What was paid for too late begins.
void begin();
/// A task that is done, and a grand prize that nobody has seen.
std::vector<Item> end();

// ---- home shows it by itself to those who have dice
bool HoorayShow();
void OdrShowed();

extern const Counter dice;
int tickets(); // on the way to three more dice
void addTickets(int);
int position();
/// For every twelve tickets three dice: done when the player comes to the board.
void changeTickets();

// ---- The die
constexpr int faces = 8;
/// Of the last throw, 0 to 7, and what a face counts just now.
int face();
int points(int face);

// ---- Bought for half an hour: all throws count double, or plain stones pay coins. Seconds left
int superDice();
int extraCoins();
void superDicePaid(const Product&);
void extraCoinsPaid(const Product&);

// ---- A walk
struct Chest {
    Item prize{item::coins, 0}; // item::cash: so much more in the grand prize; item::balloon: it carries the panda on
    int flies = 0;              // ... so many stones
};
struct Walk {
    int face = -1; // nothing was thrown
    int from = 0, to = 0;
    int coins = 0; // on the last stone
    Chest chest;
    int coinsAfter = 0; // where the balloon has landed
};
/// Not from a building that isn't raised, nor from the palace.
bool canWalk();
Walk walk();

// ---- A building, or the palace
constexpr int storeys = 60, palaceStoreys = 100;
int needs(int building);
int raised(int building);
bool isRaised(int building);
/// Seconds that are left for its three prizes.
int hourLeft(int building);
int coinsOf(int building);
std::vector<Item> prizesOf(int building);

struct Raise {
    int face = -1; // nothing was thrown
    int from = 0, to = 0;
    int coins = 0; // it is finished
    std::vector<Item> prizes;
};
/// Where the panda stands.
Raise raise();

// ---- The grand prize
constexpr int basePrize = 100'000;
int grandPrize(); // so far, in coins: with what chests have added
bool isComplete();
/// Once; and a new journey begins.
int collect();

// ---- The task
enum class Task { walk, throwDice, points, coins, chests };
Task task();
int taskNeeds();
int taskDone();
int taskLeft(); // seconds; 0: the time is up
/// So many have been finished in this journey; the first ones bring more.
int tasksFinished();
std::vector<Item> taskPays();
/// What it has brought, and the next one begins; nothing for one that isn't done.
std::vector<Item> claimTask();
void newTask();

/// How much the player knows: of the board, of tasks, of balloons.
enum Lesson { board, tasks, balloons };
int lesson(Lesson);
void setLesson(Lesson, int step);

} // namespace journey
