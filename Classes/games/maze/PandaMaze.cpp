#include "games/maze/PandaMaze.h"

#include "games/maze/Maze.h"
#include "games/maze/MazeState.h"

namespace maze {

void begin() {
    if (kept::started.get()) Maze().collect();
    kept::state.reset();
}

int lesson() {
    return kept::lessons.get();
}
void setLesson(int step) {
    kept::lessons.set(step);
}

} // namespace maze
