// Players who tap without a plan, so that all that happens is the game's own doing.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Geometry.h"

class Hands;

/// A newcomer who plays from level to level up to this one, reads and closes what comes, and opens nothing. They go
/// where a lesson's hand points at home, hear the first thing there and leave. Tells for each visit at home what opened
/// there by itself; a Mistake when that was ever more than three things.
std::string visitHome(Hands&, int level);

/// Wins so many levels, and before and in between taps the same spot, whatever is there; each time another one, in
/// another rhythm, unless it is given. All events run, and no item is left. A Mistake when that costs a coin or orders
/// something.
void tapInAHurry(Hands&, int levels, std::optional<engine::Point>);

/// Presses what stands on the screen, each time after a good look at it, and goes on tapping there: two popups may have
/// their buttons on the same place. A Mistake when anything but the first tap costs a coin or orders something.
void tapOnAndOn(Hands&, uint32_t chance, double seconds, bool inLevel = false);

/// Opens a timed event's screen with what is stored now, again and again, and presses these buttons there, one after
/// the other; a number before one says after how many seconds. The last one wins or buys coins, or the screen itself
/// where there is none. In each tenth of the seconds that follow, one player presses the way out, and another one
/// something else. A Mistake when the purse shows coins that haven't flown there, or gives some back.
void interrupt(Hands&, const std::string& event, double seconds, const std::vector<std::string>& buttons);
