#include "cards/model/Tokens.h"

#include "cards/model/Rules.h"

namespace {

struct Placing {
    FeatureId event;
    int cards;
    int least, most; // tokens on each
};
constexpr Placing placings[] = {
    {FeatureId::merge, 5, 1, 4},     {FeatureId::magicPair, 5, 0, 6},       {FeatureId::runner, 5, 0, 6},
    {FeatureId::wishWheel, 5, 0, 6}, {FeatureId::treasureExpress, 5, 0, 6}, {FeatureId::roulette, 5, 0, 6},
    {FeatureId::snowman, 5, 0, 6},   {FeatureId::pandaVisit, 1, 1, 1},      {FeatureId::eggSmash, 5, 0, 2},
    {FeatureId::pandaMaze, 5, 0, 6}, {FeatureId::santa, 1, 0, 1},           {FeatureId::decorateHome, 1, 1, 1},
    {FeatureId::bingo, 5, 0, 12},    {FeatureId::openBox, 2, 0, 0},         {FeatureId::farm, 3, 0, 0},
};

// The farm's three cards share 20 tokens, at least one on each.
std::vector<int> farmTokens(Luck& luck) {
    const int a = luck.below(18), b = luck.below(18 - a);
    return {18 - a - b, b + 1, a + 1};
}

std::vector<int> tokensOf(const Placing& placing, CardTable& table) {
    if (placing.event == FeatureId::farm) return farmTokens(table.luck);
    std::vector<int> tokens;
    for (int i = 0; i < placing.cards; i++)
        tokens.push_back(placing.event == FeatureId::openBox
                             ? table.outside().openBoxTokens()
                             : placing.least + table.luck.below(placing.most - placing.least + 1));
    return tokens;
}

bool bare(const Card& card) {
    for (const int tokens : card.tokens)
        if (tokens > 0) return false;
    return true;
}

} // namespace

void placeEventTokens(CardTable& table) {
    constexpr int passes = 30, chance = 30;
    for (const Placing& placing : placings) {
        if (!table.outside().running(placing.event)) continue;
        std::vector<int> left = tokensOf(placing, table);
        for (int pass = 0; pass < passes; pass++) {
            for (int id = 0; id < int(table.cards().size()) && !left.empty(); id++) {
                Card& card = table.card(id);
                // Only the merge event may choose a card twice.
                if (!rules::plain(card) || !(placing.event == FeatureId::merge || bare(card))) continue;
                if (!table.luck.percent(chance)) continue;
                card.tokens[size_t(placing.event)] = left.front();
                left.erase(left.begin());
            }
        }
    }
}
