// What the player does on the home screen beside its buttons, now and then. True when they have.
#pragma once

#include "../Evening.h"

bool opensChest(Evening&);
/// Builds or harvests.
bool farms(Evening&);
