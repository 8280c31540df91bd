// Stored values as a script writes them: 12, true, 0.5, "a text".
#pragma once

#include <cstdint>

#include "Commands.h"
#include "engine/store/Store.h"

namespace stored {

/// "KEY VALUE" into the store.
void set(engine::Store&, const Line&);
/// A line "KEY = VALUE" for each key; for all there are when none is named.
std::string print(const engine::Store&, const Line&);
/// Puts something odd in the place of about every third number and text, but for what the books count.
void spoil(engine::Store&, uint32_t chance);

} // namespace stored
