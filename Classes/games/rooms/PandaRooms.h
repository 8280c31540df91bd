// The panda's new home: a living room with 21 pieces and a dining room with 14. After the second one both begin anew.
#pragma once

#include "games/rooms/BoxedHome.h"

extern const Feature decorateHome;

namespace home {

extern const BoxedHome& twoRooms;
extern const Counter twoRoomsTickets;
/// A new run.
void beginTwoRooms();
/// The pack that is sold. Two more come along with it.
std::vector<Item> twoRoomsPack();

/// The lesson about its icon.
int iconLesson();
void setIconLesson(int);

} // namespace home
