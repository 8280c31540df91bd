// The coins store: packs of coins on one tab, bundles of coins and boosters on the other. A button only asks for the
// purchase. What has been paid for comes when it comes, here or in another scene: see Delivery.h.
#pragma once

#include "engine/ui/ScrollView.h"
#include "shell/Popup.h"
#include "shell/Purchases.h"

class LayerStoreCoins : public Popup {
public:
    static void open(engine::Node& over) { openPopup<LayerStoreCoins>(over, 1, "LayerStoreCoins"); }
    bool init() override;

    /// The player has just been promised the welcome pack: the store opens with it, and keeps it until it is bought.
    static inline bool showWelcomePack = false;

private:
    void fillTabs();
    void fill(const engine::NodePtr& card, const Product&);
    void showTab(bool ofBundles);
    void putWelcomePack(bool there);
    void makeRoom(float more, engine::Seconds takes);
    void introduceWelcomePack();

    std::shared_ptr<engine::ScrollView> shelf;
    std::vector<engine::NodePtr> bundles;
    engine::NodePtr welcome;
};
