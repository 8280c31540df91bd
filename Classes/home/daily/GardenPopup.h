// The daily garden: the player waters a plant, which grows with each of seven days and pays them. The day's reward is
// theirs with the press; a tap hurries what follows.
#pragma once

#include "events/RewardPopup.h"
#include "home/daily/DailyTrack.h"
#include "shell/Feature.h"

extern const Feature dailyFeature;

class LayerDeskHarvest : public RewardPopup, public DailyTrack {
public:
    /// Opens once a day, and once in each run of the game.
    static bool HoorayShow();
    static inline bool hasShow = false;
    bool init() override;

private:
    void updateHealthily();
    void showDay(int day);
    void water();
    void grow();
    void addPatientItems();

    Today today;
};
