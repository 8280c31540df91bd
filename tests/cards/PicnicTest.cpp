// A small event that exists only here: all that a feature brings to a level, from the tokens on the cards to the
// tickets in its own store.
#include "../player/Evening.h"
#include "Game.h"
#include "Young/Random.h"
#include "cards/hud/TicketCounter.h"
#include "cards/road/QuitPopups.h"
#include "cards/table/LevelRoot.h"
#include "engine/ui/Text.h"
#include "made/names/road.h"
#include "made/names/shell.h"
#include "player/LevelStars.h"
#include "shell/Feature.h"
#include "shell/Find.h"

using namespace engine;

namespace {

constexpr const char* basket = "picnic_tickets";

const Feature picnic{
    .sign = "merge",
    .secondsLeft = [] { return 60; },
    .won =
        [](const WonLevel& level) {
            Store::get().set(basket, Store::get().number(basket) + level.collected(FeatureId::merge));
        },
    .winRow = [](const WonLevel& level) -> NodePtr {
        return create<Text>("x" + std::to_string(level.collected(FeatureId::merge)), "", 30.f);
    },
};

struct PicnicTest : Evening {
    const FeatureTable table{{FeatureId::merge, &picnic}};
    std::shared_ptr<LayerLevelRoot> level;

    void SetUp() override {
        Evening::SetUp();
        features::use(&table);
        chance::seed(1);
        ItemStarNine::checkExperienceStars(); // of the level before
        LevelData cards = Game::read("2h 4s 6d 8c Th Qs", "");
        cards.bottomNum = 40;
        level = create<LayerLevelRoot>(std::move(cards), 30);
        scene->add(level);
        play(5);
    }
    void TearDown() override {
        Evening::TearDown();
        features::use();
    }
    /// Plays a card, or turns one over. Gives the tickets that it brought.
    int move() {
        const CardTable& rules = level->table->rules();
        const auto playable = rules.playableCards();
        const int id = playable.empty() ? rules.stockCards().at(0) : playable.front();
        const int tickets = playable.empty() ? 0 : rules.card(id).tokens[size_t(FeatureId::merge)];
        level->table->TelegraphTaped(id);
        return tickets;
    }
    static NodePtr anywhere(const NodePtr& from, const std::function<bool(const Node&)>& isIt) {
        if (isIt(*from)) return from;
        for (const NodePtr& child : from->children())
            if (const auto found = anywhere(child, isIt)) return found;
        return nullptr;
    }
    static NodePtr anywhere(const NodePtr& from, const std::string& name) {
        return anywhere(from, [&](const Node& node) { return node.name() == name; });
    }
    std::string counter() const {
        const auto tickets =
            anywhere(scene, [](const Node& node) { return dynamic_cast<const TicketCounter*>(&node); });
        return find<Text>(tickets->children().front(), res::plate, "Text")->string();
    }
    /// What a player would read who wants to leave now.
    std::string atStake() const {
        confirmQuit(*scene);
        const auto popup = scene->child("LayerConfirmQuitLevel");
        if (!popup) return "nothing";
        const std::string words =
            find<Text>(anywhere(popup, PartName(res::quit_items))->children().at(0), "Text")->string();
        popup->remove();
        return words;
    }
};

TEST_F(PicnicTest, FromTheCardsToTheBasket) {
    int tickets = 0;
    while (level->table->rules().outcome() == Outcome::playing) {
        if (tickets > 0) EXPECT_EQ(atStake(), "x" + std::to_string(tickets));
        const std::string before = counter();
        tickets += move();
        EXPECT_EQ(features::collected[size_t(FeatureId::merge)], tickets);
        EXPECT_EQ(counter(), before) << "they still fly";
        play(2);
        EXPECT_EQ(counter(), "x" + std::to_string(tickets));
    }
    ASSERT_GT(tickets, 0);
    EXPECT_EQ(Store::get().number(basket), tickets);
    play(5);
    const auto row = std::dynamic_pointer_cast<Text>(anywhere(scene, series(res::event_win, 4)));
    ASSERT_TRUE(row) << "it has its row on the win screen";
    EXPECT_EQ(row->string(), "x" + std::to_string(tickets));
}

} // namespace
