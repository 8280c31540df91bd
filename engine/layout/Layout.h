// Screens as they were drawn: trees of named nodes in files, with the timelines that move them. They are written in
// resources/layouts and packed when the game is built.
#pragma once

#include <string_view>

#include "engine/core/Node.h"
#include "engine/layout/Timeline.h"

namespace engine::layout {

/// A new tree from a layout file; files are read once. Where a file is missing or damaged: an empty node named after
/// it, and a line in the log, so that a screen never lacks its root.
NodePtr load(std::string_view file);
bool exists(std::string_view file);
/// A new timeline of a layout file, to be run on a node: root->run(timeline). It has no frames where the file is
/// missing.
TimelinePtr timeline(std::string_view file);
/// Forgets the files read: after a change of what they hold, and in tests.
void forget();

} // namespace engine::layout
