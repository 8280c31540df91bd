// The card table in words, for scripts, logs and tests that went wrong.
#pragma once

#include <string>

class CardTable;
struct Card;

/// "7: type 2 rank 11 free table, b 3": rank and type as level files count them, then what the card wears.
std::string describe(const CardTable&, const Card&);
/// The waste's top card, the stock, and a line for each card on the table.
std::string describe(const CardTable&);
