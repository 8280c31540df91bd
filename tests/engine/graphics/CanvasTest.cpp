#include "engine/graphics/Canvas.h"

#include "Offscreen.h"
#include "engine/ui/Widgets.h"

using namespace engine;

namespace {
constexpr Rgba red{255, 0, 0, 255}, green{0, 255, 0, 255}, nothing{0, 0, 0, 255};
} // namespace

struct CanvasTest : Offscreen {
    NodePtr box(Node& parent, Size size, Colour colour, Point where) {
        auto made = create<ColourBox>(size, colour, 255);
        made->setAnchor({0, 0});
        made->setPosition(where);
        parent.add(made);
        return made;
    }
};

TEST_F(CanvasTest, APhotographStaysWhenItsSubjectChanges) {
    const auto garden = create<Node>();
    box(*garden, {100, 50}, {255, 0, 0}, {0, 0});
    box(*garden, {100, 50}, {0, 255, 0}, {100, 50});
    const auto photo = create<Sprite>();
    photo->setPicture(photograph(*garden, {200, 200}));
    EXPECT_EQ(photo->size(), (Size{200, 200}));
    garden->removeChildren();
    photo->setPosition(640, 360);
    scene->add(photo);
    for (int context = 0; context < 2; context++, painter->renew()) {
        paint();
        EXPECT_EQ(at(550, 270), red);
        EXPECT_EQ(at(690, 350), green);
        EXPECT_EQ(at(550, 350), nothing);
    }
    painter.reset();
    EXPECT_EQ(photograph(*photo, {200, 200})->size, (Size{200, 200}));
}

TEST_F(CanvasTest, AnEchoShowsItsOriginalAboveTheDimmedRest) {
    const auto shelf = create<Node>(), popup = create<Node>();
    shelf->setPosition(500, 100);
    shelf->setScale(2);
    scene->add(shelf);
    const auto coin = box(*shelf, {50, 50}, {255, 0, 0}, {10, 10});
    box(*scene, {1280, 720}, {0, 0, 0}, {0, 0})->setOpacity(200);
    const auto echo = create<Echo>(coin);
    popup->setPosition(300, 300); // wherever the echo itself stands
    popup->add(echo);
    scene->add(popup);
    paint();
    EXPECT_EQ(at(525, 125), red);
    EXPECT_EQ(at(615, 215), red);
    echo->setPosition(200, 0);
    paint();
    EXPECT_EQ(at(725, 125), red);
    coin->remove();
    paint();
    EXPECT_EQ(at(525, 125), nothing);
}
