#include "cards/model/Tokens.h"

#include "cards/model/Rules.h"

namespace {

struct Placing {
    TokenEvent event;
    int cards;
    int least, most; // tokens on each
};
constexpr Placing placings[] = {
    {TokenEvent::merge, 5, 1, 4},     {TokenEvent::magicPair, 5, 0, 6},       {TokenEvent::runner, 5, 0, 6},
    {TokenEvent::wishWheel, 5, 0, 6}, {TokenEvent::treasureExpress, 5, 0, 6}, {TokenEvent::roulette, 5, 0, 6},
    {TokenEvent::snowman, 5, 0, 6},   {TokenEvent::pandaVisit, 1, 1, 1},      {TokenEvent::eggSmash, 5, 0, 2},
    {TokenEvent::pandaMaze, 5, 0, 6}, {TokenEvent::santa, 1, 0, 1},           {TokenEvent::decorateHome, 1, 1, 1},
    {TokenEvent::bingo, 5, 0, 12},    {TokenEvent::openBox, 2, 0, 0},         {TokenEvent::farm, 3, 0, 0},
};

// The farm's three cards share 20 tokens, at least one on each.
std::vector<int> farmTokens(Luck& luck) {
    const int a = luck.below(18), b = luck.below(18 - a);
    return {18 - a - b, b + 1, a + 1};
}

std::vector<int> tokensOf(const Placing& placing, CardTable& table) {
    if (placing.event == TokenEvent::farm) return farmTokens(table.luck);
    std::vector<int> tokens;
    for (int i = 0; i < placing.cards; i++)
        tokens.push_back(placing.event == TokenEvent::openBox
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
                if (!rules::plain(card) || !(placing.event == TokenEvent::merge || bare(card))) continue;
                if (!table.luck.percent(chance)) continue;
                card.tokens[size_t(placing.event)] = left.front();
                left.erase(left.begin());
            }
        }
    }
}
