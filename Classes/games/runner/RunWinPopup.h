// The flag is reached. The bananas of the run are the player's already; a video makes more of them, as many times as
// the needle says when it is asked for.
#pragma once

#include "games/runner/model/Run.h"
#include "player/ShownLater.h"
#include "shell/Popup.h"

class LayerRunPay : public Popup {
public:
    using Popup::init;
    bool init(const Run& won);

private:
    void showTotal();
    void swing();
    int times() const;
    void updateHealthily();
    void watch();
    void collect(int bananas);
    engine::NodePtr needle;
    std::shared_ptr<ShownLater> held; // they fly to the basket when the player goes on
    int won = 0;
    bool swings = false;
};
