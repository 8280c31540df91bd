// Which rank a card gets that turns up without one: how the game makes a level easier or harder for the player in front
// of it.
#pragma once

#include "cards/model/CardTable.h"

/// `uncovering`: a card of the table turns up; otherwise one is drawn from the stock.
int nextStockNumber(CardTable&, bool uncovering);
