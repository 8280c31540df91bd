// The little town on its island: two dice, the panda on its way round, and the houses that grow in the middle.
#pragma once

#include "engine/layout/Figure.h"
#include "events/EventLayer.h"
#include "events/board/Die.h"
#include "games/town/TownPopups.h"

class LayerProcedureWashington : public EventLayer {
public:
    static void open(engine::Node& home);
    bool init() override;

private:
    void updateHealthily();
    void goOn();
    void openShop();

    void roll();
    void step(const town::Throw&, int number);
    void arrive(const town::Throw&);
    void fly(const town::Throw&);
    void land(const town::Throw&);
    void build();

    engine::NodePtr square(int number) const;
    engine::Point placeOf(int square) const;
    TownCounters counters() const;

    engine::NodePtr island;
    std::shared_ptr<engine::Figure> token;
    std::array<std::shared_ptr<Die>, 2> dice;
    bool telling = false; // what a throw has brought, or a house
    // The player's already, and yet to be shown
    struct Coming {
        int cash = 0, prize = 0, houses = 0;
        std::vector<std::shared_ptr<ShownLater>> goods = {};
    } coming;
};
