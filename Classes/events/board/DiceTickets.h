// What a won level's tickets mean on a board: twelve of them bring three dice, when the player next comes there.
//
//     .tickets = {.count = ..., .worth = worthDice<town::dice>, .perWin = 1},
//
//     diceTickets.exchange(ticketsWon, dice);
#pragma once

#include "shell/Feature.h"

struct DiceTickets {
    int price, dice;

    /// With the dice that the player has already.
    Plays worth(int inHand, int tickets) const {
        return {Limits{}.bring(0LL + inHand + tickets / price * dice), tickets % price, price};
    }
    /// Takes the tickets that are paid for, and gives the dice.
    void exchange(const auto& tickets, const auto& counter) const {
        const int times = tickets.get() / price;
        if (!times) return;
        tickets.change(-times * price);
        counter.change(times * dice);
    }
    /// On the way to the next ones: 7/12.
    std::string tally(int tickets) const { return std::to_string(tickets % price) + "/" + std::to_string(price); }
};
constexpr DiceTickets diceTickets{.price = 12, .dice = 3};

template <const auto& counter, const DiceTickets& row = diceTickets>
Plays worthDice(int tickets) {
    return row.worth(counter.get(), tickets);
}
