#include "shell/Popup.h"

#include <gtest/gtest.h>

#include <functional>

#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "engine/ui/Touch.h"
#include "made/names/shell.h"

using namespace engine;

namespace {

// A shop with two buttons. Its layout doesn't exist, so that the test depends on no drawing.
struct Shop : Popup {
    using Popup::onPress;
    using Popup::tell;
    int bought = 0, ticks = 0;
    ButtonPtr buy, leave;

    bool init() override {
        if (!Popup::init("no_such_layout.csb")) return false;
        buy = addButton({100, 100});
        leave = addButton({300, 100});
        leave->changeParent(*panel, 0);
        leave->setName(PrecedenceEncStringEatId(res::close_button));
        onPress(buy, [this] { bought++; });
        onPress(leave, [this] { close(); });
        everySecond([this] { ticks++; });
        return true;
    }
    ButtonPtr addButton(Point where) {
        const auto made = create<Button>();
        made->setSize({80, 80});
        made->setPosition(where);
        add(made);
        return made;
    }
    void payOnce() {
        onPress(buy, [this] {
            decide();
            bought++;
        });
    }
    std::string price() const { return text("price", "Text")->string(); }
};

struct PopupTest : testing::Test {
    NodePtr scene = create<Node>();
    std::shared_ptr<Shop> shop;
    std::string logged;

    void SetUp() override {
        Stage::get().replace(scene);
        setLogListener([this](const std::string& line) { logged += line + "\n"; });
        open();
        Stage::get().frame(0.35f);
    }
    void TearDown() override {
        setLogListener({});
        Stage::get().clear();
    }
    void open() { shop = openPopup<Shop>(*scene, 0, "Shop"); }
    static void tap(const NodePtr& button) { Touches::get().tap(button->worldPosition()); }
};

TEST_F(PopupTest, ThePressThatClosesIsTheLastOne) {
    tap(shop->buy);
    tap(shop->leave);
    tap(shop->buy);
    tap(shop->leave);
    EXPECT_EQ(shop->bought, 1);
    Stage::get().frame(0.3f);
    EXPECT_TRUE(shop->parent());
    Stage::get().frame(0.1f);
    EXPECT_FALSE(shop->parent());
}

TEST_F(PopupTest, APressThatDecidesIsTheLastOneAndThePopupCanStillClose) {
    shop->payOnce();
    tap(shop->buy);
    tap(shop->buy);
    tap(shop->leave);
    EXPECT_EQ(shop->bought, 1);
    bool told = false;
    shop->close([&] { told = shop->parent() != nullptr; });
    Stage::get().frame(0.4f);
    EXPECT_TRUE(told);
    EXPECT_FALSE(shop->parent());
}

// A second tap on "Try again" that lands on the next popup's price buys nothing.
TEST_F(PopupTest, NobodyPressesWhatTheyHaventSeen) {
    shop->remove();
    open();
    Stage::get().frame(0.2f);
    tap(shop->buy);
    EXPECT_EQ(shop->bought, 0);
    Stage::get().frame(0.15f);
    tap(shop->buy);
    EXPECT_EQ(shop->bought, 1);
}

TEST_F(PopupTest, KeepsTouchesFromWhatLiesBelowUntilItIsGone) {
    int pressed = 0;
    const auto below = create<Button>();
    below->setSize({2000, 2000});
    below->onPress([&] { pressed++; });
    scene->add(below, -1);
    Touches::get().tap({600, 600});
    shop->close();
    Touches::get().tap({600, 600});
    EXPECT_EQ(pressed, 0);
    Stage::get().frame(0.4f);
    Touches::get().tap({600, 600});
    EXPECT_EQ(pressed, 1);
}

TEST_F(PopupTest, TwoThumbsOpenOnePopup) {
    const auto below = shop->addButton({500, 100});
    below->onPress([this] { open(); });
    const auto other = shop->addButton({700, 100});
    int pressed = 0;
    other->onPress([&] { pressed++; });
    shop->setName({});
    for (const auto& button : {below, other}) Touches::get().press(button == below, button->worldPosition());
    for (const auto& button : {below, other}) Touches::get().release(button == below, button->worldPosition());
    Stage::get().frame(0.1f);
    EXPECT_EQ(pressed, 0);
}

TEST_F(PopupTest, OnlyTheFrontOneIsSeenAndTheOneBelowComesBack) {
    const auto notice = openPopup<Shop>(*scene, 5, "Notice"), late = openPopup<Shop>(*scene, 1, "Late");
    Stage::get().frame(0.3f);
    EXPECT_FALSE(shop->shown());
    EXPECT_FALSE(late->shown()); // it has opened behind the notice
    EXPECT_TRUE(notice->shown());
    notice->close();
    Stage::get().frame(0.3f);
    EXPECT_FALSE(shop->shown());
    EXPECT_TRUE(late->shown());
    late->remove(); // with whatever it stood on
    Stage::get().frame(0.3f);
    EXPECT_TRUE(shop->shown());
    EXPECT_EQ(shop->opacity(), 255);
}

TEST_F(PopupTest, TheBackKeyClosesTheFrontOneOnly) {
    const auto notice = openPopup<Shop>(*scene, 5, "Notice");
    Stage::get().frame(0.4f);
    for (const auto& [isNoticeLeft, isShopLeft] : {std::pair{false, true}, {false, false}}) {
        Touches::get().key(Key::back, true);
        Touches::get().key(Key::back, false);
        Stage::get().frame(0.1f);
        Stage::get().frame(0.4f);
        Stage::get().frame(0.4f);
        EXPECT_EQ(notice->parent() != nullptr, isNoticeLeft);
        EXPECT_EQ(shop->parent() != nullptr, isShopLeft);
    }
}

TEST_F(PopupTest, IsOpenOnceAndCountsFromItsOpening) {
    EXPECT_EQ(openPopup<Shop>(*scene, 0, "Shop"), nullptr);
    EXPECT_EQ(shop->ticks, 1);
    Stage::get().frame(1);
    EXPECT_EQ(shop->ticks, 2);
}

TEST_F(PopupTest, AMissingPartIsLoggedAndHarmless) {
    EXPECT_EQ(shop->price(), "");
    EXPECT_NE(logged.find("no_such_layout.csb lacks price > Text"), logged.npos) << logged;
}

// ---- A hurried thumb

struct ThumbTest : PopupTest {
    int paid = 0;
    bool severalWanted = false;
    void SetUp() override {
        PopupTest::SetUp();
        shop->remove();
        play(2);
    }
    static void play(float seconds) {
        for (; seconds > 0; seconds -= 0.05f) Stage::get().frame(0.05f);
    }
    void sell() {
        open();
        const auto price = create<Text>();
        price->setString("$4.99");
        shop->buy->add(price);
        shop->onPress(shop->buy, [this] {
            if (Thumb::tooSoon()) return;
            paid++;
            if (severalWanted) Thumb::mayGoOn();
        });
    }
    /// Opens the shop with a tap there.
    void sellAt(Point tapped) {
        const auto door = create<Button>();
        door->setSize({80, 80});
        door->setPosition(tapped);
        door->onPress([this] { sell(); });
        scene->add(door);
        tap(door);
        door->remove();
    }
    int paysAfter(float seconds) {
        paid = 0;
        play(seconds);
        tap(shop->buy);
        return paid;
    }
};

TEST_F(ThumbTest, PaysOnlyForWhatHasStoodStill) {
    const Point elsewhere{600, 500}, there{110, 90};
    const struct {
        const char* opened;
        std::function<void()> opens;
        float after;
    } cases[]{
        {"by itself", [&] { sell(); }, 1.2f},
        {"on purpose", [&] { sellAt(elsewhere); }, 0.5f},
        {"by a tap where its price comes", [&] { sellAt(there); }, 1.2f},
        {"under another one",
         [&] {
             sell();
             const auto notice = openPopup<Shop>(*scene, 0, "Notice");
             play(5);
             notice->close();
             play(0.4f);
         },
         0.7f},
        {"with a button that was off",
         [&] {
             sell();
             play(5);
             shop->buy->setEnabled(false);
             play(0.2f);
             shop->buy->setEnabled(true);
         },
         1.2f},
    };
    for (const auto& [opened, opens, after] : cases) {
        for (const bool soon : {true, false}) {
            opens();
            play(after + (soon ? -0.15f : 0.25f));
            EXPECT_EQ(shop->buy->asleep(), soon) << opened;
            EXPECT_EQ(paysAfter(0), !soon) << opened;
            shop->remove();
            play(2);
        }
    }
}

TEST_F(ThumbTest, NeverPaysWhileItTapsSteadily) {
    for (const float apart : {0.2f, 0.5f, 0.6f, 0.7f, 1.f}) {
        sellAt({100, 100});
        int all = 0;
        for (int taps = 0; taps < 20; taps++) all += paysAfter(apart);
        EXPECT_EQ(all, 0) << apart;
        EXPECT_EQ(paysAfter(1.4f), 1) << apart;
        for (int taps = 0; taps < 20; taps++) all += paysAfter(apart);
        EXPECT_EQ(all, 0) << "a second one, " << apart;
        shop->remove();
    }
}

// A throw, a tap that hurries how it is told, and one tap more.
TEST_F(ThumbTest, ThrowsAgainWhenTheLastThrowHasBeenSeen) {
    const Point elsewhere{600, 500}, there{110, 90};
    const struct {
        const char* thumb;
        bool costs;
        Point hurries;
        float after;
        int throws;
    } cases[]{
        {"goes on", true, there, 0.3f, 1},
        {"has looked", true, there, 0.6f, 2},
        {"comes from elsewhere", true, elsewhere, 0.1f, 2},
        {"pays nothing", false, there, 0.1f, 2},
    };
    for (const auto& [thumb, costs, hurries, after, throws] : cases) {
        open();
        play(2);
        int thrown = 0;
        shop->onPress(shop->buy, [&] {
            thrown++;
            shop->tell(4);
        });
        const auto price = create<Node>();
        price->setName(PrecedenceEncStringEatId(res::price));
        price->setVisible(costs);
        shop->buy->add(price);
        tap(shop->buy);
        play(0.4f);
        Touches::get().tap(hurries);
        play(after);
        tap(shop->buy);
        EXPECT_EQ(thrown, throws) << thumb;
        shop->remove();
    }
}

TEST_F(ThumbTest, BuysSeveralOfWhatIsSoldSoWithOneTapASecond) {
    severalWanted = true;
    for (const float apart : {0.3f, 0.8f, 1.f}) {
        sellAt({600, 500});
        EXPECT_EQ(paysAfter(1.4f), 1);
        int all = 0;
        for (int taps = 0; taps < 5; taps++) all += paysAfter(apart);
        EXPECT_EQ(all, apart < 1 ? 0 : 5) << apart;
        shop->remove();
        play(2);
    }
}

} // namespace
