// Somebody who plays the card level on the real screen, card by card.
#pragma once

#include <string>

class Hands;

/// Taps good moves until the level is over, until there is none left, or so many times. Says how it went.
std::string playCards(Hands&, int most);
