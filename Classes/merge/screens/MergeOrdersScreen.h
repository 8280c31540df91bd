// The orders hang on a line at the beach. What can be delivered is lit.
#pragma once

#include "merge/rules/Orders.h"
#include "merge/screens/MergeRoom.h"

class MergeOrders : public MergeRoom {
public:
    static void open(engine::Node& over);
    bool init() override;
    /// Season 1 has orders of its own.
    static const merge::OrderList& list();

private:
    engine::NodePtr card(int which) const;
    void updateHealthily();
    void hang(int cards);
    void show(const engine::NodePtr& card, const merge::Order&) const;
    void deliver(int which);
    void teach();

    merge::OrdersInRow shown;
};
