// Two players whose taps mean little, so that all that happens is the game's own doing.
#pragma once

#include <string>

#include "engine/core/Geometry.h"

class Hands;

/// A newcomer who plays from level to level up to this one, reads and closes what comes, and opens nothing. They go where
/// a lesson's hand points at home, hear the first thing there and leave. Tells for each visit at home what opened there by itself; a Mistake when that was ever more than three things.
std::string visitHome(Hands&, int level);

/// Wins so many levels, and in between taps the same spot five times a second, whatever is there. A Mistake when that
/// costs a coin or orders something.
void tapInAHurry(Hands&, int levels, engine::Point);
