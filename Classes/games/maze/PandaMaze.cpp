#include "games/maze/PandaMaze.h"

#include "games/maze/Maze.h"
#include "games/maze/MazeState.h"
#include "player/Rewards.h"

namespace maze {

void begin() {
    kept::state.reset();
}
std::vector<Item> end() {
    std::vector<Item> goods;
    const auto add = [&](const std::vector<Item>& more) {
        for (const Item& each : more)
            if (each.item != item::pumpkin && each.item != item::candy) addTo(goods, each); // these become houses
    };
    if (kept::started.get()) {
        kept::panda.setAll(kept::way.all());
        add(Maze().collect());
    }
    while (pumpkins()) add(openPumpkin());
    beginNewTown();
    for (Built now = build(); now.done; now = build()) {
        add(now.goods);
        if (houses() == allHouses) add({{item::coins, grandPrize}});
        beginNewTown();
    }
    return goods;
}

int lesson() {
    return kept::lessons.get();
}
void setLesson(int step) {
    kept::lessons.set(step);
}

} // namespace maze
