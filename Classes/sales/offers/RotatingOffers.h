// What the seven offers of the rotating sale are, and what they sell.
#pragma once

#include <vector>

#include "shell/HomeParts.h"
#include "shell/Purchases.h"
#include "shell/Words.h"

struct SaleOffer {
    ELayers screen;
    int name;   // as it stands over the home screen
    int layout; // with the price on each button
    Words title;
    const char* sign; // on its icon
    std::vector<Product> products;
};
constexpr int offerCount = 7;
/// In the order in which they take turns.
const std::vector<SaleOffer>& saleOffers();
