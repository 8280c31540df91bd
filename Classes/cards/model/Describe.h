// The card table in words, for scripts, logs and tests that went wrong.
#pragma once

#include <string>

class CardTable;

/// The level, the waste's top card, the stock, and a line for each card on the table: card_7 Q hearts free table,
/// bomb:3
std::string describe(const CardTable&);
