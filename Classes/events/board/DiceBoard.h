// A board that is played with two dice, which lie in the middle of its `holder`. They are here, with the panda on its
// way round, and the buttons that every such board has; what a throw brings is the board's own.
#pragma once

#include "engine/layout/Figure.h"
#include "events/EventLayer.h"
#include "events/HelpPage.h"
#include "events/board/DiceShop.h"
#include "events/board/Die.h"

class DiceBoard : public EventLayer {
protected:
    struct Game {
        int layout;
        const char* music;
        DieLook die;
        HelpPage help;
        DiceShop shop;
    };
    using EventLayer::init;
    bool init(const Feature&, const Game&);
    virtual void roll() = 0;
    void openShop();

    engine::NodePtr island;
    std::shared_ptr<engine::Figure> token;
    std::array<std::shared_ptr<Die>, 2> dice;

private:
    const Feature* feature = nullptr;
    Game game{};
};
