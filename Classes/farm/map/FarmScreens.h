// What opens over the hub when something happens on the farm's map. The map knows none of these screens: they are
// opened in farm/FarmScreens.cpp, above both.
#pragma once

#include <functional>

#include "engine/core/Node.h"
#include "farm/model/FarmProgress.h"

namespace farmScreens {

void notEnoughStars(engine::Node& hub);
void factory(engine::Node& hub, FarmFactoryType);
/// A place has risen there, a point of the screen: the chapter's sign counts it.
void placeCounts(engine::Node& hub, engine::Point risen);
/// A place has brought a reward, which is credited: shows it, and calls when the player has seen it.
void reward(engine::Node& hub, std::function<void()> seen);
/// A place has risen, and the map would go on to the next one. True when there is something to say about that,
/// and the map must stay where it is.
bool placeStands(engine::Node& hub, bool withFactory);

/// Half a chapter stands: celebrates it, and calls when the map may show once more how it rose.
void areaCompleted(engine::Node& hub, std::function<void()> replay);
/// ... and that has been seen.
void areaShown(engine::Node& hub);
/// ... and the land is complete: shows the way to the next one.
void landCompleted(engine::Node& hub, int next);

} // namespace farmScreens
