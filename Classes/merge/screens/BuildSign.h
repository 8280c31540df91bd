// The little sign over a piece of the town that can be built: what it takes, how much of that is at hand, and the
// hammer.
#pragma once

#include "engine/core/Node.h"
#include "merge/rules/BuildMap.h"

class PlayerMergeWelcomeHammer : public engine::Node {
public:
    bool init() override;
    void show(int phase, int piece);
    void hide() { setVisible(false); }
    bool isAt(int itsPhase, int itsPiece) const { return visible() && phase == itsPhase && piece == itsPiece; }

    std::function<void(int phase, int piece)> onBuild;
    std::function<void(MergeItemData)> onItem;

private:
    void updateHealthily();
    engine::NodePtr sign;
    int phase = 0, piece = 0;
};
