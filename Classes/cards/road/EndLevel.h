// A player wants to end a level that isn't won.
#pragma once

#include "engine/core/Node.h"

/// Offers more cards first, as long as there is something to offer.
void endLevel(engine::Node& over);
/// Asks whether they are sure, and says what they lose.
void confirmQuit(engine::Node& over);
