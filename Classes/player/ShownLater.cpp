#include "player/ShownLater.h"

#include <algorithm>
#include <map>

#include "engine/core/Events.h"
#include "engine/core/Stage.h"

namespace {

std::map<std::string, int, std::less<>>& onTheWay() {
    static std::map<std::string, int, std::less<>> amounts;
    return amounts;
}

} // namespace

ShownLater::ShownLater(std::string itsEvent, int amount) : event(std::move(itsEvent)), held(amount) {
    onTheWay()[event] += held;
}

// Nodes may be ending all around: the counter hears of it when they are done.
ShownLater::~ShownLater() {
    if (end()) engine::Stage::get().later([name = event] { engine::events::post(name); });
}

void ShownLater::land() {
    end();
    engine::events::post(event);
}

bool ShownLater::end() {
    if (!held) return false;
    onTheWay()[event] -= held;
    held = 0;
    return true;
}

int ShownLater::amount(std::string_view event) {
    const auto found = onTheWay().find(event);
    return found == onTheWay().end() ? 0 : found->second;
}

int ShownLater::landed(int all, std::string_view event) {
    return std::max(all - amount(event), 0);
}
