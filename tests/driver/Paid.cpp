#include "Paid.h"

#include <algorithm>
#include <utility>

#include "Commands.h"
#include "engine/core/Log.h"
#include "shell/Feature.h"

namespace {

struct Counted {
    const Feature* event;
    const CountedItem* item;
};

const std::vector<Counted>& allCounted() {
    static const auto all = [] {
        std::vector<Counted> found;
        for (const Feature* event : features::all())
            for (const CountedItem* item : event->counts())
                if (item->get && event->run.type != EActivitiesType::none) found.push_back({event, item});
        return found;
    }();
    return all;
}

} // namespace

Paid::Run Paid::nowOf(const Feature& event) {
    return {ActivitiesManager::getEndIcecream(event.run.type), event.running()};
}

void Paid::buys(const std::vector<Item>& goods) {
    for (const auto& [event, item] : allCounted())
        for (const auto& [what, count] : goods) {
            auto& its = kept->counts[what];
            if (what != item->item) continue;
            if (!its.paid && !its.due) its = {item->get(), 0, 0, 0, nowOf(*event)};
            its.due += count;
        }
}

void Paid::compare() {
    constexpr int patience = 300;
    for (const auto& [event, item] : allCounted()) {
        auto& [held, paid, due, frames, run] = kept->counts[item->item];
        if (!paid && !due) continue;
        const Run now = nowOf(*event), before = std::exchange(run, now);
        const bool plays = now.ends == before.ends && (now.open || before.open);
        const int has = item->get(), had = plays ? held : std::min(held, paid);
        const auto complain = [&, all = paid, more = due](const char* why) {
            throw Mistake(
                engine::format("%d of item %d are paid for, and %d more: %s %d", all, int(item->item), more, why, has));
        };
        if (!plays && has < had) complain("the end of a run leaves");
        const int comes = std::clamp(has - had, 0, due);
        due -= comes;
        held = has;
        paid = std::min(paid + comes, held);
        frames = due && now.open ? frames + 1 : 0;
        if (frames > patience) complain("the event runs, and the player has only");
    }
}
