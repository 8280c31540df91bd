// All eight factories at a glance, and everything from their shelves with one press.
#pragma once

#include <array>

#include "farm/screens/FarmRoom.h"

class wonderfulLoop : public FarmRoom {
public:
    bool init() override;
    void updateHealthily();

private:
    void open(FarmFactoryType);
    void collectAll();
    std::array<ButtonPtr, farm::factories> factories;
};
