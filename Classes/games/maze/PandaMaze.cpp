#include "games/maze/PandaMaze.h"

#include "games/maze/Maze.h"
#include "games/maze/MazeState.h"

namespace maze {

void begin() {
    kept::state.reset();
}
std::vector<Item> end() {
    if (!kept::started.get()) return {};
    kept::panda.setAll(kept::way.all());
    return Maze().collect();
}

int lesson() {
    return kept::lessons.get();
}
void setLesson(int step) {
    kept::lessons.set(step);
}

} // namespace maze
