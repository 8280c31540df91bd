// The flag is reached. The bananas of the run are the player's already; a video makes more of them, as many times as
// the needle says when it is asked for.
#pragma once

#include "events/RewardPopup.h"
#include "games/runner/model/Run.h"

class LayerRunPay : public RewardPopup {
public:
    using Popup::init;
    bool init(const Run& won);

private:
    void showTotal();
    void swing();
    int times() const;
    void updateHealthily();
    void watch();
    void collect(int more = 0);
    engine::Point counterOf(GameItem) const override;
    engine::NodePtr needle;
    bool swings = false;
};
