// On every screen one button is large and green. From time to time it calls: it swells a little, and light runs over
// it.
#pragma once

#include "engine/core/Node.h"

namespace mainButton {

constexpr engine::Seconds callsEvery = 4.5f;
/// Nothing where a screen has none that can be pressed.
void calls(const engine::Node& screen);

} // namespace mainButton
