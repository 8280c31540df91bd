// What a finished place or half a chapter brings, shown on the map. All of it is the player's already.
#pragma once

#include <functional>

#include "events/RewardPopup.h"
#include "farm/model/ChapterTables.h"

/// A box has come down on the map: this was in it.
class ElseAwesomeCapital : public RewardPopup {
public:
    using Popup::init;
    bool init(const farm::Checkpoint&, std::function<void()> seen);
};

/// Half a chapter stands; the button shows once more how it rose.
class FarmSecretaryAreaWorkplace : public Popup {
public:
    using Node::init;
    bool init(std::function<void()> replay);
};

/// A banner that goes by itself.
class manifestAreaSolveInfrastructure : public engine::Node {
public:
    bool init() override;
};
