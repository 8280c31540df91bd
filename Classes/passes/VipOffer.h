// What a pass has for VIPs: all that they get at once, and all that is still to come. A touch explains the rewards that
// aren't known from the levels.
#pragma once

#include "passes/PassSteps.h"
#include "shell/Popup.h"
#include "shell/Purchases.h"

class VipOffer : public Popup {
public:
    using Popup::init;
    bool init(const PassSteps&);

private:
    void fill(int list, Words, int firstStep, int endStep);
    void explain(GameItem, const engine::Node& tile);
    const PassSteps* steps = nullptr;
};

/// Asks for it. The order holds what a VIP gets at once.
void orderVip(const PassSteps&);
/// Paid in time, it opens the pass, and brings nothing more. When the season has ended meanwhile, what was shown comes
/// all the same; and who was a VIP already gets all of the pass's rewards for it.
std::vector<Item> lateForVip(const PassSteps&, const Product&);
/// After the purchase: the rewards wait in the pass.
void thankVip(engine::Node& scene, const PassSteps&);
/// An offer for any pass says whether the next run is in the price.
void showAlsoNext(const engine::NodePtr& offer, bool holdsForNext);
/// ... and if it isn't, how long the pass is valid.
void showValidity(const engine::NodePtr& offer, int (*secondsLeft)());
