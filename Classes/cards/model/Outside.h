// What lies around the card table: the player's purse and past, the quest, the events that run. The table asks and
// reports here and knows nothing else of the game; every answer has a harmless default, so that a test needs none.
#pragma once

#include <vector>

#include "shell/FeatureId.h"

/// How the player has been doing.
struct History {
    int winStreak = 0;
    int difficulty = -100; // carried from one attempt to the next; -100 after a win
    int lastWinTime = 0;   // by the game clock; 0 before the first win
    int tries = 0;         // starts of this level so far
    int failures = 0;      // in a row
};

class Outside {
public:
    virtual ~Outside() = default;

    // Questions
    /// The game clock, in seconds.
    virtual int now() { return 0; }
    virtual History history() { return {}; }
    /// The suit that newly turned cards lean towards; -1 for none.
    virtual int questSuit() { return -1; }
    /// What a timed event that runs puts on the cards.
    virtual CardTokens tokens(FeatureId) { return {.cards = 0}; }
    /// Hands over the boosters that the player brings to this attempt, items 3 to 6, in the order in which they shall
    /// begin. They are spent with that.
    virtual std::vector<int> takeBoosters() { return {}; }

    // Reports. Coins and tokens are the player's from this moment; the screen only shows how they fly.
    virtual void remember(const History&) {}
    virtual void earn(int /*coins*/) {}
    virtual void collect(FeatureId, int /*tokens*/) {}
    virtual void count(PassTask, int /*times*/) {}
    /// A card from the table lies on the waste; true when it counts for the running quest.
    virtual bool questCard(int /*suit*/, int /*rank*/) { return false; }
};
