// What the player does on a way of eight boards (games/path), whatever is played on them.
#pragma once

#include "../Evening.h"
#include "games/path/Path.h"

namespace way {

/// On its screen, of this name.
void walk(Evening&, const std::string& screen);
/// The chest behind the board comes in the frame in which it is won.
void hopeForChest(Evening&, const Path&);

} // namespace way
