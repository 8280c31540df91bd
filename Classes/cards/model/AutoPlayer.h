// Somebody who plays by themselves: to measure levels, and to try the rules. They see what a player sees, look for long
// runs, and buy nothing.
#pragma once

#include "cards/model/CardTable.h"

class Player {
public:
    explicit Player(CardTable& plays) : table(plays) {}

    /// Plays until the level is won or lost, or (Outcome::playing) until the stock is spent and nothing fits.
    Outcome playOut();
    /// One tap, and all that it sets off. False when there is none to make.
    bool move();
    /// The card that they would tap now, or noCard.
    int choose() const;

private:
    int value(const Card&) const;
    int effectOf(const Card&) const;
    int frees(const Card&) const;

    CardTable& table;
};
