// What the guide tells a new farmer, from the first star to the first customer, a step at a time and each thing once.
#pragma once

#include <functional>
#include <vector>

#include "engine/core/Node.h"

namespace lessons {

/// In this order.
enum Lesson {
    firstStar,
    whatComesNext,
    lands,
    moreStars,
    firstFactory,
    firstProduct,
    takesLong,
    speedItUp,
    isReady,
    somebodyWaits,
    itsWish,
    deliverIt
};
/// If it is this one's turn, and what it is about can be seen.
bool show(Lesson, const std::vector<engine::NodePtr>& about, std::function<void()> touched = {});
/// Together with the one that follows, which comes alone to whoever was called away before it.
void showTwo(Lesson first, const engine::NodePtr& about, const engine::NodePtr& nextAbout);

// ---- what the hub may open by itself after a level, while there are stars for the next place
bool firstPlace(engine::Node& home);
bool morePlaces(engine::Node& home);
/// Now and then a hand reminds of them.
bool starsWait(engine::Node& home);
/// For whoever had something else in front of them when it rose.
bool factoryStands(engine::Node& home);

/// A place has risen. True when that is explained on the map, which must stay where it is.
bool placeStands(engine::Node& hub, bool withFactory);

} // namespace lessons
