// Work that takes too long for a frame: reading pictures and sounds.
#pragma once

#include <functional>

namespace engine::worker {

/// Runs it on another thread, after what was asked for earlier. It reaches the game again through Stage::later.
void run(std::function<void()>);

} // namespace engine::worker
