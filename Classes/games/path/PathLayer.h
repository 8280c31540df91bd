// The screen of a way with eight boards: where the player stands, how it goes on, and the button to the next board.
//
// Its layout is an `event_layer` with the piece `path_way` (resources/layouts/shared/path.layout).
#pragma once

#include "events/EventLayer.h"
#include "events/HelpPage.h"
#include "events/RewardPopup.h"
#include "games/path/Path.h"

class PathLayer : public EventLayer {
public:
    struct Look {
        int layout;
        HelpPage help;
        void (*openBoard)(engine::Node& over);
    };
    using EventLayer::init;
    bool init(const Path&, const Look&);

private:
    void updateHealthily();
    void press();
    void drawWay();

    // ---- how the way goes on
    void showStep(const Path::Step&);
    void walkTo(float percent, const engine::NodePtr& stone);
    void openChest(const Path::Step&);
    void arrive();

    engine::NodePtr stone(int board) const;
    engine::NodePtr chestBehind(int board) const;
    const Path* path = nullptr;
    const Look* its = nullptr;
    engine::NodePtr way, panda;
    int stands = 0; // the board that the panda stands on
};

/// After the last chest. Whatever the player presses, the way begins anew.
class PathRestart : public Popup {
public:
    using Popup::init;
    bool init(const Path&);
};

/// Three packs of tickets, for money.
class TicketShop : public Popup {
public:
    using Popup::init;
    bool init(const Path&);

    static void open(engine::Node& over, const Path&);
    /// What is in them, for an event whose tickets are these goods.
    static std::vector<Product> packs(GameItem ticket);
};
