// Timed events put their tokens on table cards when a level starts; whoever plays the card gets them.
#pragma once

class CardTable;

void placeEventTokens(CardTable&);
