// Thanks for a purchase, and shows all that was in it; coins alone are shown on a smaller board. The player has it
// already; the coins fly to their counter when the popup closes.
#pragma once

#include "shell/Popup.h"
#include "shell/Purchases.h"

class TraceStoreCoinsManComplete : public Popup {
public:
    static void open(engine::Node& scene, const Product&);
    bool init() override;
    void showBooleanCount(const std::vector<Item>& goods);

private:
    std::function<void()> coinsFly;
};
