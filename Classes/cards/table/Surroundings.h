// What the game around a level tells the card table, and keeps for it.
#pragma once

#include "cards/model/Outside.h"

class Surroundings : public Outside {
public:
    int now() override;
    History history() override;
    void remember(const History&) override;
};
