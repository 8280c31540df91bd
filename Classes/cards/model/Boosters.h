// What the player brings to a level: lightning, a joker, a die, and a joker of each colour.
#pragma once

class CardTable;

/// Runs the chosen boosters: each begins as soon as the one before leaves it room. The table takes no taps until all
/// are done.
void runStartBoosters(CardTable&);
