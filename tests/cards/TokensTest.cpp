#include "cards/model/Tokens.h"

#include <gtest/gtest.h>

#include "Game.h"

namespace {

struct Events : Outside {
    explicit Events(std::map<FeatureId, CardTokens> now) : events(std::move(now)) {}
    CardTokens tokens(FeatureId event) override {
        return events.contains(event) ? events[event] : Outside::tokens(event);
    }
    void collect(FeatureId event, int tokens) override { collected[event] += tokens; }
    std::map<FeatureId, CardTokens> events;
    std::map<FeatureId, int> collected;
};

constexpr auto plainTable = "2h 2d 2s 2c 4h 4d 4s 4c 6h 6d 6s 6c 8h 8d 8s 8c";

} // namespace

TEST(Tokens, LieOnPlainCardsOneEventEach) {
    Events world({{FeatureId::runner, {}},
                  {FeatureId::merge, {.least = 1, .most = 4, .again = true}},
                  {FeatureId::openBox, {.cards = 2, .each = [] { return 7; }}},
                  {FeatureId::farm, {.cards = 3, .total = 20}}});
    Game game(std::string(plainTable) + " *s Th+s1 volcano joker", "5c", 30, &world);
    int farm = 0, boxes = 0;
    for (const Card& card : game.cards()) {
        const int events = int(std::count_if(card.tokens.begin(), card.tokens.end(), [](int n) { return n > 0; }));
        EXPECT_LE(events, 1);
        farm += card.tokens[int(FeatureId::farm)];
        boxes += card.tokens[int(FeatureId::openBox)];
    }
    for (const auto* other : {"*s", "Th", "volcano", "joker"})
        for (const int tokens : game.at(other).tokens) EXPECT_EQ(tokens, 0) << other;
    EXPECT_EQ(farm, 20);
    EXPECT_EQ(boxes, 14);
}

TEST(Tokens, GoToWhoeverPlaysTheCard) {
    Events world({{FeatureId::farm, {.cards = 3, .total = 20}}});
    Game game(plainTable, "5c", 30, &world);
    for (const int id : game.tableCards()) {
        if (!game.card(id).tokens[int(FeatureId::farm)]) continue;
        game.card(game.wasteCards().back()).num = game.card(id).num + 1;
        game.tap(id);
        game.settle();
    }
    EXPECT_EQ(world.collected[FeatureId::farm], 20);
    game.undo();
    game.settle();
    game.tap(game.tableCards().back());
    EXPECT_EQ(world.collected[FeatureId::farm], 20);
}
