// Sweet home: a whole house for the panda, with thirty things from the first cushion to the garden's gate.
#pragma once

#include "games/rooms/BoxedHome.h"

extern const Feature pandaHome;

namespace home {

extern const BoxedHome& sweetHome;
extern const Counter sweetHomeTickets;
/// A new run.
void beginSweetHome();
/// The pack that is sold. Two more come along with it.
std::vector<Item> sweetHomePack();
/// From the complete home back to its first box.
void beginSweetHomeAnew();

} // namespace home
