// The panda who keeps the player company, as layouts show it (resources/layouts/shared/host.layout). It breathes,
// blinks and looks about by itself; on a Popup it also greets, and shows the way to the main button when the player
// waits. What happens to the player concerns each one that is in sight:
//
//     panda::cheers();      // whatever flies to the purse sees to that
//     panda::isSorry();
#pragma once

namespace engine {
class Node;
}

namespace panda {

void cheers();
void isSorry();
/// Each one on this node waves; says whether there is any.
bool greets(const engine::Node&);
/// From now on it takes part in what happens on this screen; nothing where a layout has no panda.
void joins(engine::Node& screen);

} // namespace panda
