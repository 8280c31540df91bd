// Those who play against the player, in the star tournament and in the car race: thirty of them, each with another
// name.
#pragma once

#include <string>

namespace rivals {

constexpr int count = 30;
/// Of one of them, from 0: a list where the player has a place, too, counts on without it.
std::string name(int rival);
/// Others come, with the next tournament.
void draw();

} // namespace rivals
