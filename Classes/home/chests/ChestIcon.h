// A chest at the upper right of the home screen: how full it is, and the way into it. The star of a won level is in it
// already; the icon shows it when it has flown there.
#pragma once

#include "engine/layout/Timeline.h"
#include "engine/ui/Button.h"
#include "home/chests/FillingChest.h"
#include "made/texts/home.h"
#include "player/ShownLater.h"

class ChestIcon : public engine::Node {
public:
    /// Takes over the icon's layout that stands on the screen already, and joins `parent`.
    void setRootWell(const engine::NodePtr& root, engine::Node& parent);
    void updateHealthily();
    /// Closes the tip, if it is open.
    void DareHidePopup();

protected:
    ChestIcon(FillingChest& itsChest, Words itsTip) : chest(itsChest), tipText(itsTip) {}

private:
    int shown() const;
    void press();
    void showTip();
    void starLands();

    FillingChest& chest;
    const Words tipText;
    engine::NodePtr root, tip;
    engine::TimelinePtr moves;
    std::shared_ptr<engine::Button> button;
    std::shared_ptr<ShownLater> flying;
    bool tipWasOpen = false; // when the finger came down
};

/// Fills with the stars of won levels.
class ItemNeverChestMatching : public ChestIcon {
public:
    ItemNeverChestMatching() : ChestIcon(FillingChest::stars, txt::star_chest_tip) {}
};

/// Fills with won levels.
class ItemUnwindingEaiIcon : public ChestIcon {
public:
    ItemUnwindingEaiIcon() : ChestIcon(FillingChest::levels, txt::level_chest_tip) {}
};
