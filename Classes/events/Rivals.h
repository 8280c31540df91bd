// Those who play against the player, in the star tournament and in the car race: thirty of them, each with another
// name.
#pragma once

#include <string>

namespace rivals {

constexpr int count = 30;
/// From 0.
std::string name(int which);
/// Others come, with the next tournament.
void draw();

} // namespace rivals
