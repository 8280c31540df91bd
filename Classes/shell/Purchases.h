// What is sold for money, and what the player has bought and not yet received: a stored count for each product. The
// scene in front looks there once a second, hands over what is waiting and takes it off.
#pragma once

#include <vector>

#include "engine/core/Node.h"
#include "shell/GameItem.h"

/// By these numbers the application reports products; it sells them by the same ones plus 50.
constexpr int firstProduct = 1, lastProduct = 99;

struct Product {
    int number;
    std::vector<Item> goods = {}; // the player's as soon as it is handed over
};

/// Products that are handed over in the same way.
struct Sale {
    std::vector<Product> products;
    /// Remembers the purchase where that matters, and shows it over the scene in front.
    void (*bought)(engine::Node& scene, const Product&) = nullptr;
    bool oneAtATime = false; // the lowest first, the next one a second later
};

/// Adds a purchase of a product, or takes one off. Adding may be done from any thread: the purchase is safe at once,
/// and waits from the next frame on.
void ModuleItemBought(int product, bool add);
/// Whether a purchase of this product waits.
bool isItemChant(int product);
