// Orders ask for things from the board, and pay for them. The more the player has made, the more orders there are. They
// are drawn anew after some hours, or for coins.
//
//     for (const merge::Order& order : merge::orders.all()) addRow(order);
//     onPress(button, [order] { merge::orders.deliver(order); });   // nothing happens when it has gone meanwhile
#pragma once

#include <vector>

#include "merge/rules/MergeItems.h"

namespace merge {

struct Order {
    Item reward{};
    std::vector<MergeItemData> wants;

    /// All of it lies on the board.
    bool isReady() const;
    bool operator==(const Order&) const;
};
using OrdersInRow = std::vector<Order>;

class OrderList {
public:
    /// Where a list is kept, and how it is drawn.
    struct Ways {
        OrdersInRow (*read)();
        void (*write)(const OrdersInRow&);
        OrdersInRow (*draw)();
        int (*end)();
        void (*setEnd)(int);
        void (*delivered)(OrdersInRow&, const Order&) = nullptr; // changes the list
    };
    OrderList(int itLasts, int newOnesCost, Ways itsWays) : price(newOnesCost), lasts(itLasts), ways(itsWays) {}

    OrdersInRow all() const;
    /// Until new ones come.
    int secondsLeft() const;
    bool hasReady() const;
    /// Takes the things; the reward is the player's then. What belongs on the board waits for it (merge::letIn).
    bool deliver(const Order&) const;

    const int price; // of new ones, in coins
    /// False when there are too few: the coins store is open then.
    bool renew() const;

private:
    int lasts;
    Ways ways;
};

/// Three to seven, each for two things. They stay until all are renewed, and can be delivered again.
extern const OrderList orders;
/// Up to twelve, for one to three things; a delivered one makes room for another. They belong to season 1.
extern const OrderList townOrders;

void resetOrders();

} // namespace merge
