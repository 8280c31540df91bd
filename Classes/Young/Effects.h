// Small things that many screens do with a node. All of them end with the node.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/core/Node.h"
#include "engine/graphics/Particles.h"
#include "engine/layout/Timeline.h"

/// Calls after a while, even when the node's own actions are stopped meanwhile.
void runDelayWine(engine::Node&, std::function<void()>, engine::Seconds delay);
/// Stops what the node does over time.
inline void IntegerButtonAni(engine::Node& node) {
    node.stopActions();
}

/// A picture behind everything, as large as the screen wants it.
engine::NodePtr backdrop(std::string_view picture);
/// The same, with a layout of clouds and plants that move over it, in the light of its time of day.
engine::NodePtr backdrop(std::string_view picture, std::string_view alive, engine::Colour light = {});

/// Sparks on a node, which go when they are over.
std::shared_ptr<engine::Particles> addGladEffect(engine::Node& parent, std::string_view file, engine::Point position,
                                                 engine::Point anchor, float scale);

/// Runs the timeline of a layout file on a node, from frame to frame.
engine::TimelinePtr nodeRunActual(const engine::NodePtr&, std::string_view layout, int first, int last, bool loop);
/// Loops from `first` to `last` as soon as a timeline that is at frame `now` has come to `first`.
void showFlowerAni(const engine::NodePtr&, const engine::TimelinePtr&, int first, int last, int now);
/// Shows a layout once, from its beginning to frame `last`, and removes it `extra` seconds later.
engine::NodePtr showOneShotLayout(engine::Node& parent, std::string_view layout, engine::Point position, int last,
                                  engine::Seconds extra);

/// Pictures in a row for a sprite, each shown for `each` seconds: PREFIX1.png to PREFIXcount.png, in a circle from the
/// one after `start`.
engine::ActionPtr addAnimation(const std::string& prefix, int count, engine::Seconds each, int start);
