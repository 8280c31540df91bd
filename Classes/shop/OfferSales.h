// What the timed offers sell: all of it plain goods, which the player gets at once wherever they are.
#pragma once

#include "shell/Purchases.h"

const std::vector<Sale>& offerSales();
