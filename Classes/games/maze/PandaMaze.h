// The panda maze: tickets from the cards of won levels pay for three mazes in a row (Maze.h), and the pumpkins that the
// panda finds there build a town (PandaTown.h).
#pragma once

#include "shell/Feature.h"

extern const Feature pandaMaze;

namespace maze {

/// A new run.
void begin();
/// Who is still in a maze is let out, with all they have found. All pumpkins are opened, and their candy builds the
/// houses that it can; the rest of it goes with the run.
std::vector<Item> end();

/// How much of the event the player knows.
int lesson();
void setLesson(int);

} // namespace maze
