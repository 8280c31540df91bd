// Ends a level whose stock is spent: the player is asked first, and may be offered more cards.
#pragma once

#include "cards/hud/LevelButton.h"

class ItemEndChess : public LevelButton {
public:
    ItemEndChess();
    void setRootWell(const engine::NodePtr& root, engine::Node& parent) override;
    void updateHealthily() override;

protected:
    void press() override;
};
