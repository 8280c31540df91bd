// What the player has paid for of the things that events count, such as tickets: it comes, and only the player uses it
// up. No run that ends or begins takes any of it.
#pragma once

#include <vector>

#include "Shared.h"
#include "shell/GameItem.h"

struct Feature;

class Paid {
public:
    Paid() : kept({}) {}

    void buys(const std::vector<Item>&);
    /// To be called after each frame. A Mistake says what is missing.
    void compare();

private:
    struct Run {
        int ends; // its number may grow without it, where others have run more often
        bool open;
    };
    static Run nowOf(const Feature&);
    struct Count { // as of the last frame, for what was bought and isn't used up
        int held, paid;
        int due;    // hasn't come yet: an event that is over keeps it for its next run
        int frames; // ... and it runs
        Run run;    // of the event
    };
    struct Kept {
        Count counts[item::count];
    };
    Shared<Kept> kept;
};
