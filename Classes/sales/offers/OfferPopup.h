// The shop windows of the rotating sale (RotatingSale.h). Each is a row of its table and a layout with a scene of its
// own, resources/layouts/sales/offers.layout.
#pragma once

#include "sales/offers/RotatingOffers.h"
#include "shell/Popup.h"

class OfferPopup : public Popup {
public:
    /// The one that HomeVisit::showEast has asked for.
    static void openAsked(engine::Node& home);
    using Popup::init;
    bool init(const SaleOffer&);

private:
    void fill(const engine::NodePtr& window, const Product&);
};
