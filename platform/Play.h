// What every host does once it has a window: the game from its start to its end.
#pragma once

#include <functional>

class Window;

/// Opens store and sound, and shows the game until the player leaves it. `begins` is called before the first frame;
/// when it says no, the game ends at once.
void play(Window&, const std::function<bool()>& begins = {});
