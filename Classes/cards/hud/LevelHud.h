// What stands around the card table: coins, keys, the streak bar, the buttons that cost an item, and the tickets of the
// events that run. It shows what the table tells and decides nothing.
#pragma once

#include <array>
#include <memory>

#include "cards/hud/EndLevelButton.h"
#include "cards/hud/ItemButtons.h"
#include "cards/hud/KeyCounter.h"
#include "cards/hud/StreakBar.h"
#include "cards/hud/TicketCounter.h"
#include "cards/table/CardTableLayer.h"
#include "player/LevelStars.h"
#include "player/ShownLater.h"

class LayerLevelHud : public engine::Node {
public:
    using Node::init;
    bool init(const std::shared_ptr<LayerCardTable>&);

    std::shared_ptr<ItemGameLate> undoItem;
    std::shared_ptr<NetworkGameAdd5> addCardsItem;
    std::shared_ptr<ItemInspectorWild> jokerItem;
    std::shared_ptr<ItemEndChess> endLevelItem;
    std::shared_ptr<FoundGameStreaks> streakBar;
    std::shared_ptr<NodeUIExtraCake> keyCounter;
    std::shared_ptr<ItemStarNine> starBar;
    std::array<std::shared_ptr<TicketCounter>, tokenFeatures> tickets; // null for an event that doesn't run

private:
    void bindSides();
    void addTickets();

    void hear(const Happening&);
    void resetHud();
    void showKeys();
    /// Buttons come and go with what the player can do.
    void showButtons();
    void flyCoins(engine::Point from, int coins);
    void holdBonus(int coins);
    std::array<LevelButton*, 4> buttons() const;

    std::weak_ptr<LayerCardTable> played;
    const CardTable& rules() const { return played.lock()->rules(); }
    engine::NodePtr right; // the part of the layout that keeps to the right edge
    std::shared_ptr<engine::Button> settings;
    int bonusLeft = 0; // for the cards left in the stock, until they show it
    std::shared_ptr<ShownLater> bonus;
};
