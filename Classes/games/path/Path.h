// A way of eight boards, as several events have one: tickets pay for each board, behind every second one stands a
// chest, and after the last one the way begins anew.
//
// Here are the rules. An event says where it keeps its numbers (games/pair/MagicPair.cpp); PathLayer.h shows its way,
// and sells its tickets.
#pragma once

#include <optional>
#include <vector>

#include "shell/Feature.h"

struct Path {
    static constexpr int boards = 8, lastCoins = 10'000; // in the last chest
    enum Number {
        board,   // the next one, from 1
        cleared, // 1: it is won, and the player hasn't seen yet how the way goes on. After the last board: until it
                 // begins anew
        tickets
    };

    const Feature& event;
    const char* changed; // the event that tells of new tickets
    GameItem ticket;     // one of them, as goods
    const char* chest;   // the key under which its last chest stands until the player has seen it
    int (*get)(Number);
    void (*set)(Number, int);
    void (*begin)();         // anew
    bool (*isOpen)();        // a board that is paid for waits for its player
    void (*deal)(int board); // ... and begins
    void (*leave)();         // ... and is given up

    // ---- a board
    int price() const;
    /// Pays for the next one, unless one is open. False when the tickets don't suffice, or the way is at its end.
    bool play() const;
    /// The board is cleared: what lies in the chest behind it is the player's.
    void win() const;
    /// The event is over, and nobody plays the board that is open: it has cost nothing.
    std::vector<Item> end() const;
    /// The player doesn't want to play it to its end.
    void giveUp() const;

    // ---- the way
    /// How it has gone on since the player saw it last.
    struct Step {
        int cleared; // the board
        std::vector<Item> chest;
    };
    std::optional<Step> goOn() const;
    /// What lies in a chest that they haven't seen yet.
    std::vector<Item> unseen() const;
    bool atEnd() const { return get(board) == boards && get(cleared); }

    // ---- tickets
    void addTickets(int by) const;
    Plays worth(int all) const;
    /// Whether it should open by itself: when its event begins, and later while the tickets pay for a board.
    bool isDue() const;
};

/// For the event's Feature.
template <const Path& way>
Tickets held(GameItem ticket, const char* changed) {
    return {[] { return way.get(Path::tickets); },
            [](int by) { way.addTickets(by); },
            [](int all) { return way.worth(all); },
            0,
            {ticket, [](GameItem, int by) { way.addTickets(by); }, [] { return way.get(Path::tickets); }, changed}};
}
