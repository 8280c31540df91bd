#include "cards/model/StreakRow.h"

#include <algorithm>
#include <iterator>

#include "cards/CardData.h"

void StreakRow::reset(Luck& luck) {
    *this = {};
    choose(luck);
}

void StreakRow::choose(Luck& luck) {
    switch (cycle) {
        case 0:
            pays = luck.percent(10) ? Reward::coins : Reward::stockCards;
            break;
        case 1:
            pays = pays == Reward::coins ? Reward::stockCards : Reward::coins;
            break;
        case 2:
            pays = Reward::jokers;
            break;
        default:
            pays = Reward(luck.below(3));
    }
}

bool StreakRow::mark(int t) {
    if (full) return false;
    filled.push_back(t == kind::joker ? jokerMark : t + 1);
    return full = int(filled.size()) == target();
}

void StreakRow::unmark() {
    if (!full && !filled.empty()) filled.pop_back();
}

void StreakRow::clear() {
    filled.clear();
}

void StreakRow::next(Luck& luck) {
    cycle++;
    choose(luck);
    full = false;
    filled.clear();
}

int StreakRow::multiplier() const {
    std::vector<int> suits;
    std::copy_if(filled.begin(), filled.end(), std::back_inserter(suits), [](int mark) { return mark != jokerMark; });
    const auto same = [&](auto of) {
        return std::all_of(suits.begin(), suits.end(), [&](int mark) { return of(mark) == of(suits[0]); });
    };
    if (same([](int mark) { return mark; })) return 4;
    return same([](int mark) { return (mark - 1) / 2; }) ? 2 : 1;
}
