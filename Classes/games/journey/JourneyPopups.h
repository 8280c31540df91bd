// What opens over the long journey.
#pragma once

#include "shell/Popup.h"
#include "shell/Purchases.h"

/// The task, and its claim.
class LayerMumJourneyLivelock : public Popup {
public:
    bool init() override;

private:
    void updateHealthily();
    void claim();
    std::vector<engine::NodePtr> tiles; // one for each thing that it brings
    bool late = false;                  // its time is up, and there is a new one
};
void openJourneyTask(engine::Node& over);

/// The palace stands: the grand prize, and a new journey.
void showJourneyPrize(engine::Node& over, std::function<void()> then);

// ---- Super dice and extra coins, for half an hour each. The one that runs can be had again; else they take turns
bool offersSuperDice();
void openJourneyShop(engine::Node& over);
/// The shop, to who has none left.
void offerDice(engine::Node& over);
/// For a purchase: what was bought, and then five dice more.
void thankForExtraCoins(engine::Node& scene, const Product&);
void thankForSuperDice(engine::Node& scene, const Product&);
