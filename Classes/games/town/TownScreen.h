// The little town on its island: two dice, the panda on its way round, and the houses that grow in the middle.
#pragma once

#include "events/board/DiceBoard.h"
#include "games/town/TownPopups.h"

class LayerProcedureWashington : public DiceBoard {
public:
    static void open(engine::Node& home);
    bool init() override;

private:
    void updateHealthily();
    void goOn(engine::Seconds shopWaits = 0.1f);

    void roll() override;
    void step(const town::Throw&, int number);
    void arrive(const town::Throw&);
    void fly(const town::Throw&);
    void land(const town::Throw&);
    void build();

    engine::Point placeOf(int square) const;
    TownCounters counters() const;

    int cashToCome = 0, prizeToCome = 0, housesToCome = 0; // the player's already, and yet to be shown
};
