// From level to level, on the real screens: what players in a hurry do to them.
#include <gmock/gmock.h>

#include "../../player/Evening.h"
#include "Young/Host.h"
#include "cards/LevelData.h"
#include "cards/road/MoreCardsVideoPopup.h"
#include "cards/road/PreLevelPopup.h"
#include "cards/road/QuitPopups.h"
#include "cards/road/WinPopup.h"
#include "cards/table/LevelScene.h"
#include "engine/core/Events.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Touch.h"
#include "home/HomeScene.h"
#include "made/names/road.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "player/Lives.h"
#include "player/LivesPopups.h"
#include "shell/VideoRequest.h"

using namespace engine;

namespace {

struct Shell : Host {
    int longerStart = 0, ads = 0;
    void message(int number) override { ads += number == 3; }
    int query(int number) override { return number == 4 ? longerStart : 0; }
    void event(const std::string&, const std::string&) override {}
    void openUrl(const std::string&) override {}
};

NodePtr below(const Node& node, std::string_view name) {
    for (const auto& child : node.children()) {
        if (child->name() == name) return child;
        if (const auto found = below(*child, name)) return found;
    }
    return nullptr;
}

struct RoadTest : Evening {
    Shell shell;
    LayerCardTable* table = nullptr;

    void SetUp() override {
        Evening::SetUp();
        Host::set(&shell);
        VideoRequest::isReady = false;
        LayerDatagramWaitingroomCard::hasShowAdd3 = false;
        ChosenBoosters::clear();
    }
    void TearDown() override {
        VideoRequest::isReady = false;
        Host::set(nullptr);
        Evening::TearDown();
    }
    /// The level's scene, dealt and with one card played.
    void open(int level) {
        Store::get().set("card_level", level);
        scene = SceneLevel::createScene();
        Stage::get().replace(scene);
        play(5);
        table = LayerCardTable::getInstance();
        if (const Card* card = table->rules().findPlayableCard()) table->TelegraphTaped(card->id);
        play(1);
        heard.clear();
        for (const auto* event : {"restart_game", "show_lose", "go_to_level"}) hear(event);
    }
    static NodePtr part(std::string_view name) { return below(*Stage::get().scene(), name); }
    /// Both thumbs: the button is pressed twice, and then wherever it was, a third time.
    static void hammer(std::string_view name) {
        const auto button = part(name);
        ASSERT_TRUE(button && button->shown()) << name;
        const Point where = button->worldPosition();
        for (int i = 0; i < 3; i++) Touches::get().tap(where);
    }
    template <class T = Node>
    static bool inFront() {
        return dynamic_cast<T*>(Stage::get().scene()) != nullptr;
    }
};

TEST_F(RoadTest, OneAttemptTakesOneLife) {
    open(3);
    events::post("show_lose");
    events::post("show_lose");
    EXPECT_EQ(Lives::getLivesShape(), 4);
    play(0.5f);
    hammer("retry_button");
    EXPECT_EQ(Lives::getLivesShape(), 4);
    play(0.5f);
    events::post("show_lose"); // a bomb that was still ticking
    EXPECT_EQ(Lives::getLivesShape(), 4);
    EXPECT_FALSE(part("LayerLose"));

    hammer("start_button");
    EXPECT_EQ(heard["restart_game"], 1);
    EXPECT_EQ(table->rules().outcome(), Outcome::playing);
    play(0.5f);
    EXPECT_FALSE(part("LayerPreLevel"));
    events::post("show_lose");
    EXPECT_EQ(Lives::getLivesShape(), 3);
}

TEST_F(RoadTest, LeavingCostsALifeOnlyOnceACardIsPlayed) {
    for (const bool played : {false, true}) {
        open(3);
        if (!played) table->startLevel();
        endLevel(*scene);
        play(0.5f);
        hammer("quit_button");
        EXPECT_EQ(Lives::getLivesShape(), played ? 4 : 5);
        EXPECT_EQ(heard["go_to_level"], played ? 0 : 1);
        EXPECT_EQ(HomeVisit::fromType, EnterLevelFromType::lost);
    }
}

TEST_F(RoadTest, ARefillIsPaidOnceAndOnlyByWhoCan) {
    hear("show_coins_store");
    Lives::setLivesPoi(0);
    const auto refill = [&] {
        openPopup<ProceduralLivesRefill>(*scene, 0, "LayerLivesRefill");
        play(2);
        hammer("refill_button");
    };
    refill();
    EXPECT_EQ(ItemService::AlgorithmCount(item::lifeRefill), 2);
    EXPECT_EQ(Lives::getLivesShape(), 5);
    scene->removeChildren();

    ItemService::CompileCount(item::lifeRefill, -2);
    Lives::setLivesPoi(0);
    refill();
    EXPECT_EQ(CoinsService::count(), 0);
    EXPECT_EQ(Lives::getLivesShape(), 5);
    scene->removeChildren();

    CoinsService::CompileCount(4999);
    Lives::setLivesPoi(0);
    refill();
    EXPECT_EQ(CoinsService::count(), 4999);
    EXPECT_EQ(Lives::getLivesShape(), 0);
    EXPECT_EQ(heard["show_coins_store"], 3);
    EXPECT_TRUE(part("LayerLivesRefill"));
}

TEST_F(RoadTest, WithoutALifeNoLevelStarts) {
    Lives::setLivesPoi(0);
    LayerPreLevel::open(*scene, false);
    play(0.5f);
    hammer("start_button");
    EXPECT_FALSE(inFront<SceneLevel>());
    EXPECT_TRUE(part("LayerLivesRefill"));
}

TEST_F(RoadTest, FreeBoostersComeAlongAndTheLastOneTellsItsTime) {
    Store::get().set("card_level", 30);
    ItemService::CompileCount(item::wandTime, 10);
    ItemService::CompileCount(item::twoJokersTime, 20);
    LayerPreLevel::open(*scene, false);
    EXPECT_EQ(ChosenBoosters::isSelect, (std::array{false, true, false, true}));
    const auto bubble = part("free_bubble");
    EXPECT_TRUE(bubble->visible());
    EXPECT_EQ(find<Text>(bubble, res::free_booster, res::free_time, "Text")->string(), "20:00");
    EXPECT_FALSE(part("booster_sign2")->visible());
    EXPECT_TRUE(part("booster_sign4")->visible());
}

TEST_F(RoadTest, TheLevelWaitsForTheVideosBooster) {
    open(30);
    VideoRequest::isReady = true;
    LayerPreLevel::open(*scene, true);
    play(0.5f);
    hammer("video_button");
    reports::videoWatched();
    reports::videoWatched();
    play(0.05f);
    const Point start = part("start_button")->worldPosition();
    for (int i = 0; i < 36; i++) {
        play(0.1f);
        Touches::get().tap(start);
    }
    EXPECT_EQ(heard["restart_game"], 0);
    play(0.2f);
    EXPECT_EQ(heard["restart_game"], 1);
}

// A late report: the player has gone on, or home.
TEST_F(RoadTest, AWatchedVideoIsPaidWhateverIsOpenByThen) {
    const auto boosters = [] {
        int all = 0;
        for (int id = item::lightning; id <= item::twoJokers; id++) all += ItemService::AlgorithmCount(GameItem(id));
        return all;
    };
    for (const auto& [holder, pressed] :
         {std::pair{"", ""}, {"video_group", "start_button"}, {"LayerPreLevel", "close_button"}}) {
        open(30);
        VideoRequest::isReady = true;
        LayerPreLevel::open(*scene, true);
        play(0.5f);
        hammer("video_button");
        const int before = boosters();
        if (*pressed) Touches::get().tap(below(*part(holder), pressed)->worldPosition());
        reports::videoWatched();
        play(1);
        EXPECT_EQ(boosters(), before + 1) << pressed;
        EXPECT_EQ(ChosenBoosters::videoFinalBooster != -1, !*pressed) << pressed;
        play(1);
    }
}

TEST_F(RoadTest, CardsForAVideoComeAtOnceOrWithTheNextLevel) {
    for (const bool left : {false, true}) {
        open(30);
        VideoRequest::isReady = true;
        now += 86400;
        endLevel(*scene);
        play(0.5f);
        hammer("video_button");
        const int items = ItemService::AlgorithmCount(item::fiveCards);
        const size_t stock = table->rules().stockCards().size();
        if (left) events::post("show_lose");
        reports::videoWatched();
        play(3);
        EXPECT_EQ(table->rules().stockCards().size(), stock + (left ? 0 : 5));
        EXPECT_EQ(ItemService::AlgorithmCount(item::fiveCards), items + left);
    }
}

TEST_F(RoadTest, TheFirstLevelsLeadStraightIntoTheNext) {
    struct Case {
        int won, longerStart;
        bool straightOn;
    };
    for (const Case& c : {Case{1, 0, true}, {2, 0, true}, {3, 0, false}, {3, 1, true}, {4, 1, false}}) {
        shell.longerStart = c.longerStart;
        open(c.won);
        Win won = recordWin(table->rules());
        openPopup<LayerLevelWin>(*scene, 3, "LayerLevelWin", std::move(won))->updateHealthily();
        play(4);
        hammer("continue_button");
        play(0.2f);
        EXPECT_EQ(inFront<SceneLevel>(), c.straightOn) << c.won << " " << c.longerStart;
        EXPECT_EQ(inFront<SceneHome>(), !c.straightOn);
        EXPECT_EQ(LevelData::level(), c.won + 1);
    }
    EXPECT_THAT(shell.ads, testing::AnyOf(2, 3)) << "after every second one";
}

TEST_F(RoadTest, ALevelThatCannotBeReadLeadsBackHome) {
    const std::string file = LevelData::fileName(LevelData::level()), whole = files::read(file).value();
    files::replace(file, "damaged");
    scene = SceneLevel::createScene();
    files::replace(file, whole);
    Stage::get().replace(scene);
    play(1);
    EXPECT_FALSE(LayerCardTable::getInstance());
    hammer("action_button");
    play(2);
    EXPECT_TRUE(inFront<SceneHome>());
}

// They stand before every level: nobody could play on.
TEST_F(RoadTest, ALevelStartsWithoutThePicturesOfItsBoosters) {
    Store::get().set("card_level", 30);
    Store::get().set("booster_guide3", 1);
    const std::string file = "level/appr_tonight.csb", whole = files::read(file).value();
    layout::forget();
    files::replace(file, "damaged");
    LayerPreLevel::open(*scene, false);
    files::replace(file, whole);
    layout::forget();
    play(1);
    hammer("start_button");
    play(1);
    EXPECT_TRUE(inFront<SceneLevel>());
}

TEST_F(RoadTest, MoreCardsAreOfferedOnceADayAndOnceUntilALevelIsTriedAgain) {
    open(30);
    VideoRequest::isReady = true;
    const auto end = [&] {
        endLevel(*scene);
        const std::string offered = part("five_more") ? part("five_more")->visible() ? "five" : "three" : "nothing";
        for (const auto* popup : {"LayerDatagramWaitingroomCard", "LayerQuitLevel"})
            if (part(popup)) part(popup)->remove();
        return offered;
    };
    EXPECT_EQ(end(), "five");
    EXPECT_EQ(end(), "three");
    EXPECT_EQ(end(), "nothing");
    open(31);
    EXPECT_EQ(end(), "nothing");
    events::post("restart_game");
    play(0.1f);
    EXPECT_EQ(end(), "three");
    now += 86400;
    EXPECT_EQ(end(), "five");
}

} // namespace
