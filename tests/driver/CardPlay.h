// Somebody who plays the card level on the real screen, card by card.
#pragma once

#include <string>

class Hands;

/// Until the table takes taps. False where no level is played any more; a Mistake where nothing happens for too long.
bool waitForTurn(Hands&);
/// Taps good moves until the level is over, until there is none left, or so many times. Says how it went.
std::string playCards(Hands&, int most);
