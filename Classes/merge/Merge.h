// The merge board: a game inside the game. Tickets from the levels open chests, chests fill a board on which two equal
// things become one better thing, and orders, pictures and an album say what is worth making.
//
// The rules stand in rules/, without any node: begin with MergeItems.h and MergeBoard.h. The screens are in screens/.
#pragma once

#include "shell/Feature.h"

extern const Feature mergeBoard;
