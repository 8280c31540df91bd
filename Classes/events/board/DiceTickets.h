// What a won level's ticket means on a board: twelve of them bring three dice, when the player next comes there.
//
//     .tickets = {.count = ..., .worth = [](int all) { return DiceTickets::worth(town::dice(), all); }, .perWin = 1},
//
//     if (const int more = DiceTickets::exchange(ticketsWon)) changeDice(more);
#pragma once

#include "shell/Feature.h"

struct DiceTickets {
    static constexpr int price = 12, dice = 3;

    /// With the dice that the player has already.
    static Plays worth(int inHand, int tickets) {
        return {Limits{}.bring(0LL + inHand + tickets / price * dice), tickets % price, price};
    }
    /// Takes the tickets that are paid for, and gives the dice. `Number` is a StoredNumber or a StarNumber.
    template <class Number>
    static int exchange(const Number& tickets) {
        const int times = tickets.get() / price;
        if (times) tickets.change(-times * price);
        return times * dice;
    }
    /// On the way to the next ones: 7/12.
    static std::string tally(int tickets) { return std::to_string(tickets % price) + "/" + std::to_string(price); }
};
