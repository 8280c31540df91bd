// What opens over the boards of the dream dash.
#pragma once

#include "events/HelpPage.h"
#include "events/RewardPopup.h"
#include "events/board/DiceShop.h"
#include "events/board/GrandPrize.h"
#include "made/names/dream.h"
#include "made/texts/dream.h"

namespace dream {
constexpr HelpPage help{res::dream_help, {txt::dream_help_tickets, txt::dream_help_chests, txt::dream_help_boards}};
constexpr DiceShop shop{res::dream_shop_popup, res::LayerDreamShop, txt::dream_shop};

/// Now and then the shop asks to be looked at: it turns so far, in degrees.
void wiggle(engine::Node& shopButton, engine::Seconds rests, float far);
/// For a board, or for all five.
GrandPrize prizeOf(const char* name, Words message, int coins);
} // namespace dream

/// Where its own counters stand on the screen. All else flies to the purse.
struct DreamCounters {
    engine::Point dice, prize;
};

/// A chest along the bar is full.
class LayerDreamChest : public RewardPopup {
public:
    using Popup::init;
    bool init(Words title, const std::vector<Item>& goods, const DreamCounters&, std::function<void()> seen);

private:
    engine::Point counterOf(GameItem) const override;
    DreamCounters counters;
};

/// Dice as a present.
class LayerDreamPresent : public RewardPopup {
public:
    using Popup::init;
    bool init(Words message, int dice);
};
