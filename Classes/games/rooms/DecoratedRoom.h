// A room of one of the panda's homes, with all that stands in it so far.
#pragma once

#include "events/EventLayer.h"
#include "events/RewardPopup.h"
#include "games/rooms/BoxedHome.h"

class DecoratedRoom : public EventLayer {
public:
    static void open(engine::Node& over, const BoxedHome&, int room);
    /// What a piece has brought with it: until its moment has come, the purse doesn't show it.
    struct Prizes {
        HeldGoods chapter, room;
    };
    static Prizes holdPrizes(const BoxedHome&, const BoxedHome::Found&);
    /// The piece moves in, and the player sees their prizes; then the room closes.
    static void furnish(engine::Node& over, const BoxedHome&, const BoxedHome::Found&, Prizes,
                        std::function<void()> then);
    using EventLayer::init;
    bool init(const BoxedHome&, int room, int pieces);

private:
    void fitToTablet();
    void showCount();
    void showDoor();
    void unlockDoor();
    void liveOn();
    void appear(const BoxedHome::Found&);
    void hangSignOver(const engine::Node& piece);
    void celebrate(const BoxedHome::Found&);
    void go();
    int chapters() const;

    const BoxedHome* its = nullptr;
    int room = 0, standing = 0;
    Prizes toCome;
    std::function<void()> left;
};
