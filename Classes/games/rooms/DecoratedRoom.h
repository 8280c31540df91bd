// One of the panda's rooms, with all that has been found for it. What is still missing can be guessed.
#pragma once

#include "events/EventLayer.h"
#include "games/rooms/DecorateHome.h"

class DecoratedRoom : public EventLayer {
public:
    static void open(engine::Node& over, int room);
    /// A found piece moves in; then come the prizes of its chapter and its room. Calls when the player has left.
    static void furnish(engine::Node& over, const home::Opened::Found&, std::function<void()> left);

    using Popup::init;
    bool init(int room, int standing);

private:
    void showPiece(int piece, bool there, bool next);
    void appear(const home::Opened::Found&);
    void celebrate(const home::Opened::Found&);
    int room = 0;
    std::function<void()> left;
};
