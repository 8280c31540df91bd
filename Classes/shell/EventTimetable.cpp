#include "shell/EventTimetable.h"

#include <algorithm>
#include <vector>

#include "Young/Clock.h"
#include "Young/StarList.h"
#include "shell/Feature.h"
#include "shell/Parts.h"

namespace {

constexpr int events = 1 + std::max({
#define FEATURE(name, run, row) run,
#include "shell/FeatureList.inc"
#undef FEATURE
                           });
constexpr int atOnce = 4;
constexpr int ends = 101; // entries: how often each has run, and from here on when its run ends
constexpr int mostRuns = 99'999;
StarList configs("activities_config", {{.most = mostRuns, .times = ends}, {.times = ends}});

using Runs = std::vector<const EventRun*>;

/// By their type; null where the game has no such event.
Runs timetable() {
    Runs all(events);
    for (const Feature* feature : features::all())
        if (feature->run.type != EActivitiesType::none) all[size_t(feature->run.type)] = &feature->run;
    return all;
}

/// Nobody stays more than five runs behind the one that has run most. Gives the least number of runs.
int catchUp(const Runs& all) {
    constexpr int farthest = 5;
    int least = mostRuns, most = 0;
    for (int type = 0; type < events; type++) {
        if (!all[size_t(type)]) continue;
        least = std::min(least, configs.get(type));
        most = std::max(most, configs.get(type));
    }
    least = std::max(least, most - farthest);
    for (int type = 0; type < events; type++) {
        const EventRun* run = all[size_t(type)];
        // One that runs keeps its number: what was ordered in it is known by that.
        if (run && run->secondsLeft() < 1 && configs.get(type) < least) configs.set(type, least);
    }
    return least;
}

/// The wheel comes early, and each time somebody else is asked first.
EActivitiesType atTurn(int turn) {
    constexpr int wheel = int(EActivitiesType::treasureWheel);
    const int place = (turn + getSec()) % events;
    return EActivitiesType(place == 0 || place > wheel ? place : place == 1 ? wheel : place - 1);
}

void settleRun(const Feature& event) {
    if (!event.run.ends || !event.run.number()) return;
    parts().bringHome(event.name, event.run.ends());
}

} // namespace

int EventRun::secondsLeft() const {
    return left(ActivitiesManager::getEndIcecream(type));
}

int EventRun::left(int end) const {
    const int seconds = end - DeferAllSecs();
    return seconds > 0 && seconds <= lasts ? seconds : -1;
}

bool EventRun::rested(int end) const {
    const int ago = DeferAllSecs() - end;
    return ago >= rests || ago < -lasts;
}

int EventRun::number() const {
    return ActivitiesManager::getRunCount(type);
}

void ActivitiesManager::init() {
    features::endAttempt();
    settle();
    features::countPaid();
    const Runs all = timetable();
    const int level = parts().level(), least = catchUp(all);
    int running = int(std::ranges::count_if(all, [](const EventRun* run) { return run && run->secondsLeft() > 0; }));
    for (int turn = 0; turn < events; turn++) {
        const EventRun* run = all[size_t(atTurn(turn))];
        if (!run || run->secondsLeft() > 0) continue;
        const bool due = run->due ? run->due()
                                  : getRunCount(run->type) <= least + 1 && running < atOnce &&
                                        level >= run->leastLevel && run->rested(getEndIcecream(run->type));
        if (!due) continue;
        begin(*run);
        running++;
    }
}

void ActivitiesManager::settle() {
    for (const Feature* event : features::all())
        if (!event->running()) settleRun(*event);
}

void ActivitiesManager::begin(const EventRun& run, int lasts) {
    const auto all = features::all();
    const auto its = std::ranges::find_if(all, [&](const Feature* each) { return each->run.type == run.type; });
    settleRun(**its);
    configs.change(int(run.type), 1);
    NecessaryEndTime(run.type, DeferAllSecs() + (lasts ? lasts : run.lasts));
    features::beginAnew(**its, run.begins);
}

int ActivitiesManager::getEndIcecream(EActivitiesType type) {
    return configs.get(ends + int(type));
}

void ActivitiesManager::NecessaryEndTime(EActivitiesType type, int end) {
    configs.set(ends + int(type), end);
}

int ActivitiesManager::getRunCount(EActivitiesType type) {
    return configs.get(int(type));
}
