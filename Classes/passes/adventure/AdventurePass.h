// The adventure pass: won levels bring three tasks forward, finished tasks bring points, and points lead along a track
// of ten tiers with two rewards each, one of them for VIPs. Who has taken all twenty begins a second lap with richer
// ones, and behind its last tier every 1,000 points are a box. Every ten hours all of it begins anew; what was reached
// until then is credited.
//
// Here are the rules. Each call does all that it means in one step: what the player gets is theirs, and the screens
// (AdventureIcon.h, AdventureScreen.h) show it afterwards, or not.
#pragma once

#include <array>
#include <optional>
#include <vector>

#include "shell/Feature.h"

extern const Feature adventurePass;

namespace pass {

constexpr int tasks = 3, tiers = 10;
constexpr const char* changed = "adventure_pass_changed"; // by something else than the screen that is open

/// All begins anew. Gives what the player had reached: it is theirs.
std::vector<Item> end();

// ---- Tasks
void levelWon(const WonLevel&);
struct Task {
    PassTask kind;
    int done, target, points;
    int seen; // what the player knows to be done
    bool finished() const { return done >= target; }
};
Task task(int place);
bool hasFinished();
/// The player has been shown how far the tasks are.
void see();

/// A part of the way to the next tier: the bar fills from one number of points to another.
struct Stretch {
    int tier, from, to, needed;
};
struct HandedIn {
    std::array<Task, pass::tasks> tasks{}; // as they were
    std::vector<Stretch> way;              // that their points have led
};
/// Finished tasks become points, and make room for new ones.
std::optional<HandedIn> handIn();

// ---- The track
bool secondLap();
/// The first lap's last tier is reached: there are no more points to win before all rewards are taken.
bool isComplete();
/// So many are reached, from 1 on.
int tier();
/// On the way to the next one.
Stretch stretch();

enum class Line { free, vip };
bool isVip();
Item reward(Line, int tier);
bool isTaken(Line, int tier);
bool canTake(Line, int tier);
/// Rewards and boxes that can be taken now.
int waiting();
/// Nothing when it can't be taken.
std::optional<Item> take(Line, int tier);
std::vector<Item> takeAll();
/// Boxes are for VIPs, too.
int boxes();
std::optional<Item> openBox();

/// All that the VIP line holds.
std::vector<Item> vipRewards();
constexpr int firstLapVip = 85, secondLapVip = 86; // products
int vipProduct();                                  // that opens it in this lap
/// One that was paid for before brings all rewards at once.
std::vector<Item> brings(const Product&);
void paid(const Product&);

// ---- Time
/// Until everything begins anew.
int secondsToRefresh();
/// ... and the line of a VIP closes: with the event, at the latest.
int secondsOfVip();
/// Begins anew when it is time. What could still be taken is the player's.
void refresh();

/// How much of it the player knows.
int lesson();
void setLesson(int step);

} // namespace pass
