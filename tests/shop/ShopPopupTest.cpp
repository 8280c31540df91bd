#include "shop/ShopPopup.h"

#include <gmock/gmock.h>

#include "../player/Evening.h"
#include "Young/Host.h"
#include "engine/core/Events.h"
#include "engine/ui/Touch.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/names/shop.h"
#include "player/CoinsService.h"
#include "shell/VisibleSize.h"
#include "shop/Delivery.h"

using namespace engine;
using testing::ElementsAre;

namespace {

struct CoinsStoreTest : Evening, Host {
    std::vector<int> messages;
    void message(int number) override { messages.push_back(number); }
    int query(int) override { return -1; }
    void event(const std::string&, const std::string&) override {}
    void openUrl(const std::string&) override {}

    void SetUp() override {
        Evening::SetUp();
        Host::set(this);
        scene = create<SceneBase>();
        Stage::get().replace(scene);
        play(0.7f);
    }
    void TearDown() override {
        LayerStoreCoins::showWelcomePack = false;
        Host::set(nullptr);
        Evening::TearDown();
    }

    NodePtr open() {
        events::post("show_coins_store");
        play(0.7f);
        return board();
    }
    NodePtr board() const {
        const auto store = scene->child("LayerStoreCoins");
        return store ? find(store->children().front(), res::content, res::board) : nullptr;
    }
    static void press(const NodePtr& parent, const auto&... names) {
        Touches::get().tap(find<Button>(parent, names...)->worldPosition());
    }
    NodePtr welcomeCard() const {
        return find(find<ScrollView>(board(), res::bundles, res::scroll)->inner(), res::welcome_card);
    }
};

TEST_F(CoinsStoreTest, EachButtonAsksForItsProductOnceHoweverFastItIsPressed) {
    const auto board = open();
    const auto buy = [&](const NodePtr& from, const std::string& card) {
        play(1.3f);
        press(from, card, res::buy_button);
        press(from, card, res::buy_button);
    };
    for (int pack = 1; pack <= 6; pack++) buy(find(board, res::coin_packs), series(res::part, pack));
    press(board, res::bundles_tab, res::button);
    const auto shelf = find<ScrollView>(board, res::bundles, res::scroll);
    for (int bundle = 0; bundle < 5; bundle++) {
        shelf->scrollToPercent(float(bundle * 25), 0, 0);
        buy(shelf->inner(), series(res::bundle, bundle));
    }
    EXPECT_THAT(messages, ElementsAre(51, 52, 53, 54, 55, 56, 57, 58, 59, 60, 61));
}

TEST_F(CoinsStoreTest, OneStoreAtATime) {
    open();
    const size_t before = scene->children().size();
    open();
    EXPECT_EQ(scene->children().size(), before);
}

// Promised, it drops in, and the player can't miss it; then it stays until it is bought, and never comes back.
TEST_F(CoinsStoreTest, TheWelcomePackStaysUntilItIsBought) {
    EXPECT_FALSE((open(), welcomeCard()->visible()));
    press(board(), res::close_button);
    play(0.5f);

    LayerStoreCoins::showWelcomePack = true;
    open();
    EXPECT_TRUE(find(board(), res::bundles)->visible());
    press(board(), res::close_button); // hurries it
    play(0.5f);
    ASSERT_TRUE(board());
    press(board(), res::close_button);
    play(0.5f);

    open();
    EXPECT_TRUE(find(board(), res::coin_packs)->visible());
    EXPECT_TRUE(welcomeCard()->visible());
    press(board(), res::bundles_tab, res::button);
    play(1.3f);
    press(welcomeCard(), res::buy_button);
    EXPECT_THAT(messages, ElementsAre(99));

    const int coins = CoinsService::count();
    reports::itemBought(49);
    play(2.1f);
    EXPECT_EQ(CoinsService::count(), coins + 25'000);
    EXPECT_FALSE(welcomeCard()->visible());
    press(find(scene->children().back()->children().front(), res::content, res::board), res::action_button);
    play(0.5f);
    press(board(), res::close_button);
    play(0.5f);
    EXPECT_FALSE((open(), welcomeCard()->visible()));
}

// The widest of all popups: it shrinks, so that it can be closed there, too.
TEST_F(CoinsStoreTest, FitsOnATablet) {
    designWidth = 1080;
    const auto close = find<Button>(open(), res::close_button);
    designWidth = 1280;
    EXPECT_LE(close->worldPoint({close->size().width, 0}).x, 1080);
    EXPECT_GE(board()->worldPoint({}).x, 0);
}

} // namespace
