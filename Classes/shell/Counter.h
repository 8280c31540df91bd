// What the player has of something that an event counts: its tickets, the steps in a maze. A number in its star list,
// and the event of the game that tells of each change:
//
//     const Counter tickets{{state, {.first = 30}}, "frog_changed"};
//     tickets.change(-price);
//
// The Feature takes it over, and so whatever shows, pays and keeps it knows it:
//
//     .tickets = held<frog::tickets>(item::frog, Plays::each<frog::price>),
#pragma once

#include "Young/StarList.h"
#include "engine/core/Events.h"

template <class Number>
struct CounterOf {
    Number number;
    const char* changed;

    int get() const { return number.get(); }
    void change(int by) const {
        number.change(by);
        engine::events::post(changed);
    }
};
/// In the event's star list, or under a key of its own.
using Counter = CounterOf<StarNumber>;
using StoredCounter = CounterOf<StoredNumber>;
