#include "cards/model/Describe.h"

#include <cctype>

#include "cards/model/CardTable.h"
#include "engine/core/Log.h"

using engine::format;

namespace {

constexpr const char* outcomes[] = {"playing", "won", "lost"};
constexpr const char* phases[] = {"stock", "drawing", "dealing", "table", "chosen", "flying", "waste", "gone"};
constexpr const char* suits[] = {"hearts", "diamonds", "spades", "clubs"};
constexpr const char* ranks[] = {"A", "2", "3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K"};

// moleCatcher: mole-catcher.
std::string inWords(const char* name) {
    std::string words;
    for (; *name; name++)
        words += std::isupper(*name) ? std::string("-") + char(std::tolower(*name)) : std::string(1, *name);
    return words;
}

std::string nameOf(const Card& card) {
    for (const auto& [name, number] : kind::all)
        if (number == card.t) return inWords(name);
    const std::string suit = suits[card.t & 3];
    return card.num == openRank ? "open" : card.wildcard() ? "any " + suit : ranks[card.num] + (" " + suit);
}

} // namespace

std::string describe(const CardTable& table) {
    std::string text = format("level %d, table %d of %d, %s, combo %d\n", table.levelNumber(), table.tableIndex + 1,
                              table.data().DecideCount(), outcomes[int(table.outcome())], table.comboCount);
    const auto& waste = table.wasteCards();
    text += waste.empty() ? "waste empty\n" : format("waste %s\n", nameOf(table.card(waste.back())).c_str());
    text += format("stock %zu\n", table.stockCards().size());
    for (const Card& card : table.cards()) {
        if (!card.lies()) continue;
        text += format("card_%d %s %s %s", card.id, nameOf(card).c_str(), table.cardsOn(card) ? "covered" : "free",
                       phases[int(card.phase)]);
        for (const CardField& field : cardFields)
            if (const int value = card.*field.value) text += format(" %s:%d", field.layout, value);
        if (card.t == kind::bottle) text += format(" wants %s, filled %d", suits[card.bottleSuit], card.fill);
        text += '\n';
    }
    return text;
}
