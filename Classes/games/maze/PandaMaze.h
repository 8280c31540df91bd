// The panda maze: tickets from the cards of won levels pay for three mazes in a row (Maze.h), and the pumpkins that the
// panda finds there build a town (PandaTown.h).
#pragma once

#include "shell/Feature.h"

extern const Feature pandaMaze;

namespace maze {

/// A new run. Who stands in an exit takes all along.
void begin();

/// How much of the event the player knows.
int lesson();
void setLesson(int);

} // namespace maze
