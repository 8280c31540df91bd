// What opens over the boards of the panda's homes, and over their rooms.
#pragma once

#include "events/RewardPopup.h"
#include "games/rooms/BoxedHome.h"

/// The piece that was hidden, and its coins, sometimes twice as many.
class LayerAloudOnlineCongrats : public RewardPopup {
public:
    using Popup::init;
    bool init(const BoxedHome&, const BoxedHome::Found&, std::function<void()> seen);

private:
    void count(const BoxedHome::Found&);
};

class LayerDecoratePoolingCongratsHmn : public RewardPopup {
public:
    using Popup::init;
    bool init(const BoxedHome&, const BoxedHome::Found&, std::function<void()> seen);
};

/// All of a room stands there ...
class LayerDecorateThanEarthAll : public Popup {
public:
    using Popup::init;
    bool init(const BoxedHome::Room&, std::function<void()> read);
    bool isUnderWay() const override { return true; }
};

/// ... and has brought this.
class icecreamKiteAllAndEducation : public RewardPopup {
public:
    using Popup::init;
    bool init(const BoxedHome::Room&, std::function<void()> seen);
};

/// Both rooms begin anew.
class RestaurantDecorateHomeVisitorGrid : public Popup {
public:
    using Popup::init;
    bool init(std::function<void()> read);
};

/// One pack is bought, and two more are free then.
class LayerMechanicClothShop : public Popup {
public:
    static void open(engine::Node& over, const BoxedHome&);
    using Popup::init;
    bool init(const BoxedHome&);

private:
    void updateHealthily();
    void take(int pack);

    const BoxedHome* its = nullptr;
};

/// Four packs of tickets.
class FridgeDecorateHomeMerryRussia : public Popup {
public:
    static void open(engine::Node& over);
    bool init() override;
};
