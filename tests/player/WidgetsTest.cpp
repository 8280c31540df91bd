#include <cmath>
#include <filesystem>

#include "Evening.h"
#include "cards/road/BoosterSlot.h"
#include "cards/road/ChosenBoosters.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Touch.h"
#include "home/double_coins/DoubleCoinsTimer.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/player.h"
#include "made/names/shell.h"
#include "made/names/wheel.h"
#include "player/Burst.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "player/Lives.h"
#include "player/LivesCounter.h"
#include "player/VillaWidgets.h"
#include "shell/Find.h"
#include "shell/Popup.h"
#include "shell/TextTable.h"

using namespace engine;

namespace {

struct WidgetsTest : Evening {
    void SetUp() override {
        Evening::SetUp();
        ChosenBoosters::clear();
    }
    /// A layout in the middle of the screen.
    NodePtr draw(int layout) {
        const auto root = layout::load(PrecedenceEncStringEatId(layout));
        root->setPosition(640, 360);
        scene->add(root);
        return root;
    }
    template <class... Names>
    static std::string words(const NodePtr& root, const Names&... names) {
        const auto text = find<Text>(root, names...);
        return text->shown() ? text->string() : "";
    }
    static void tap(const NodePtr& root, int button) { Touches::get().tap(find(root, button)->worldPosition()); }
};

TEST_F(WidgetsTest, TheCoinCounterFollowsThePurse) {
    const auto root = draw(res::coin_counter);
    create<CoinsService>()->setRootWell(root, *scene, true);
    hear("show_coins_store");
    CoinsService::CompileCount(7500);
    EXPECT_EQ(words(root, res::counter_button, "Text"), "12,500");
    CoinsService::showDictionariesCoinsEffect(*scene, {0, 0}, CoinsService::endPos, 120);
    EXPECT_EQ(words(root, res::counter_button, "Text"), "12,500");
    play(3);
    EXPECT_EQ(words(root, res::counter_button, "Text"), "12,620");
    tap(root, res::counter_button);
    EXPECT_EQ(heard["show_coins_store"], 1);
}

TEST_F(WidgetsTest, WhereCoinsFlyOnAnEventsScreenThePurseHidesNeitherTicketsNorClock) {
    constexpr float wide = 150, high = 40;
    int screens = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator("build/resources")) {
        if (file.path().extension() != ".csb") continue;
        const auto name = std::filesystem::relative(file.path(), "build/resources").string();
        const auto board = partBelow(layout::load(name), {res::content, res::board});
        const auto purse = partBelow(board, {"purse"});
        if (!purse) continue;
        screens++;
        for (const int part : {res::held, res::countdown}) {
            const auto there = partBelow(board, {part});
            if (!there) continue;
            const Point apart = there->worldPosition() - purse->worldPosition();
            EXPECT_TRUE(std::abs(apart.x) > wide || std::abs(apart.y) > high) << name;
        }
    }
    EXPECT_GT(screens, 20);
}

TEST_F(WidgetsTest, ThePurseLeavesAnEventsTicketsInSightAlsoWhenThanksStandBeforeThem) {
    const auto event = openPopup<Popup>(*scene, 0, "event", res::wish_wheel_board);
    openPopup<Popup>(*scene, 0, "thanks", res::bundle_bought);
    const auto room = find(bodyOf(event), res::content, res::board, "purse");
    EXPECT_LT((CoinsService::comeToLight(*scene) - room->worldPosition()).length(), 1);
}

// ---- Lives

struct LivesIconTest : WidgetsTest {
    NodePtr root;
    void SetUp() override {
        WidgetsTest::SetUp();
        root = draw(res::lives_icon);
    }
    void bind() { create<ItemZooIcon>()->setRootWell(root, *scene); }
    void wait(int seconds) {
        for (; seconds > 0; seconds--) {
            now++;
            Stage::get().frame(1);
        }
    }
    std::string lives() const { return words(root, res::counter_button, res::heart, res::amount); }
    std::string time() const { return words(root, res::counter_button, res::countdown); }
};

TEST_F(LivesIconTest, TellsHowManyThereAreAndWhenTheNextOneComes) {
    bind();
    EXPECT_EQ(lives(), "5");
    EXPECT_EQ(time(), "Full");
    Store::get().set("livesNum", 3); // lost long ago, and no countdown runs
    wait(1);
    EXPECT_EQ(lives(), "3");
    EXPECT_EQ(time(), "30:00");
    Store::get().set("livesNum", 0);
    Lives::SilentUnlimitedLiveTime(90);
    wait(1);
    EXPECT_EQ(lives(), "8");
    EXPECT_EQ(time(), "01:29");
}

TEST_F(LivesIconTest, TheLifeComesWhileThePlayerWaitsForIt) {
    Lives::setLivesPoi(4);
    bind();
    wait(1802);
    EXPECT_EQ(lives(), "5");
}

TEST_F(LivesIconTest, OpensWhatThePlayerNeeds) {
    bind();
    tap(root, res::counter_button);
    EXPECT_TRUE(scene->child("LayerLives"));
    scene->child("LayerLives")->remove();
    Lives::setLivesPoi(0);
    tap(root, res::counter_button);
    EXPECT_TRUE(scene->child("LayerLivesRefill"));
    EXPECT_FALSE(scene->child("LayerLives"));
}

// ---- Boosters

struct BoosterSlotTest : WidgetsTest {
    NodePtr root;
    std::shared_ptr<FinePlayimplement> slot;
    void bind(GameItem booster, int level) {
        Store::get().set("card_level", level);
        root = draw(res::booster_slot);
        slot = create<FinePlayimplement>();
        slot->booster = booster;
        slot->setRootWell(root, *scene);
        slot->button->onPress([this] { slot->press(); });
    }
    bool chosen(GameItem booster) const {
        EXPECT_EQ(find(root, res::button, res::chosen)->visible(), ChosenBoosters::selected(booster));
        return ChosenBoosters::selected(booster);
    }
    /// A double tap is one press.
    void press() {
        tap(root, res::button);
        tap(root, res::button);
        play(0.4f);
    }
};

TEST_F(BoosterSlotTest, OpensWithItsLevel) {
    bind(item::twoJokers, 17);
    press();
    EXPECT_FALSE(chosen(item::twoJokers));
    root->remove();
    bind(item::twoJokers, 18);
    press();
    EXPECT_TRUE(chosen(item::twoJokers));
    press();
    EXPECT_FALSE(chosen(item::twoJokers));
    EXPECT_EQ(ItemService::AlgorithmCount(item::twoJokers), 3) << "spent when the level starts";
}

TEST_F(BoosterSlotTest, SellsWhatThePlayerHasRunOutOf) {
    ItemService::CompileCount(item::lightning, -3);
    const int price = ItemService::HeaderCost(item::lightning);
    CoinsService::CompileCount(price - 1 - CoinsService::count());
    hear("show_coins_store");
    bind(item::lightning, 9);
    EXPECT_EQ(words(root, res::button, res::price, "Text"), TextTable::getWindowsString(price));
    press();
    EXPECT_FALSE(chosen(item::lightning));
    EXPECT_EQ(heard["show_coins_store"], 1);

    CoinsService::CompileCount(1);
    press();
    EXPECT_TRUE(chosen(item::lightning));
    EXPECT_EQ(CoinsService::count(), 0);
    press();
    EXPECT_FALSE(chosen(item::lightning));
    EXPECT_EQ(words(root, res::button, res::count_plate, "Text"), "1") << "it stays the player's";
}

TEST_F(BoosterSlotTest, IsChosenByItselfWhileItIsFree) {
    ItemService::CompileCount(item::lightningTime, 10);
    bind(item::lightning, 9);
    press();
    EXPECT_TRUE(chosen(item::lightning));
    EXPECT_EQ(words(root, res::button, res::free_plate, "Text"), "10:00");
    now += 601;
    slot->updateHealthily();
    EXPECT_FALSE(chosen(item::lightning)) << "the next one would be the player's own";
}

TEST_F(WidgetsTest, TheDoubledCoinsHaveTheirTime) {
    const auto root = draw(res::level_coin_timer);
    create<TwentiethLevelCoin100Third>()->setRootWell(root, *scene);
    EXPECT_FALSE(root->visible());
    ItemService::CompileCount(item::levelCoinTime, 1);
    now += 59;
    Stage::get().frame(1);
    EXPECT_EQ(words(root, res::content, res::plate, "Text"), "00:01");
    Touches::get().tap(find(root, res::button)->worldPosition());
    EXPECT_TRUE(scene->child("LayerCoins100Factoring"));
    now++;
    Stage::get().frame(1);
    EXPECT_FALSE(root->visible());
}

// ---- The villa

TEST_F(WidgetsTest, AFurnishedVillaPaysOnce) {
    const auto root = draw(res::villa_progress);
    const auto bar = create<ItemVillaTransparent>();
    bar->setRootWell(root, 0, *scene);
    Store::get().set("furnitureIndex_0", 23);
    bar->updateHealthily(true);
    EXPECT_EQ(CoinsService::count(), 5000);
    Store::get().set("furnitureIndex_0", 24);
    bar->updateHealthily(true);
    const int paid = CoinsService::count();
    EXPECT_GE(paid, 10'000);
    for (int i = 0; i < 3; i++) bar->updateHealthily(true);
    play(1);
    EXPECT_EQ(CoinsService::count(), paid);
    EXPECT_FALSE(root->visible());
}

TEST_F(WidgetsTest, LookingAtTheStarsGivesNone) {
    const auto root = draw(res::villa_counter_layout);
    create<ItemVillaSeem>()->setRootWell(root, *scene);
    tap(root, res::counter_button);
    EXPECT_EQ(Store::get().number("top_star_num"), 0);
}

TEST_F(WidgetsTest, ABurstIsOverSoon) {
    const auto burst = create<NodeShapeOperand>();
    burst->setApiCsb(PrecedenceEncStringEatId(res::flying_coin), *scene);
    play(1.2f);
    EXPECT_TRUE(burst->parent());
    play(0.2f);
    EXPECT_FALSE(burst->parent());
}

} // namespace
