// What the coins store sells: six packs of coins, five bundles of coins and boosters, and once the welcome pack.
#pragma once

#include "shell/Purchases.h"

/// In this order.
const std::vector<Sale>& coinSales();

/// Promised to new players, and offered in the store from then on until it is bought.
enum class WelcomePack { unknown, offered, bought };
WelcomePack welcomePack();
void setWelcomePack(WelcomePack);
