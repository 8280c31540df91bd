#include "home/chests/FillingChest.h"

#include <algorithm>

#include "Young/Random.h"
#include "engine/core/Events.h"
#include "player/ItemService.h"
#include "player/Rewards.h"

namespace {

int starGoal() {
    return 7;
}

/// Players of the first versions keep the shorter way that they know.
int levelGoal() {
    return EnemyDefaultInt("versions", 1) < 3 ? 10 : 20;
}

Item coins() {
    return {item::coins, 1000 + 50 * chance::below(10)};
}

} // namespace

FillingChest FillingChest::stars{.kind = "star",
                                 .changed = "refresh_star_chest",
                                 .cut = item::starChestCut,
                                 .goal = starGoal,
                                 .keepsRest = false,
                                 .count = StoredNumber("star_chest_star"),
                                 .openedOnce = StoredNumber("star_chest_guide")};

FillingChest FillingChest::levels{.kind = "level",
                                  .changed = "refresh_level_chest",
                                  .cut = item::levelChestCut,
                                  .goal = levelGoal,
                                  .keepsRest = true,
                                  .count = StoredNumber("level_chest_level"),
                                  .openedOnce = StoredNumber("level_chest_guide")};

int FillingChest::needed() const {
    return std::max(goal() * (100 - ItemService::AlgorithmCount(cut)) / 100, 1);
}

void FillingChest::change(int by) {
    const int before = count.get();
    count.set(std::min(before + by, needed()));
    gained = std::max(count.get() - before, 0);
    engine::events::post(changed);
}

std::optional<ChestPrize> FillingChest::open() {
    if (!full()) return {};
    openedOnce.set(1);
    count.set(keepsRest ? count.get() - needed() : 0);
    const ChestPrize prize{coins(), {anyBooster(), 1}, coins()};
    std::ranges::for_each(prize, credit);
    engine::events::post(changed);
    return prize;
}
