// Before every level: which boosters shall come along, perhaps one more for a video, and the button that starts it.
#pragma once

#include <memory>
#include <vector>

#include "cards/road/BoosterSlot.h"
#include "cards/road/ChosenBoosters.h"
#include "shell/Popup.h"

class LayerPreLevel : public Popup, public ChosenBoosters {
public:
    /// `retry`: opened in the level that was lost. Its level starts again in its place; who closes it goes home.
    bool init(bool retry);
    /// Over the home screen, or over the level that was lost. Null when it is open there.
    static std::shared_ptr<LayerPreLevel> open(engine::Node& over, bool retry);

private:
    void bindButtons();
    void bindSlots(int level);
    void teachBoosters(int level);
    void updateHealthily();
    void showFreeTime();

    /// Offers a refill where it says no.
    bool hasLife();
    void leave();
    void watchVideo();
    void showVideoMobile(GameItem won);
    void RecordsetGame();

    bool retry = false, gone = false;
    int turn = 0; // of the boosters that the video might bring
    std::vector<std::shared_ptr<FinePlayimplement>> slots;
};
