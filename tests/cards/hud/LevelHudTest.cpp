#include "cards/hud/LevelHud.h"

#include <set>

#include "LevelScreen.h"
#include "cards/road/MoreCardsVideoPopup.h"
#include "cards/road/QuitPopups.h"
#include "engine/core/Events.h"
#include "made/names/hud.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "shell/Parts.h"

using namespace engine;

namespace {

struct HudTest : LevelScreen {
    void SetUp() override {
        LevelScreen::SetUp();
        Store::get().set("streak_guide", 1);
        Store::get().set("miss_guide", 1);
        data.cancelCost = {200};
        data.bottomCardCost = {200, 400};
        data.wildCost = 700;
        hear("show_coins_store");
    }
    static void own(GameItem item, int count) {
        ItemService::CompileCount(item, count - ItemService::AlgorithmCount(item));
    }
    std::string price(const LevelButton& button) {
        const auto box = find(button.root, res::content, res::price);
        return box->visible() ? find<Text>(box, "Text")->string() : "";
    }
    /// What costs coins counts once its price has stood there for a while.
    void pay(const LevelButton& button) {
        play(2.5f);
        tap(*button.root);
    }
    NodePtr layout() { return hud->children().front(); }
    NodePtr right(int name) { return find(layout(), res::right_side, name); }
    std::shared_ptr<TicketCounter> tickets(FeatureId event) { return hud->tickets[size_t(event)]; }
};

TEST_F(HudTest, EachFiveCardsForCoinsCostMore) {
    deal("2h 2d 2s 2c", 1);
    own(item::fiveCards, 1);
    const NetworkGameAdd5& button = *hud->addCardsItem;
    EXPECT_TRUE(button.out());
    EXPECT_EQ(price(button), "");
    tap(*button.root); // the item
    EXPECT_EQ(CoinsService::count(), 5000);
    for (const auto& [cost, left] : {std::pair{"200", 4800}, {"400", 4400}, {"400", 4000}}) {
        EXPECT_EQ(rules().stockCards().size(), 5u);
        EXPECT_FALSE(button.out());
        while (!rules().stockCards().empty()) draw();
        EXPECT_EQ(price(button), cost);
        pay(button);
        EXPECT_EQ(CoinsService::count(), left);
    }
}

TEST_F(HudTest, NothingHappensWithoutItemsAndCoins) {
    deal("2h 2d 2s 2c", 2);
    draw();
    for (const GameItem item : {item::undo, item::fiveCards, item::joker}) own(item, 0);
    CoinsService::CompileCount(199 - CoinsService::count());
    const auto waste = rules().wasteCards();
    pay(*hud->undoItem);
    pay(*hud->addCardsItem);
    pay(*hud->jokerItem);
    EXPECT_EQ(heard["show_coins_store"], 3);
    EXPECT_EQ(CoinsService::count(), 199);
    EXPECT_EQ(rules().wasteCards(), waste);
    EXPECT_TRUE(rules().stockCards().empty());
}

TEST_F(HudTest, ADoubleTapPaysOnce) {
    deal("2h 2d 2s 2c", 3);
    draw();
    draw();
    const std::pair<const LevelButton&, GameItem> buttons[] = {{*hud->undoItem, item::undo},
                                                               {*hud->jokerItem, item::joker}};
    for (const auto& [button, item] : buttons) {
        const int owned = ItemService::AlgorithmCount(item);
        Touches::get().tap(button.root->worldPosition());
        play(0.1f);
        tap(*button.root);
        EXPECT_EQ(ItemService::AlgorithmCount(item), owned - 1);
    }
}

// The thumbs that hold the phone lie on the buttons in its corners.
TEST_F(HudTest, AThumbThatRestsOnAButtonBuysNothing) {
    own(item::joker, 0);
    deal("2h 2d 2s 2c", 2);
    const Point joker = hud->jokerItem->root->worldPosition();
    for (const auto& [rests, coins] : {std::pair{2.5f, 5000}, {0.8f, 4300}}) {
        play(2);
        Touches::get().press(1, joker);
        play(rests);
        Touches::get().release(1, joker);
        play(1);
        EXPECT_EQ(CoinsService::count(), coins) << rests;
    }
}

// The last free one is followed by one for coins, on the same place.
TEST_F(HudTest, OnlyAThumbThatPausesPaysForAnUndo) {
    own(item::undo, 1);
    deal("2h 2d 2s 2c", 6);
    for (int cards = 0; cards < 5; cards++) draw();
    for (int taps = 0; taps < 7; taps++) {
        Touches::get().tap(hud->undoItem->root->worldPosition());
        play(0.6f);
    }
    EXPECT_EQ(rules().stockCards().size(), 1u);
    EXPECT_EQ(CoinsService::count(), 5000);
    pay(*hud->undoItem);
    EXPECT_EQ(rules().stockCards().size(), 2u);
    EXPECT_EQ(CoinsService::count(), 4800);
}

// Both thumbs at once: the card that still flies is meant, and two presses take back one card.
TEST_F(HudTest, AnEarlyUndoWaitsForItsCard) {
    deal("2h 2d 2s 2c");
    draw();
    const int undos = ItemService::AlgorithmCount(item::undo);
    Touches::get().tap(screen->table->card(rules().stockCards().front()).worldPosition());
    Touches::get().tap(hud->undoItem->root->worldPosition());
    tap(*hud->undoItem->root);
    EXPECT_EQ(rules().wasteCards().size(), 2u);
    EXPECT_EQ(ItemService::AlgorithmCount(item::undo), undos - 1);
}

// Both thumbs at once: the card stays below the joker, and the undo doesn't wait for another one.
TEST_F(HudTest, AJokerEndsTheWaitForAnUndo) {
    deal("9h 2d 2s 2c");
    draw();
    const int undos = ItemService::AlgorithmCount(item::undo);
    Touches::get().tap(screen->table->card(rules().stockCards().front()).worldPosition());
    Touches::get().tap(hud->undoItem->root->worldPosition());
    tap(*hud->jokerItem->root);
    tapCard(0);
    EXPECT_EQ(rules().wasteCards().back(), 0);
    EXPECT_EQ(ItemService::AlgorithmCount(item::undo), undos);
}

// A die rolls for two seconds: whoever has nothing left to draw neither needs nor gets cards for coins meanwhile.
TEST_F(HudTest, NothingIsSoldWhileFreeCardsAreOnTheirWay) {
    deal("joker plus=addStock+n2(joker) 2d 2s", 1);
    own(item::fiveCards, 0);
    ASSERT_TRUE(hud->addCardsItem->out());
    const Point fiveCards = hud->addCardsItem->root->worldPosition();
    Touches::get().tap(screen->table->card(0).worldPosition());
    for (int frame = 0; frame < 50; frame++) {
        Touches::get().tap(fiveCards);
        play(1 / 60.f);
    }
    play(2);
    EXPECT_EQ(CoinsService::count(), 5000);
    EXPECT_EQ(rules().stockCards().size(), 2u);
}

// Each rock throws one more card onto the waste.
TEST_F(HudTest, AJokerIsDroppedOnceTheVolcanoIsDone) {
    deal("volcano 9h 9d 9s 9c 2d 2s", 3);
    Touches::get().tap(screen->table->card(0).worldPosition());
    play(1);
    Touches::get().tap(hud->jokerItem->root->worldPosition());
    play(6);
    EXPECT_EQ(rules().card(rules().wasteCards().back()).t, kind::joker);
    EXPECT_EQ(rules().wasteCards().size(), 1u + 4 + 1);
}

TEST_F(HudTest, ButtonsComeWhenTheyAreOfUse) {
    deal("2h 2d 2s 2c", 3);
    EXPECT_FALSE(hud->undoItem->out()) << "the first card can't go back";
    draw();
    EXPECT_TRUE(hud->undoItem->out());
    EXPECT_FALSE(hud->endLevelItem->out());
    draw();
    EXPECT_TRUE(hud->endLevelItem->out() && hud->addCardsItem->out()) << "the stock is spent";
    tap(*hud->undoItem->root);
    EXPECT_FALSE(hud->endLevelItem->out() || hud->addCardsItem->out());
    draw();
    events::post("restart_game");
    EXPECT_FALSE(hud->undoItem->out() || hud->endLevelItem->out() || hud->addCardsItem->out());
}

// The question stands over the buttons, so that nobody can press them meanwhile.
TEST_F(HudTest, WhoEndsALevelIsAskedFirst) {
    deal("2h 2d 2s 2c", 2);
    draw();
    tap(*hud->endLevelItem->root);
    EXPECT_TRUE(hud->child("LayerQuitLevel"));
    EXPECT_EQ(rules().outcome(), Outcome::playing);
    tap(*hud->addCardsItem->root);
    EXPECT_TRUE(rules().stockCards().empty());
}

TEST_F(HudTest, TheFirstTwoLevelsAreSimple) {
    for (const int level : {2, 3}) {
        deal("2h 2d 2s 2c", 3, level);
        EXPECT_EQ(hud->streakBar->root->visible(), level > 2);
        EXPECT_EQ(hud->jokerItem->root->visible(), level > 2);
    }
}

TEST_F(HudTest, KeysAreCountedAsTheyArrive) {
    deal("9h 9d / 2h");
    const auto keys = find(layout(), res::keys);
    const auto count = find<Text>(keys, res::body, res::letters);
    EXPECT_EQ(count->string(), "x2");
    Touches::get().tap(screen->table->card(0).worldPosition());
    play(2);
    EXPECT_EQ(count->string(), "x2");
    play(0.3f);
    EXPECT_EQ(count->string(), "x1");
    deal("9h 9d");
    EXPECT_FALSE(find(layout(), res::keys)->visible()) << "one table needs none";
}

TEST_F(HudTest, TheCardsLeftBringTheirCoinsOneByOne) {
    deal("9h"); // two are left when it goes
    Touches::get().tap(screen->table->card(0).worldPosition());
    std::set<int> seen;
    for (int frame = 0; frame < 90; frame++) {
        Stage::get().frame(1 / 60.f);
        seen.insert(CoinsService::shown());
    }
    EXPECT_EQ(seen, (std::set{5000, 5010, 5020}));
}

TEST_F(HudTest, CoinsFlyFromTheirCardOnEveryScreen) {
    for (const int points : {1080, 1280, 1560}) {
        width(points);
        deal("9h+g1 2d");
        const Point from = screen->table->card(0).worldPosition();
        Touches::get().tap(from);
        Stage::get().frame(0.01f);
        const auto coins = std::ranges::count_if(hud->children(), [&](const NodePtr& coin) {
            const Point away = coin->worldPosition() - from;
            return std::abs(away.x) + std::abs(away.y) < 2;
        });
        EXPECT_GT(coins, 5) << points;
    }
}

// ---- Timed events

int secondsLeft() {
    return 100;
}

TEST_F(HudTest, TicketsStackWithoutGapsAndCountWhenTheyLand) {
    const Feature runs{.sign = "farm", .secondsLeft = secondsLeft};
    const FeatureTable table{{FeatureId::farm, &runs}, {FeatureId::bingo, &runs}};
    features::use(&table);
    deal("9h 2d 2s 2c");
    const auto counter = tickets(FeatureId::farm);
    EXPECT_EQ(tickets(FeatureId::bingo)->position(), (Point{1220, 575}));
    EXPECT_EQ(counter->position(), (Point{1220, 500}));
    EXPECT_FALSE(tickets(FeatureId::merge));

    const auto count = find<Text>(counter->children().front(), res::plate, "Text");
    features::collect(FeatureId::farm, 3);
    counter->addAdd_in(counter->worldPosition() - Point{640, 0}, 3);
    EXPECT_EQ(features::collected[size_t(FeatureId::farm)], 3);
    play(0.7f);
    EXPECT_EQ(count->string(), "x0");
    play(0.2f);
    EXPECT_EQ(count->string(), "x3");
    features::countForPass(PassTask::jokerDropped, 1);
    events::post("restart_game");
    EXPECT_EQ(count->string(), "x0");
    EXPECT_EQ(features::done, PerTask{}) << "it was another attempt";
    features::use();
}

TEST_F(HudTest, TicketsLeaveATabletsCardsFree) {
    const Feature runs{.sign = "farm", .secondsLeft = secondsLeft};
    const FeatureTable table{{FeatureId::farm, &runs}};
    features::use(&table);
    constexpr float lastColumn = 400;
    for (const int points : {1080, 1278}) {
        width(points);
        deal("9h 2d");
        const auto bar = find(tickets(FeatureId::farm)->children().front(), res::plate, "bar");
        const float left = bar->worldPosition().x - bar->size().width * bar->scale().x / 2;
        EXPECT_GT(left, float(points) / 2 + lastColumn + cardSize.width / 2) << points;
    }
    features::use();
}

TEST_F(HudTest, ButtonsMakeRoomOnShortScreens) {
    Point undo[2], five[2];
    for (const int i : {0, 1}) {
        width(i ? 1199 : 1200);
        deal("2h 2d");
        undo[i] = hud->undoItem->root->position();
        five[i] = hud->addCardsItem->root->position();
    }
    EXPECT_EQ(undo[1] - undo[0], (Point{120, 0}));
    EXPECT_EQ(five[1] - five[0], (Point{-100, 0}));
}

// The last card may have been on its way by itself when the player asked to leave.
TEST_F(HudTest, NobodyIsAskedAboutALevelThatIsWon) {
    const std::pair<const char*, std::function<void()>> questions[] = {
        {"LayerQuitLevel", [this] { confirmQuit(*hud); }},
        {"more cards", [this] { openPopup<LayerDatagramWaitingroomCard>(*hud, 0, "more cards"); }},
        {"LayerSetting", [this] { parts().settings(*hud, true); }},
    };
    for (const auto& [name, ask] : questions) {
        deal("9h");
        ask();
        play(0.5f);
        EXPECT_TRUE(hud->child(name)) << name;
        screen->table->TelegraphTaped(0);
        ASSERT_EQ(rules().outcome(), Outcome::won);
        play(0.5f);
        EXPECT_FALSE(hud->child(name)) << name;
    }
}

// While a booster or a deal has the table, even the press can't be seen.
TEST_F(HudTest, ALockedTableLocksItsButtons) {
    deal("2h 2d 2s 2c");
    const auto settings = std::dynamic_pointer_cast<Button>(right(res::settings_button));
    const auto press = [&] {
        Touches::get().press(0, settings->worldPosition());
        play(0.05f);
        const bool held = settings->held();
        Touches::get().release(0, settings->worldPosition());
        play(0.05f);
        return held;
    };
    EXPECT_TRUE(press());
    events::post("restart_game");
    play(0.05f);
    EXPECT_FALSE(press());
}

} // namespace
