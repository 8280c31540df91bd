// What each product costs in the phone's shop: here, and nowhere else.
#include <algorithm>

#include "engine/core/Log.h"
#include "shell/Purchases.h"

namespace {

struct Price {
    int product, cents;
};
constexpr Price prices[] = {
    // the coins store: coins, bundles, the welcome pack
    {1, 199},
    {2, 599},
    {3, 999},
    {4, 1999},
    {5, 4999},
    {6, 9999},
    {7, 299},
    {8, 599},
    {9, 999},
    {10, 1999},
    {11, 4999},
    {49, 199},
    // sales
    {13, 999},
    {14, 799},
    {15, 199},
    {16, 799},
    {17, 599},
    {18, 399}, // the piggy bank
    {30, 599}, // the magical sale
    {34, 299}, // flowers
    {35, 499},
    {36, 799},
    {46, 299}, // a wonder deal
    {48, 1299},
    {50, 499}, // new year
    {51, 999},
    {52, 1999},
    {53, 2999},
    // passes
    {12, 499}, // a spin of the treasure wheel
    {19, 399}, // the month's VIP
    {29, 99},  // the farm pass
    {87, 699},
    {88, 399},
    {32, 299}, // trains of the express
    {33, 699},
    {82, 299}, // boxes
    {83, 299}, // their pass
    {84, 499},
    {85, 499}, // the adventure pass
    {86, 999},
    // games
    {20, 199}, // dice for the dream dash
    {21, 399},
    {22, 699},
    {26, 199}, // tickets for a way of boards
    {27, 399},
    {28, 599},
    {31, 299}, // the wish wheel's pack
    {37, 199}, // dice for the jigsaw
    {38, 399},
    {39, 699},
    {40, 199}, // dice for the journey: with more coins for a while
    {41, 399},
    {42, 699},
    {43, 199}, // ... or with a golden die
    {44, 399},
    {45, 699},
    {47, 199}, // a tenfold spin
    {60, 499}, // the haul of a ride down the snowy lane
    {61, 299}, // a pack for sweet home
    {72, 499}, // Santa's pack
    {73, 299}, // packs for the panda's home
    {74, 299},
    {75, 499},
    {76, 799},
    {77, 1499},
    {78, 199}, // tickets for the bingo
    {79, 399},
    {80, 999},
    {81, 699}, // ... and a step of its presents
    {62, 199}, // egg bundles
    {63, 299},
    {64, 499},
    {65, 699},
    {66, 199}, // tickets for the maze
    {67, 399},
    {68, 699},
    {69, 999},
    {70, 499}, // its stash
    {71, 299},
    {89, 199}, // dice for the town
    {90, 399},
    {91, 699},
    // the merge board
    {23, 299}, // coins with a chest
    {24, 699},
    {25, 499}, // the day's offer
    {96, 999}, // its pass
    {97, 199}, // rubies
    {98, 399},
    {99, 799},
};

} // namespace

int centsOf(int product) {
    const auto row = std::ranges::find(prices, product, &Price::product);
    if (row != std::end(prices)) return row->cents;
    engine::log("product %d has no price (shell/Prices.cpp)", product);
    return 0;
}

std::string priceOf(int product) {
    const int cents = centsOf(product);
    return engine::format("$%d.%02d", cents / 100, cents % 100);
}
