// What the player brings to a level: lightning, a joker, a die, and a joker of each colour.
#pragma once

class CardTable;

/// Runs them one after another. The table takes no taps until all are done.
void runStartBoosters(CardTable&);
