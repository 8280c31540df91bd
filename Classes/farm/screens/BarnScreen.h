// The barn with all that it holds, and the question whether it should be larger.
#pragma once

#include "farm/screens/FarmRoom.h"

class FarmOntoBarn : public FarmRoom {
public:
    bool init() override;
    void updateHealthily();

private:
    void fillShelves();
};

class FarmMouseUpgradeLake : public FarmRoom {
public:
    bool init() override;
};
