// The flower sale's screen: three packs before the tulip fields. An empty slot asks for a choice.
#pragma once

#include "events/EventLayer.h"

class LayerFlowerXsl : public EventLayer {
public:
    static void open(engine::Node& home);
    bool init() override;

private:
    void bind(int pack);
    void updateHealthily();
    void showSelectFix(int pack, int slot);
    engine::NodePtr place(int pack) const;
};

/// What can be picked in a slot.
class LayerFlowerPartyLink : public Popup {
public:
    using Popup::init;
    bool init(int pack, int slot);
};
