// What is sold for money. The phone's shop sells a product; hours later, perhaps, and perhaps after a restart, the
// application reports it as bought. Then the player gets what was written down when they pressed the button, whatever
// screen is open, and sees it.
//
// A row in a feature's `sales` is all that a product needs. Its button asks for it:
//
//     .sales = {{.products = {{62, {{item::hammer, 5}, {item::coins, 20'000}}}}}},
//
//     setPrice(button(res::buy_button), 62);
//     onPress(res::buy_button, [] { order({62}); });
//
// Its price has a line in Prices.cpp, and stands nowhere else.
//
// Where the shelf changes, the button says what stood on it, and the row takes the shelf on, with the goods:
//
//     .sales = {{.products = {{63}}, .paid = [](const Product& p) { eggs::nextShelfAfter(p.note); }}},
//
//     onPress(res::buy_button, [] { order({63, eggs::shelf(7), 7}); });
#pragma once

#include <string>
#include <vector>

#include "engine/core/Node.h"
#include "shell/GameItem.h"

/// By these numbers the application reports products; it sells them by the same ones plus 50.
constexpr int firstProduct = 1, lastProduct = 99;

struct Product {
    int number;
    std::vector<Item> goods = {}; // the player's as soon as it is handed over
    int note = 0;                 // of the feature's own, see order()
};

/// Products that are handed over in the same way.
struct Sale {
    std::vector<Product> products;
    /// What stands on a shelf that changes: for who has paid, and whose order is lost, as after a new installation.
    Product (*now)() = nullptr;
    /// What it brings now, where that isn't simply its goods: those of a pass wait in it, unless the pass that was
    /// ordered is over, or was open already. Asked before `paid`; what comes is shown instead of `bought`.
    std::vector<Item> (*brings)(const Product&) = nullptr;
    /// What else the purchase changes, in the same frame as the goods: a pass that opens, a shelf that moves on. The
    /// scene may show nothing of the feature.
    void (*paid)(const Product&) = nullptr;
    /// Thanks for it over the scene in front, unless the usual way will do (showPurchase, events/RewardShow.h).
    void (*bought)(engine::Node& scene, const Product&) = nullptr;
    int offer = 0;           // the popup that sells it, by its name in the scene, where the purchase closes it
    bool oneAtATime = false; // the lowest first, the next one a second later
    bool onlyAtHome = false; // waits until the player is there: what it shows would be in the way elsewhere
};

/// As the phone's shop writes it: $4.99.
std::string priceOf(int product);
int centsOf(int product);

/// Asks the phone's shop for a product, with these goods or, without any, with those of its row. Of a hurried thumb
/// only the first tap counts. Nothing is sold for an event that has ended.
void order(const Product&);
/// The product as it was ordered last.
Product asOrdered(const Product& row);
/// More has come into what the player has ordered, under the same note: they get all of it.
void orderHolds(const Product&);

/// Adds a purchase of a product, or takes one off. Adding may be done from any thread: the purchase is safe at once,
/// and waits from the next frame on.
void ModuleItemBought(int product, bool add);
/// Whether a purchase of this product waits.
bool isItemChant(int product);
