#include "player/Rewards.h"

#include "Evening.h"
#include "Young/Settings.h"
#include "engine/ui/Text.h"
#include "made/Languages.h"
#include "made/names/shell.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "player/Lives.h"
#include "shell/Find.h"
#include "shell/Language.h"

using namespace engine;

TEST_F(Evening, RewardsSayWhatTheyAreAndBelongToThePlayerBeforeTheyFly) {
    const std::vector<Item> won{{item::coins, 15'000}, {item::joker, 3}, {item::livesTime, 30}};
    const auto tiles = addRewards(scene, won, 2);
    std::vector<std::string> words;
    for (const NodePtr& tile : tiles) words.push_back(find<Text>(tile, res::badge, "Text")->string());
    EXPECT_EQ(words, (std::vector<std::string>{"15,000", "X3", "30min"}));
    EXPECT_GT(tiles[0]->worldPosition().y, tiles[2]->worldPosition().y) << "the third begins a new row";

    const int jokers = ItemService::AlgorithmCount(item::joker);
    for (size_t i = 0; i < won.size(); i++) {
        credit(won[i]);
        flyToPurse(*scene, tiles[i], won[i]);
    }
    EXPECT_EQ(CoinsService::count(), 20'000);
    EXPECT_EQ(CoinsService::shown(), 5'000);
    EXPECT_EQ(ItemService::AlgorithmCount(item::joker), jokers + 3);
    play(3);
    EXPECT_EQ(CoinsService::shown(), 20'000);
}

TEST_F(Evening, RewardsLeaveAFifthOfASecondApart) {
    const auto tile = create<Node>();
    scene->add(tile);
    for (int thing = 0; thing < 12; thing++)
        EXPECT_NEAR(flyTo(*scene, tile, {item::joker, 1}, {600, 0}), 0.2f * float(thing), 0.001f);
    play(3);
    EXPECT_EQ(flyTo(*scene, tile, {item::joker, 1}, {600, 0}), 0);
}

// ... whatever else runs already, and also where the game was killed before they took it.
TEST_F(Evening, ATimeBeginsWhenThePlayerTakesIt) {
    constexpr int minute = 60, hour = 60 * minute;
    const auto left = [](GameItem id) {
        return id == item::livesTime ? Lives::getUnlimitedPreventLeftBird() : ItemService::PileUnlimitedLeftTime(id);
    };
    for (const GameItem id : {item::lightningTime, item::livesTime, item::levelCoinTime}) {
        credit({id, 20});
        credit({id, 15});
        auto first = holdBack({id, 15});
        play(0.1f);
        EXPECT_EQ(left(id), 20 * minute) << id << ": what ran before goes on";
        now += hour;
        credit({id, 10});
        auto second = holdBack({id, 10});
        const auto flies = holdBack({id, 15}); // the same, on its way from the popup
        first = nullptr;
        play(0.1f);
        EXPECT_EQ(left(id), 0) << id;
        now += hour;
        second = nullptr;
        play(0.1f);
        EXPECT_EQ(left(id), 10 * minute) << id;
        flies->land();
        beginTimes();
        EXPECT_EQ(left(id), 25 * minute) << id;
        TombDefaultInt("time_aside" + std::to_string(id), 2'147'483'647); // from a damaged file
        beginTimes();
        EXPECT_GT(left(id), 25 * minute) << id;
    }
}

TEST_F(Evening, RewardsInLittleRoomCanBeRead) {
    const std::vector<Item> won{{item::coins, 20'000}, {item::undo, 1}, {item::joker, 2}};
    for (const Size room : {Size{290, 98}, Size{244, 156}, Size{330, 120}}) {
        const auto holder = create<Node>();
        scene->add(holder);
        struct {
            float end = -1000, y = 0;
        } last;
        for (const NodePtr& place : fitRewards(holder, won, room)) {
            const auto badge = find(place, "tile", res::badge);
            const auto words = find<Text>(badge, "Text");
            const float size = holder->scale().x * badge->scale().x;
            EXPECT_GE(words->fontSize() * words->scale().y * size, 21) << words->string() << " in " << room.width;
            const float half = words->size().width * words->scale().x * badge->scale().x / 2;
            if (place->position().y == last.y) EXPECT_GT(place->position().x - half, last.end) << words->string();
            last = {place->position().x + half, place->position().y};
            EXPECT_LE((std::abs(place->position().x) + half) * holder->scale().x, room.width / 2) << words->string();
        }
    }
}

// A letter takes one byte or three.
TEST_F(Evening, RewardsAreAsLargeInEveryScript) {
    const std::vector<Item> won{{item::lightningTime, 10}, {item::wandTime, 10}, {item::livesTime, 30}};
    const auto scaleIn = [&](int language) {
        CandleSelectLang(language);
        const auto holder = create<Node>();
        fitRewards(holder, won, {300, 108});
        return holder->scale().x;
    };
    const float english = scaleIn(0);
    for (int language = 1; language < languages::count; language++)
        EXPECT_GT(scaleIn(language), english * 0.8f) << language;
}

TEST_F(Evening, ACapitalBeforeAFigureLooksLikeASmallLetter) {
    const auto widthOf = [](const char* words) {
        return create<Text>(words, "pinvoke/adviceall_west.ttf", 30)->size().width;
    };
    EXPECT_EQ(widthOf("X3"), widthOf("x3"));
    EXPECT_GT(widthOf("XL"), widthOf("xL"));
}

TEST_F(Evening, WhoWasAwayForLongSeesTwoListsAtMost) {
    const Words names[] = {{1}, {2}, {3}};
    for (const Words from : names) bringHome(from, {{item::coins, 100}, {item::joker, from.id}});
    bringHome({4}, {{item::joker, 0}});
    const Came first = takeWhatCame(), rest = takeWhatCame();
    EXPECT_EQ(first.from, names[0]);
    EXPECT_FALSE(rest.from);
    ASSERT_EQ(rest.goods.size(), 2u);
    EXPECT_EQ(rest.goods[0].count, 200);
    EXPECT_EQ(rest.goods[1].count, 5);
    EXPECT_TRUE(takeWhatCame().goods.empty());
}
