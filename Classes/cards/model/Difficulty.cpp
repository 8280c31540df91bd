#include "cards/model/Difficulty.h"

#include <algorithm>
#include <set>

#include "cards/model/CardTable.h"
#include "cards/model/Rules.h"

namespace {

constexpr int lastEasyLevel = 25;
constexpr int halfDay = 43200;
constexpr int hardest = 60;

struct Steps {
    int upTo;
    int failure; // help for each failure
    int streak;  // hindrance for each win in a row
};
constexpr Steps steps[] = {
    {49, 40, 7},   {99, 35, 10},  {199, 33, 15},  {299, 30, 17},  {399, 25, 20}, {499, 23, 25},
    {799, 20, 30}, {999, 18, 30}, {1999, 15, 40}, {2999, 12, 40}, {3999, 8, 40}, {1 << 30, 5, 40},
};

float baseHelp(int level) {
    const auto l = float(level);
    if (level <= 3) return 100;
    if (level <= 10) return 50;
    if (level <= 19) return 50 - l / 10;
    if (level <= 99) return 40 - 10 * (l - 20) / 80;
    if (level <= 199) return 30 - 5 * (l - 100) / 100;
    if (level <= 499) return 25 - 5 * (l - 200) / 300;
    if (level <= 999) return 20 - 5 * (l - 500) / 500;
    if (level <= 2999) return 15 - 5 * (l - 1000) / 2000;
    return 10 - 10 * (l - 1000) / 8700;
}

bool bomb(const Card& card) {
    return card.b > 0;
}
bool playable(const Card& card) {
    return !card.blocked();
}

constexpr size_t most = 7; // ranks that lie free: no more of them count

// The ranks of the first such free cards, sorted.
std::vector<int> freeRanks(const CardTable& table, bool (*such)(const Card&)) {
    std::vector<int> ranks;
    for (const int id : table.tableCards()) {
        const Card& card = table.card(id);
        if (ranks.size() < most && card.ordinary() && card.num != openRank && such(card) && table.free(card))
            ranks.push_back(rules::nextRank(card));
    }
    std::sort(ranks.begin(), ranks.end());
    return ranks;
}

int bestRunNumber(Luck& luck, const std::vector<int>& list) {
    int best = luck.below(13), longest = 0;
    for (int i = 0; i < 13; i++) {
        const int rank = (best + i) % 13, length = runLength(list, rank);
        const bool longer = length > longest;
        if (longer) longest = length;
        // Of equals, each gets its chance.
        if (longer || (longest > 0 && length == longest && luck.percent(50))) best = rank;
    }
    return best;
}

int helpfulNumber(CardTable& table, bool uncovering) {
    if (!uncovering && table.luck.below(13) % 2)
        if (const auto bombs = freeRanks(table, bomb); !bombs.empty()) return bestRunNumber(table.luck, bombs);
    return bestRunNumber(table.luck, freeRanks(table, playable));
}

// The ranks that fit no free card.
std::vector<int> deadNumbers(const CardTable& table) {
    std::set<int> free;
    for (const int id : table.tableCards()) {
        const Card& card = table.card(id);
        if (free.size() < most && card.ordinary() && card.num != openRank && table.free(card)) free.insert(card.num);
    }
    std::vector<int> dead;
    for (int rank = 0; rank < 13; rank++)
        if (std::ranges::none_of(free, [&](int other) { return CardTable::isRankAdjacent(rank, other); }))
            dead.push_back(rank);
    return dead;
}

} // namespace

void Difficulty::adjust(int level, History& history, int now) {
    helpPercent = baseHelp(level);
    if (level <= lastEasyLevel) return;
    const Steps& step =
        *std::find_if(std::begin(steps), std::end(steps), [&](const Steps& s) { return level <= s.upTo; });
    const auto help = [](float percent) { return -std::min(int(percent), 100); };
    const auto failures = float(history.failures * step.failure);
    const int away = now - history.lastWinTime;
    if (history.lastWinTime > 0 && away > halfDay) {
        difficultyPercent = help(helpPercent + float(away / halfDay * 10) + failures);
    } else if (float(history.difficulty) > -helpPercent) {
        difficultyPercent = history.difficulty -= step.failure;
    } else if (history.winStreak < 2) {
        difficultyPercent = help(helpPercent + failures);
    } else if (level % 2) {
        difficultyPercent = std::min(int(float((history.winStreak - 1) * step.streak) - helpPercent), hardest);
        history.difficulty = difficultyPercent;
    }
}

int nextStockNumber(CardTable& table, bool uncovering) {
    const int any = table.luck.below(13), chance = table.luck.below(100);
    const Difficulty& d = table.difficulty;
    const float help = table.levelNumber() <= lastEasyLevel ? d.helpPercent : float(-d.difficultyPercent);
    if (help > float(chance)) return helpfulNumber(table, uncovering);
    if (chance >= d.difficultyPercent) return any;
    const auto dead = deadNumbers(table);
    return dead.empty() ? any : dead[size_t(table.luck.below(int(dead.size())))];
}

int lessonRank(int level, bool first, int stockLeft) {
    constexpr int two = 1, six = 5, seven = 6, eight = 7, ten = 9, king = 12;
    if (level == 2 && stockLeft == 1) return eight;
    if (level == 2 && stockLeft == 2) return king;
    if (!first) return -1;
    switch (level) {
        case 1:
            return six;
        case 2:
            return king;
        case 3:
            return ten;
        case 11:
        case 23:
            return two;
        case 501:
            return seven;
        default:
            return -1;
    }
}

int runLength(std::vector<int> list, int a) {
    for (int length = 0;; length++) {
        // Of several that fit, the highest goes on.
        const auto next =
            std::find_if(list.rbegin(), list.rend(), [&](int b) { return CardTable::isRankAdjacent(a, b); });
        if (next == list.rend()) return length;
        a = *next;
        list.erase(std::next(next).base());
    }
}
