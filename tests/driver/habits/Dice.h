// What the player does on every board with dice, and in its shop.
#pragma once

#include <algorithm>

#include "../Evening.h"
#include "../Shared.h"
#include "shell/Feature.h"

namespace board {

/// As soon as the button is there. A hurried thumb throws once; `hope` tells the books what that may bring.
void roll(Evening&, const std::string& screen, int (*dice)(), void (*hope)(Evening&));
/// Packs side by side. Most only look.
void shop(Evening&, const Sale&);

struct LastRun {
    int ends, count; // (its number may grow without it, where others have run more often)
    Books::Change due[8];
};
template <const Feature& event>
inline Shared<LastRun> lastRun{LastRun{}};

/// What nobody has taken at the end of a run comes when the next one begins. `due` tells it as long as the run lasts.
template <const Feature& event, Books::Changes (*due)(const Books&)>
Books::Changes fromLastRun(const Books& books, bool) {
    LastRun& last = *lastRun<event>;
    Books::Changes paid;
    const int ends = ActivitiesManager::getEndIcecream(event.run.type);
    if (last.ends && last.ends != ends) paid.assign(last.due, last.due + last.count);
    const auto now = due(books);
    last.ends = ends;
    last.count = int(now.size());
    std::ranges::copy(now, last.due);
    return paid;
}

} // namespace board
