#include "cards/model/Tokens.h"

#include <algorithm>

#include "cards/model/Rules.h"

namespace {

std::vector<int> share(int total, int cards, Luck& luck) {
    std::vector<int> parts;
    for (int rest = total - cards + 1; int(parts.size()) < cards; rest -= parts.back() - 1)
        parts.push_back(int(parts.size()) == cards - 1 ? rest : luck.below(rest) + 1);
    std::ranges::reverse(parts);
    return parts;
}

std::vector<int> draw(const CardTokens& event, Luck& luck) {
    if (event.total) return share(event.total, event.cards, luck);
    std::vector<int> tokens;
    for (int i = 0; i < event.cards; i++)
        tokens.push_back(event.each ? event.each() : event.least + luck.below(event.most - event.least + 1));
    return tokens;
}

} // namespace

void placeEventTokens(CardTable& table) {
    constexpr int passes = 30, chance = 30;
    for (int event = 0; event < tokenFeatures; event++) {
        const CardTokens places = table.outside().tokens(FeatureId(event));
        std::vector<int> left = draw(places, table.luck);
        const auto isFree = [&](const Card& card) {
            for (int other = 0; other < tokenFeatures; other++)
                if (card.tokens[size_t(other)] > 0 && !(places.again && other == event)) return false;
            return rules::plain(card);
        };
        for (int pass = 0; pass < passes; pass++) {
            for (int id = 0; id < int(table.cards().size()) && !left.empty(); id++) {
                if (!isFree(table.card(id)) || !table.luck.percent(chance)) continue;
                table.card(id).tokens[size_t(event)] = left.front();
                left.erase(left.begin());
            }
        }
    }
}
