// The shop windows of the rotating sale (SalesRushDime.h). Each is a row of the table and a layout with a scene of its
// own, resources/layouts/sales/offers.layout.
#pragma once

#include <vector>

#include "shell/HomeParts.h"
#include "shell/Popup.h"
#include "shell/Purchases.h"

struct SaleOffer {
    ELayers screen;
    int name;   // as it stands over the home screen
    int layout; // with the price on each button
    Words title;
    const char* sign; // on its icon
    std::vector<Product> products;
};
constexpr int offerCount = 7;
/// In the order in which they take turns.
const std::vector<SaleOffer>& saleOffers();

class OfferPopup : public Popup {
public:
    /// The one that HomeVisit::showEast has asked for.
    static void openAsked(engine::Node& home);
    using Popup::init;
    bool init(const SaleOffer&);

private:
    void fill(const engine::NodePtr& window, const Product&);
};
