// The board of sweet home: moving boxes. The panda says which squares the thing below them fills, and the bar at the
// foot keeps what was found.
#pragma once

#include "games/rooms/BoxBoard.h"

class LayerPandaVisit : public BoxBoard {
public:
    static void open(engine::Node& home);
    static bool teachIcon(const engine::NodePtr& icon);
    bool init() override;
    void initMatrix() override;

private:
    void unwrap(const engine::NodePtr& box) override;
    void teach() override;
    void showThings();
};
