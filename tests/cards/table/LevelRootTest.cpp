// The way from the last card to the win screen.
#include "cards/table/LevelRoot.h"

#include "../hud/LevelScreen.h"
#include "made/names/cards.h"

using namespace engine;

namespace {

struct LevelEnd : LevelScreen {
    // Static, because the callback below captures nothing and so can't reach the fixture.
    static inline std::function<void()> goOn;
    bool winScreen() const { return bool(screen->child(PrecedenceEncStringEatId(res::LayerLevelWin))); }
    void TearDown() override {
        // The table in use is a local of the test body and gone by now, so it is replaced before
        // the base class tears down.
        features::use();
        LevelScreen::TearDown();
    }
};

TEST_F(LevelEnd, AFeatureShowsItsOwnBeforeTheWinScreen) {
    const Feature fills{.afterLastCard = [](const WonLevel& won, std::function<void()> then) {
        EXPECT_GT(won.coins(), 0);
        goOn = std::move(then);
        return create<Node>();
    }};
    // A null node means nothing to show. The win screen waits for the callback that the other
    // feature has kept.
    const Feature hasNothing{.afterLastCard = [](const WonLevel&, std::function<void()>) { return NodePtr(); }};
    const FeatureTable table{{FeatureId::pass, &hasNothing}, {FeatureId::villa, &fills}};
    features::use(&table);
    Store::get().set("streak_guide", 1);
    deal("9h");
    tapCard(0);
    play(5);
    EXPECT_FALSE(winScreen());
    ASSERT_TRUE(goOn);
    goOn();
    EXPECT_TRUE(winScreen());
}

} // namespace
