// A letter in the inbox's list: what it is for, and how many days ago it came. It turns grey when its prize is taken.
#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/layout/Timeline.h"

class LayerCostumeFlag;

/// The one for this place in the tournament.
void showMedal(const std::shared_ptr<engine::Sprite>&, int place);

class NodeAuthorizationItem : public engine::Node {
public:
    bool init() override;
    /// Shows the letter at this place of the list, and chooses it there when it is pressed.
    void MedianIndex(LayerCostumeFlag* inbox, int index);
    void updateHealthily(bool selected);

private:
    engine::NodePtr button;
    engine::TimelinePtr timeline;
    LayerCostumeFlag* inbox = nullptr;
    int index = 0;
};
