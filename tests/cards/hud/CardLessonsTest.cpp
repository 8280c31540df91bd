#include "cards/hud/CardLessons.h"

#include "LevelScreen.h"
#include "Young/Random.h"
#include "engine/ui/Text.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/guides.h"
#include "player/ItemService.h"
#include "shell/TextTable.h"

using namespace engine;

namespace {

struct LessonsTest : LevelScreen {
    void SetUp() override {
        LevelScreen::SetUp();
        initLanguageTexts();
    }
    /// What the guide says, on one line; nothing while it is hidden.
    std::string says() const {
        const auto* guide = LayerGuide::instance;
        if (!guide->shown()) return "";
        std::string words = find<Text>(guide->children().front(), res::board, "Text")->string();
        std::ranges::replace(words, '\n', ' ');
        return words;
    }
    /// Touches what the guide points at.
    void follow() { tap(*find(LayerGuide::instance->children().front(), res::button)); }
};

// Each of these comes once, every time the game is started; the first move as often as somebody begins.
TEST_F(LessonsTest, LevelsTeachWhatIsNewInThem) {
    const struct {
        int level;
        const char* cards; // the first one on the waste is a six on level 1, a two on level 23
        Words text;
        bool plays; // a touch plays the card
    } cases[] = {
        {1, "9h 7s 2d", txt::guide_match, true},         {23, "9h 3s+l1 9d", txt::guide_wheat, false},
        {41, "9h 8s+b9 9d", txt::guide_bomb, false},     {81, "9h mole 9d", txt::guide_mole, false},
        {601, "9h magnet 9d", txt::guide_magnet, false},
    };
    for (const auto& c : cases) {
        deal(c.cards, 5, c.level);
        EXPECT_EQ(says(), getStringById(c.text)) << "level " << c.level;
        const int before = rules().playedCount;
        const Card& shown = rules().card(1);
        const bool refuses = shown.ordinary() && !rules().canPlayToWaste(shown);
        int refused = 0;
        screen->table->tell(screen, [&](const Happening& h) { refused += h.what == What::refuses; });
        follow();
        EXPECT_EQ(says(), "");
        EXPECT_EQ(refused, refuses) << "level " << c.level << ": a touch does what it does on the card";
        EXPECT_EQ(rules().playedCount - before, c.plays) << "level " << c.level;
        deal(c.cards, 5, c.level);
        EXPECT_EQ(says() != "", c.level == 1) << "level " << c.level;
    }
}

TEST_F(LessonsTest, CoinsAreShownWhenTheyTurnUp) {
    deal("joker 5d+g1(joker) 9s", 5, 61);
    EXPECT_EQ(says(), "");
    tapCard(0);
    EXPECT_EQ(says(), getStringById(txt::guide_coins));
}

TEST_F(LessonsTest, WhereThereIsNoCardNobodyIsToldToDrawOne) {
    for (const int stock : {1, 2}) {
        deal("Qh 5d 5s", stock, 2); // a king comes first
        tapCard(0);
        EXPECT_EQ(says(), stock == 1 ? "" : getStringById(txt::guide_draw));
    }
    follow();
    EXPECT_TRUE(rules().stockCards().empty());
}

TEST_F(LessonsTest, AMissedCardIsWorthAnUndoOnce) {
    Store::get().set("streak_guide", 1);
    deal("9h 2d 2s"); // a ten lies on the waste
    const int undos = ItemService::AlgorithmCount(item::undo);
    Touches::get().tap(screen->table->card(rules().stockCards().front()).worldPosition());
    play(0.1f);
    EXPECT_EQ(says(), getStringById(txt::guide_undo));
    play(0.25f); // it can be read
    follow();    // while the card still turns over
    EXPECT_EQ(rules().wasteCards().size(), 1u);
    EXPECT_EQ(ItemService::AlgorithmCount(item::undo), undos) << "the lesson is free";
    draw();
    EXPECT_EQ(says(), "");
}

// The undo button leaves with the level: no hand points at its place while the bomb explodes.
TEST_F(LessonsTest, ALessonEndsWithItsLevel) {
    Store::get().set("streak_guide", 1);
    deal("9h 2d+b1 2s");
    Touches::get().tap(screen->table->card(rules().stockCards().front()).worldPosition());
    play(0.1f);
    EXPECT_EQ(says(), getStringById(txt::guide_undo));
    play(0.4f);
    EXPECT_EQ(rules().outcome(), Outcome::lost);
    EXPECT_EQ(says(), "");
}

// Its button comes for that: else the first level has none.
TEST_F(LessonsTest, BeginnersMissCardsToo) {
    deal("7h 8d 2s", 3, 1);
    follow();
    EXPECT_FALSE(hud->undoItem->out());
    draw();
    EXPECT_EQ(says(), getStringById(txt::guide_undo));
    EXPECT_TRUE(hud->undoItem->out());
}

TEST_F(LessonsTest, TheStreakBarIsShownOnceForEver) {
    deal("9h 2d 2s");
    EXPECT_EQ(says(), getStringById(txt::guide_streak));
    Touches::get().tap({20, 20}); // anywhere
    play(0.1f);
    EXPECT_EQ(says(), "");
    deal("9h 2d 2s");
    EXPECT_EQ(says(), "");
}

TEST_F(LessonsTest, StonesAreExplainedToWhoeverKnowsMedusas) {
    for (const bool knows : {false, true}) {
        Store::get().set("medusa_guide", int(knows));
        deal("6h 2d+st1 9s", 5, 501); // a seven comes first
        tapCard(0);
        play(1);
        EXPECT_EQ(says(), knows ? getStringById(txt::guide_stone) : "");
    }
    Store::get().set("medusa_guide", 0);
    deal("6h+st4 2d+st3 9s", 5, 501);
    EXPECT_EQ(says(), getStringById(txt::guide_medusa));
}

} // namespace
