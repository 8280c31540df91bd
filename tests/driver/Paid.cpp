#include "Paid.h"

#include <algorithm>
#include <utility>

#include "Commands.h"
#include "engine/core/Log.h"
#include "shell/Feature.h"

void Paid::buys(const std::vector<Item>& goods) {
    for (const auto& [what, count] : goods)
        if (const auto* counted = features::countedBy(what); counted && counted->get) kept->counts[what].due += count;
}

void Paid::compare() {
    constexpr int patience = 300;
    for (size_t id = 0; id < features::all().size(); id++) {
        const Feature& event = *features::all()[id];
        if (event.run.type == EActivitiesType::none) continue;
        const Run now{event.run.number(), event.running()}, before = std::exchange(kept->runs[id], now);
        const bool plays = now.number == before.number && (now.open || before.open);
        for (const CountedItem* counted : event.counts()) {
            if (!counted->get) continue;
            auto& [held, paid, due, frames] = kept->counts[counted->item];
            const int has = counted->get(), had = plays ? held : std::min(held, paid);
            const auto complain = [&](const char* why) {
                throw Mistake(engine::format("%d of item %d are paid for, and %d more; %s %d", paid, counted->item, due,
                                             why, has));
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
}
