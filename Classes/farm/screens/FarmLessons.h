// What the guide tells a new farmer, from the first star to the first factory, a step at a time. Inside the factory and
// at the orders a hand shows the way on (FarmRoom::pointAt).
#pragma once

#include "farm/model/FarmProgress.h"
#include "shell/HomeParts.h"

namespace lessons {

// ---- what the hub may open by itself after a level, most of it while there are stars for the next place
bool firstPlace(engine::Node& home);
/// First where the next lands are.
bool morePlaces(engine::Node& home);
/// For whoever had something else in front of them when it rose.
bool firstFactory(engine::Node& home);
/// Now and then a hand reminds of them.
bool starsWait(engine::Node& home);

/// A place has risen. True when that is explained on the map, which must stay where it is.
bool placeStands(engine::Node& hub, const FarmProgress::Build&, const engine::NodePtr& factorySign);

} // namespace lessons
