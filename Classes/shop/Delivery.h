// A scene between levels in which the player can buy: the coins store opens over it when it is asked for, and what has
// been paid for is handed over.
#pragma once

#include "engine/core/Node.h"

class SceneBase : public engine::Node {
public:
    bool init() override;

    /// Hands over what the player has bought: it is theirs, and no longer waiting, in the same frame. Other scenes call
    /// it once a second, too; what is shown only at home waits there.
    static void checkEnumItem(engine::Node& scene);
};
