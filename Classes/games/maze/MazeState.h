// What the maze, its pumpkins and its town remember, in one list. For this folder only.
#pragma once

#include "games/maze/Maze.h"
#include "games/maze/PandaTown.h"
#include "shell/Counter.h"

namespace maze::kept {

constexpr int mazes = 5;

inline StarList state("panda_maze_config");
inline const Counter tickets{{state, {.first = price}}, "panda_maze_changed"};
inline const StarNumber started(state, {.most = 1});                        // the first hop has paid for the series
inline const StarNumber level(state, {.most = 99, .first = 1});             // one without a maze: the list is damaged
inline const StarNumber panda(state, {.least = -1, .most = 9, .times = 2}); // its row and column; -1: nowhere yet
inline const StarNumber pose(state, {.most = 11, .first = 11});
inline const StarNumber way(state, {.least = -1, .most = 9, .times = 2}); // out
inline const StarNumber found(state, {.least = -1, .most = item::pumpkin, .first = -1, .times = places});
inline const StarNumber foundCount(state, {.most = Item::most, .times = places});
inline const StarNumber lessons(state, {.most = 10, .stays = true, .at = 21});
inline const Counter steps{{state, {.first = 10}}, "maze_steps_changed"};
inline const Counter pumpkins{{state, {.most = 20'000}}, "maze_pumpkins_changed"};
inline const StarNumber stage(state, {.most = 2}); // of the series
inline const StarNumber stash(state, {.most = fullStash});
inline const Counter candy{{state, {.most = 1'000'000}}, "maze_candy_changed"};
inline const StarNumber houses(state, {.most = allHouses});
inline const StarNumber covers(state, {.most = 3, .times = cells});

} // namespace maze::kept
