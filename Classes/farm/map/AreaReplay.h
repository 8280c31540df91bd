// Half a chapter stands: the player sees once more how it rose from bare land, place by place.
#pragma once

#include <functional>

#include "farm/model/FarmProgress.h"

class FarmPointerPossible;

class AreaReplay {
public:
    /// Calls when it is over, also when a tap has cut it short.
    AreaReplay(FarmPointerPossible& m, std::function<void()> over) : map(m), seen(std::move(over)) {}

    /// Bare land.
    void clear();
    void play();

private:
    void end(const FarmProgress::Area&);
    void showBuilder(bool);

    FarmPointerPossible& map;
    std::function<void()> seen;
};
