// Events end at their worst moment. What that must not cost.
#include <algorithm>
#include <iterator>
#include <numeric>
#include <sstream>

#include "Evening.h"
#include "Script.h"
#include "engine/core/Log.h"
#include "shell/Feature.h"

using engine::format;

namespace {

using Counts = std::vector<int>; // as `owned` says

/// Which booster it is may be chance: all of them stand in the first one's place.
Counts countsIn(const std::string& said) {
    std::istringstream words(said);
    Counts all{std::istream_iterator<int>(words), {}};
    const auto boosters = all.begin() + item::joker, end = all.begin() + item::lightningTime;
    *boosters = std::accumulate(boosters, end, 0);
    std::fill(boosters + 1, end, 0);
    return all;
}

} // namespace

void Script::ends(const std::string& only) {
    run("kill");
    for (const auto& [id, feature] : featureTable()) {
        const std::string name = features::name(id);
        if (feature->run.type == EActivitiesType::none || (!only.empty() && only != name)) continue;
        run("only " + name);
        int moments = 0;
        for (const Telling& moment : Evening::tellings()) {
            if (moment.event != id) continue;
            try {
                end(moment);
            } catch (const Mistake& mistake) {
                throw Mistake(format("%s ends, moment %d: %s", name.c_str(), moments + 1, mistake.what()));
            }
            moments++;
        }
        if (!moments) throw Mistake(name + " has no EndHabit (tests/driver/habits): what can be lost when it ends?");
    }
}

void Script::end(const Telling& moment) {
    const Counts taken = owned(moment, Leaves::inTime);
    const auto compare = [&](Leaves leaves, const char* whose) {
        const Counts left = owned(moment, leaves);
        for (size_t i = 0; i < taken.size(); i++)
            if (left[i] < taken[i])
                throw Mistake(
                    format("%s has %d, not %d, of item %d", whose, left[i], taken[i], int(i) % (item::count + 2)));
    };
    compare(Leaves::late, "who sees it");
    if (!moment.inLevel) compare(Leaves::killed, "whose game is killed");
}

/// On a new phone. What the player owns when the event is over, and when its next run has begun.
std::vector<int> Script::owned(const Telling& moment, Leaves leaves) {
    constexpr double anHour = 3600, tomorrow = 30 * anHour;
    const OtherPhone phone(device, false);
    const std::string event = features::name(moment.event);
    const double now = device.clock();
    const auto all = [this] { return countsIn(run("owned")); };
    const auto takes = [&] {
        for (const std::string& command : moment.takes) {
            try {
                run(command);
            } catch (const Mistake&) { // what has ended isn't there any more
                if (leaves == Leaves::inTime) throw;
            }
            run("wait 3");
        }
    };
    for (const char* value : {"card_level 60", "gold_count 100000", "daily_time_day 73"})
        run(std::string("store ") + value);
    run("start");
    run("wait 1");
    run(format("event %s %.0f", event.c_str(), anHour));
    for (const std::string& value : moment.stored) run("store " + value);
    const Counts before = all();
    run("wait 0.1");
    if (leaves != Leaves::killed || !moment.comes.empty()) { // else it waits since the last visit
        run("screen " + event);
        run("wait 2");
        for (const std::string& command : moment.comes) run(command);
        run("wait 0.2");
    }
    if (leaves == Leaves::inTime) {
        takes();
        if (std::ranges::equal(before, all(), std::greater_equal())) throw Mistake("nothing is won there");
    }
    if (leaves == Leaves::late) {
        device.clock() = now + tomorrow;
        run("wait 8"); // the goodbye
        takes();
    }
    run("kill");
    device.clock() = now + tomorrow + anHour;
    run("start");
    run("wait 5");
    if (leaves == Leaves::killed) takes(); // what was paid for is reported now
    Counts had = all();
    run("event " + event);
    std::ranges::copy(all(), std::back_inserter(had));
    run("kill");
    return had;
}
