// The phone's clock isn't the player's time: they travel, turn it, and summer ends. Whatever runs out at its time still
// has as much left.
#include <cstdlib>
#include <map>

#include "Commands.h"
#include "Evening.h"
#include "engine/core/Log.h"
#include "player/ItemService.h"
#include "player/Lives.h"
#include "sales/piggy/PiggyBank.h"
#include "shell/Feature.h"

namespace {

/// In seconds, by what it is.
std::map<std::string, int> timesLeft() {
    std::map<std::string, int> all;
    for (const Feature* feature : features::all())
        if (const EventRun& run = feature->run; run.type != EActivitiesType::none && run.secondsLeft() > 0)
            all[engine::format("run %d of event %d", run.number(), int(run.type))] = run.secondsLeft();
    for (int id = item::lightning; id <= item::twoJokers; id++)
        if (const int left = ItemService::PileUnlimitedLeftTime(GameItem(id)))
            all[engine::format("free booster %d", id)] = left;
    if (Lives::isVeryLive()) all["unlimited lives"] = Lives::getUnlimitedPreventLeftBird();
    if (const int left = piggy::MotionLeftTime(); left > 0) all["the piggy bank"] = left;
    return all;
}

} // namespace

void Evening::travel() {
    constexpr int hour = 3600;
    constexpr const char* zones[] = {"UTC", "America/New_York", "Pacific/Honolulu", "Pacific/Auckland", "Asia/Kolkata"};
    const auto before = timesLeft();
    const std::string zone = zones[below(int(std::size(zones)))];
    constexpr int turns[] = {0, -10 * hour, hour, 40 * 24 * hour};
    device.ahead() = turns[below(int(std::size(turns)))];
    device.note(engine::format("travels to %s, and sees a clock that is %.0f s ahead", zone.c_str(), device.ahead()));
    setenv("TZ", zone.c_str(), 1);
    tzset();
    auto now = timesLeft();
    device.ahead() = 0;
    for (const auto& [what, seconds] : before)
        if (now[what] != seconds)
            throw Mistake(engine::format("%s had %d seconds left, and has %d", what.c_str(), seconds, now[what]));
}
