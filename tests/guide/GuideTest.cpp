#include "guide/Guide.h"

#include "../player/Evening.h"
#include "engine/ui/Touch.h"
#include "made/names/shell.h"
#include "made/texts/guides.h"
#include "shell/Find.h"
#include "shell/InfoPopup.h"

using namespace engine;

namespace {

struct GuideTest : Evening {
    std::shared_ptr<LayerGuide> guide;
    std::shared_ptr<Button> target = button({300, 200}), other = button({900, 200});
    int presses = 0, elsewhere = 0;

    void SetUp() override {
        Evening::SetUp();
        guide = create<LayerGuide>();
        scene->add(guide, 5);
        target->onPress([this] {
            presses++;
            EXPECT_FALSE(guide->shown()) << "the game would see the guide above itself";
        });
        other->onPress([this] { elsewhere++; });
        scene->add(target);
        scene->add(other);
        hear("guide_taped");
    }
    static std::shared_ptr<Button> button(Point at) {
        const auto made = create<Button>();
        made->setSize({80, 80});
        made->setPosition(at);
        return made;
    }
    std::shared_ptr<LayerInfoPopup> openAnother() {
        return openPopup<LayerInfoPopup>(*scene, 4, "popup", PartName(res::info_popup_layout), txt::guide_match,
                                         txt::guide_match, txt::guide_match, 1, false);
    }
    void tap(Point at) {
        Touches::get().tap(at);
        play(0.1f);
    }
};

constexpr Seconds read = 0.4f;
constexpr GuideStep step{.text = txt::guide_match};

TEST_F(GuideTest, OnlyTheTargetCanBeTouchedAndGetsTheTap) {
    guide->showGrantGuide(step, {target, other});
    play(read);
    tap({900, 200});
    EXPECT_TRUE(guide->shown());
    tap({300, 200});
    EXPECT_FALSE(guide->shown());
    EXPECT_EQ(presses, 1);
    EXPECT_EQ(heard["guide_taped"], 1);
    tap({900, 200});
    EXPECT_EQ(elsewhere, 1);
}

TEST_F(GuideTest, AFingerThatIsDownWhenItComesPressesNothingBelow) {
    Touches::get().press(0, {900, 200});
    play(0.05f);
    guide->showGrantGuide(step, {target});
    Touches::get().release(0, {900, 200});
    play(0.05f);
    EXPECT_EQ(elsewhere, 0);
}

TEST_F(GuideTest, AStepComesOnceAndInItsTurn) {
    const auto progress = storedUnder("some_guide");
    EXPECT_FALSE(guide->tryShow(progress, 1, step, {target}));
    EXPECT_TRUE(guide->tryShow(progress, 0, step, {target}));
    EXPECT_FALSE(guide->tryShow(progress, 0, step, {target})) << "nobody has touched it, but it was shown";
    EXPECT_TRUE(guide->tryShow(progress, 1, step, {target}));

    EXPECT_TRUE(guide->GenerosityToolLevelBoosterGuide(target, item::wand));
    EXPECT_FALSE(guide->GenerosityToolLevelBoosterGuide(target, item::wand));
    EXPECT_TRUE(guide->GenerosityToolLevelBoosterGuide(target, item::dice));
}

TEST_F(GuideTest, WhatLiesUnderAPopupKeepsItsTurn) {
    const auto progress = storedUnder("some_guide");
    const auto popup = openAnother();
    EXPECT_FALSE(guide->tryShow(progress, 0, step, {target}));
    EXPECT_TRUE(guide->tryShow(storedUnder("popup_guide"), 0, step, {popup->messageText}));
    popup->close();
    EXPECT_TRUE(guide->tryShow(progress, 0, step, {target}));
}

TEST_F(GuideTest, ATouchCanShowTheNextStep) {
    const GuideStep second{.text = txt::guide_draw, .reach = anywhere};
    guide->showGrantGuide(step, {target}, [&] { guide->showGrantGuide(second, {}, [] {}); });
    play(read);
    tap({300, 200});
    tap({300, 200});
    EXPECT_TRUE(guide->shown()) << "a hurried thumb skips no step";
    play(read);
    tap({900, 600});
    EXPECT_FALSE(guide->shown());
    EXPECT_EQ(presses, 0);
}

TEST_F(GuideTest, WhatHasGoneIsNotCalled) {
    bool called = false;
    guide->showGrantGuide(step, {target}, [&] { called = true; });
    play(read);
    target->remove();
    target.reset();
    tap({300, 200});
    EXPECT_FALSE(guide->shown() || called);
}

// Icons make room when an event ends, and a finger may have drawn away the land that a sign stands on.
TEST_F(GuideTest, TheTouchIsWhereTheTargetIs) {
    const auto show = [this](Point at) {
        target->setPosition(at.x, at.y);
        guide->showGrantGuide(step, {target});
        play(read);
    };
    show({300, 200});
    target->setPosition(300, 80);
    play(read);
    tap({300, 200});
    EXPECT_TRUE(guide->shown());
    tap({300, 80});
    EXPECT_FALSE(guide->shown());
    EXPECT_EQ(presses, 1);

    show({-900, 200});
    tap({10, 200});
    EXPECT_FALSE(guide->shown()) << "it would hold the player fast";

    show({300, 200});
    target->setVisible(false);
    play(read);
    EXPECT_FALSE(guide->shown()) << "it points at nothing";
}

TEST_F(GuideTest, AStepCanLetThePlayerPlayOn) {
    guide->showGrantGuide({.text = txt::guide_match, .playsOn = true}, {target});
    tap({900, 200});
    EXPECT_EQ(elsewhere, 1);
    EXPECT_TRUE(guide->shown());
    const auto popup = openAnother();
    play(read);
    EXPECT_EQ(guide->opacity(), 0) << "it would lie over what the player looks at";
    popup->close();
    play(read);
    EXPECT_EQ(guide->opacity(), 255);
    guide->HometownSnowmanRiderWorkplaceGuide();
    EXPECT_FALSE(guide->shown());
}

// The words may stand low or high, but never on what they are about.
TEST_F(GuideTest, WordsLeaveTheTargetFree) {
    const auto words = find(guide->children().front(), res::board);
    for (const float textY : {150.f, 360.f, 600.f}) {
        for (float y = 50; y < 700; y += 50) {
            target->setPosition(300, y);
            guide->showGrantGuide({.text = txt::guide_match, .textY = textY}, {target});
            const float at = words->position().y;
            EXPECT_GE(std::abs(at - y), 100) << textY << " at " << y;
            EXPECT_TRUE(at >= 70 && at <= 650) << textY << " at " << y;
        }
    }
}

// A new scene makes its guide while the old one still fades out.
TEST_F(GuideTest, TheNewestOneTeachesAndNoneIsLeftBehind) {
    auto next = create<LayerGuide>();
    guide->remove();
    guide.reset();
    EXPECT_EQ(LayerGuide::instance, next.get());
    next.reset();
    EXPECT_EQ(LayerGuide::instance, nullptr);
}

} // namespace
