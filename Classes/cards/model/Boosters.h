// What the player brings to a level: lightning, a joker, a die, and a joker of each colour.
#pragma once

class CardTable;

/// Runs the chosen boosters one after another. The table takes no taps until they are done.
void runStartBoosters(CardTable&);
