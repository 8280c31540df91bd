#include "cards/model/Difficulty.h"

int nextStockNumber(CardTable& table, bool uncovering) {
    return table.luck.below(13);
}
