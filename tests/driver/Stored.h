// Stored values as a script writes them: 12, true, 0.5, "a text".
#pragma once

#include "Commands.h"
#include "engine/store/Store.h"

namespace stored {

/// "KEY VALUE" into the store.
void set(engine::Store&, const Line&);
/// A line "KEY = VALUE" for each key; for all there are when none is named.
std::string print(const engine::Store&, const Line&);

} // namespace stored
