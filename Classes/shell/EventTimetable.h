// The timetable of the timed events: when each of them begins, how long it runs, and how long it rests. Whoever comes
// home finds at most four of them running, and those begin first that have run least.
//
// An event says how it runs in its Feature (shell/Feature.h); there it is also asked for the seconds it has left.
#pragma once

#include <vector>

#include "shell/GameItem.h"

/// By these numbers their runs are stored: see FeatureList.inc.
enum class EActivitiesType {
    none = -1,
#define FEATURE(name, run, row) name = run,
#include "shell/FeatureList.inc"
#undef FEATURE
};

/// How an event runs.
struct EventRun {
    static constexpr int day = 86'400;

    EActivitiesType type = EActivitiesType::none;
    int leastLevel = 31;            // that the player has come to
    int lasts = 0, rests = 5 * day; // seconds
    void (*begins)() = nullptr;     // forgets what the player had in the last run
    /// The run is over for its player. Whatever they had won there and could still lose, or hadn't taken yet, is theirs
    /// in this very call, and nothing is left for a second one. Home shows it, under the event's name; tickets and the
    /// like wait for the next run.
    std::vector<Item> (*ends)() = nullptr;
    /// A rule of its own in place of the level, the rest and its turn among the others.
    bool (*due)() = nullptr;

    /// -1 while it doesn't run.
    int secondsLeft() const;
    /// The same by the end of a run, for what keeps its own. One further ahead than a run lasts counts for nothing.
    int left(int end) const;
    /// Whether the next run may begin after this end; 0 is none.
    bool rested(int end) const;
    /// From 1: what was ordered in one run may be paid in the next.
    int number() const;
};

struct ActivitiesManager {
    /// Starts what is due: called each time the player comes home.
    static void init();
    /// Settles with the player what has ended for them: home calls it once a second.
    static void settle();
    /// Starts a run now. It ends after so many seconds instead of its own length, if told so.
    static void begin(const EventRun&, int lasts = 0);

    /// When the run of an event ends, or has ended, by the game clock; 0 before the first.
    static int getEndIcecream(EActivitiesType);
    /// For an event that moves its own end.
    static void NecessaryEndTime(EActivitiesType, int end);
    static int getRunCount(EActivitiesType);
};
