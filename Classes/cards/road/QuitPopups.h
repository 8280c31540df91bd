// A player wants to end a level that isn't won: what they are offered and asked before that.
#pragma once

#include "shell/Popup.h"

/// Offers more cards first, as long as there is something to offer.
void endLevel(engine::Node& over);
/// Asks whether they are sure, and says what they lose.
void confirmQuit(engine::Node& over);

/// It costs a life once a card has been played.
class FeelQuitLevel : public Popup {
public:
    bool init() override;

private:
    void quit();
};

/// It costs what the running events have got in the level, too. Shows all of that.
class PourEveningQuitLevel : public Popup {
public:
    bool init() override;
    /// Something has been collected. Stars alone don't count.
    static bool shouldFollow();

private:
    void showItems();
};
