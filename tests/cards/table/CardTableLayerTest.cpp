// What the player sees is what the rules say.
#include "cards/table/CardTableLayer.h"

#include "../hud/LevelScreen.h"
#include "Young/Random.h"
#include "cards/road/ChosenBoosters.h"
#include "engine/graphics/Sprite.h"
#include "made/names/cards.h"

using namespace engine;

namespace {

struct TableTest : LevelScreen {
    void open(int level) {
        if (screen) screen->remove();
        screen = create<LayerLevelRoot>(LevelData::readLevelSubset(level).value(), level);
        scene->add(screen);
        play(5);
    }
    /// Somebody who taps before the last card lies, changes their mind, and buys cards and jokers.
    void hurry(Luck& luck) {
        LayerCardTable& table = *screen->table;
        switch (luck.below(14)) {
            case 0:
                return table.undo();
            case 1:
                return luck.percent(10) ? table.placeJokerOnWaste({1200, 80}) : void();
            case 2:
                return luck.percent(10) ? table.CommentBLCards(5, 0) : void();
            case 3:
            case 4:
                if (!rules().stockCards().empty()) table.TelegraphTaped(rules().stockCards().front());
                return;
            case 5:
            case 6:
            case 7:
                return table.TelegraphTaped(luck.below(int(rules().cards().size())));
            default:
                if (const Card* card = rules().findPlayableCard()) table.TelegraphTaped(card->id);
        }
    }
    void compare() {
        LayerCardTable& table = *screen->table;
        for (const Card& card : rules().cards()) {
            const NodeCard& node = table.card(card.id);
            const auto& waste = rules().wasteCards();
            const bool top = !waste.empty() && waste.back() == card.id;
            SCOPED_TRACE("card " + std::to_string(card.id) + " kind " + std::to_string(card.t) + " phase " +
                         std::to_string(int(card.phase)));
            if (card.phase == Phase::gone || (card.phase == Phase::waste && !top)) {
                EXPECT_FALSE(node.parent() && node.visible() && node.opacity() > 0);
                continue;
            }
            EXPECT_TRUE(node.parent() && node.visible());
            const Point away = node.position() - table.home(card);
            EXPECT_LT(std::abs(away.x) + std::abs(away.y), 0.1f) << node.position().x << "," << node.position().y;
            EXPECT_NEAR(node.rotation(), card.lies() ? float(card.r) : 0, 0.1f);
            EXPECT_NEAR(node.scale().x, 1, 0.01f);
            EXPECT_EQ(node.opacity(), 255);
            EXPECT_EQ(node.face->visible(), card.phase != Phase::stock && card.showsFace());
            EXPECT_NE(node.face->visible(), node.back->visible());
            for (const Overlay* overlay : looks::overlays()) {
                EXPECT_EQ(node.worn(overlay->layout) != nullptr, overlay->worn(card)) << overlay->layout;
                EXPECT_FALSE(card.phase == Phase::waste && overlay->worn(card)) << PartName(overlay->layout);
            }
            if (!card.ordinary() || card.num == openRank || card.wildcard()) continue;
            const auto anew = looks::cardFactory(card);
            for (const int part : {res::rank, res::suit})
                EXPECT_EQ(find<Sprite>(node.face, part)->picture(), find<Sprite>(anew->face, part)->picture());
        }
    }
};

TEST_F(TableTest, CardsLieWhereTheRulesSay) {
    for (unsigned seed = 1; seed <= 60 && !HasFailure(); seed++) {
        Luck luck(seed);
        chance::seed(seed);
        const int level = 30 + luck.below(4500);
        SCOPED_TRACE("seed " + std::to_string(seed) + " level " + std::to_string(level));
        open(level);
        for (int i = 0; i < 80 && rules().outcome() == Outcome::playing; i++) {
            hurry(luck);
            play(float(luck.below(6)) * 0.06f);
        }
        play(9);
        if (rules().outcome() == Outcome::playing) compare();
    }
}

TEST_F(TableTest, WhatACardWearsCanBeSeen) {
    for (const CardField& field : cardFields) {
        if (field.does == CardField::counts) continue;
        Card card;
        card.faceUp = true;
        card.*field.value = 1;
        EXPECT_TRUE(
            std::ranges::any_of(looks::overlays(),
                                [&](const Overlay* overlay) {
                                    return overlay->worn(card) &&
                                           PartName(overlay->layout).starts_with(std::string("cards/") + field.layout);
                                }))
            << "nothing shows " << field.layout;
    }
}

// A new card crosses the table on its way into the stock. A tap is meant for the card below, not for drawing one.
TEST_F(TableTest, FlyingStockCardsLetFingersThrough) {
    deal("joker plus=addStock+n1(joker) 9s 6h", 3, 30); // the six lies in the middle, where new cards jump off
    const auto& stock = rules().stockCards();
    const size_t before = stock.size();
    Touches::get().tap(screen->table->card(0).worldPosition());
    for (int frame = 0; frame < 120 && stock.size() == before; frame++) play(1 / 60.f);
    ASSERT_EQ(stock.size(), before + 1);
    Touches::get().tap(screen->table->card(3).worldPosition());
    EXPECT_EQ(rules().wasteCards().back(), 3);
    EXPECT_EQ(stock.size(), before + 1);
}

// A thumb hides what it touches.
TEST_F(TableTest, ARefusedCardIsStillRedWhenTheThumbHasGone) {
    Store::get().set("streak_guide", 1);
    deal("2d 4s"); // on a ten
    const NodeCard& card = screen->table->card(0);
    for (const float rests : {0.05f, 3.f}) {
        Touches::get().press(1, card.worldPosition());
        play(rests);
        Touches::get().release(1, card.worldPosition());
        play(0.4f);
        EXPECT_NE(card.body->colour(), Colour()) << rests;
        play(1);
        EXPECT_EQ(card.body->colour(), Colour()) << rests;
    }
}

TEST_F(TableTest, NobodyPlaysBeforeTheirBoostersAreDone) {
    ChosenBoosters::isSelect = {true, true, true, true};
    ChosenBoosters::videoFinalBooster = item::dice;
    deal("9h 2d 4s 6c 8h Kh 3c 5d", 12, 30);
    EXPECT_TRUE(rules().isForbid());
    Touches::get().tap(screen->table->card(rules().stockCards().front()).worldPosition());
    EXPECT_TRUE(rules().isForbid());
    play(20);
    EXPECT_FALSE(rules().isForbid());
    EXPECT_GE(rules().stockCards().size(), 11u + 1 + 1 + 2) << "all of them have done their work";
    EXPECT_EQ(rules().comboCount, 3);
    compare();
}

} // namespace
