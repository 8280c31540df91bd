// A board that is played with two dice, which lie in the middle of its `holder`. They are here, with the panda on its
// way round, and the buttons that every such board has; what a throw brings is the board's own.
#pragma once

#include "engine/layout/Figure.h"
#include "events/EventLayer.h"
#include "events/HelpPage.h"
#include "events/board/DiceShop.h"
#include "events/board/Die.h"
#include "events/board/Token.h"

class DiceBoard : public EventLayer {
protected:
    struct Game {
        int layout, squares;
        const char* music;
        DieLook die;
        HelpPage help;
        DiceShop shop;
    };
    using EventLayer::init;
    bool init(const Feature&, const Game&);
    virtual void roll() = 0;
    void openShop();

    engine::NodePtr square(int number) const; // also beyond the last one: the way is a ring
    /// `another`: the board has one of its own just now.
    void showButtons(bool another = false);
    /// The dice roll, the player looks at them, and the panda walks.
    void tellThrow(std::array<int, 2> faces, int from, engine::Seconds hop, Walk);
    static constexpr engine::Point overHead{0, 100}; // of the panda on a square
    static std::string plus(int amount);

    engine::NodePtr island;
    std::shared_ptr<engine::Figure> token;
    std::array<std::shared_ptr<Die>, 2> dice;

private:
    const Feature* feature = nullptr;
    Game game{};
};

/// One of its two buttons is there: for a throw, or for the next level when there are no dice. Or neither, while it
/// isn't the dice's turn. True when it is the one for the next level.
bool showDiceButtons(const engine::NodePtr& board, const Feature&, bool throws, bool telling);
