// What opens over the board of the panda's home, and over its rooms.
#pragma once

#include "events/EventLayer.h"
#include "events/RewardPopup.h"
#include "games/rooms/DecorateHome.h"

/// The piece that was hidden, and its coins, sometimes twice as many.
class LayerAloudOnlineCongrats : public RewardPopup {
public:
    using Popup::init;
    bool init(const home::Opened::Found&, std::function<void()> seen);
};

class LayerDecoratePoolingCongratsHmn : public RewardPopup {
public:
    using Popup::init;
    bool init(const home::Opened::Found&, std::function<void()> seen);
};

class LayerDecorateThanEarthAll : public RewardPopup {
public:
    using Popup::init;
    bool init(int room, std::function<void()> seen);
};

/// Both rooms begin anew.
class RestaurantDecorateHomeVisitorGrid : public Popup {
public:
    bool init() override;
};

/// The chapters of the room that is being furnished.
class LayerNiceHomePath : public EventLayer {
public:
    bool init() override;
};

/// One pack is bought, and two more are free then.
class LayerMechanicClothShop : public Popup {
public:
    static void open(engine::Node& over);
    bool init() override;

private:
    void updateHealthily();
    void take(int pack);
};

/// Four packs of tickets.
class FridgeDecorateHomeMerryRussia : public Popup {
public:
    static void open(engine::Node& over);
    bool init() override;
};
