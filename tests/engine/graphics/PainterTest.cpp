#include "engine/graphics/Painter.h"

#include "Offscreen.h"
#include "engine/graphics/Canvas.h"
#include "engine/ui/Widgets.h"

using namespace engine;

namespace {

constexpr Rgba red{255, 0, 0, 255}, green{0, 255, 0, 255}, blue{0, 0, 255, 255}, nothing{0, 0, 0, 255};

/// Draws with a painter whatever a test asks for.
struct Drawing : Node {
    std::function<void(Painter&)> what;
    void draw(Painter& p, const Transform&, const Tint&) const override { what(p); }
};

} // namespace

struct PainterTest : Offscreen {
    static constexpr std::array colours{red, green, blue};
    static constexpr int count = 60;
    /// More pictures than the GPU has room for: "0" to "59", in these colours by turns.
    void addMany() const {
        constexpr int size = 700; // pixels
        std::string sheets;
        for (int i = 0; i < 3; i++) draw(std::to_string(i) + ".png", size, size, [&](int, int) { return colours[i]; });
        for (int i = 0; i < count; i++) {
            sheets += (i ? "," : "") +
                      format(R"({"file": "%d.png", "pictures": {"%d": [0, 0, %d, %d]}})", i % 3, i, size, size);
        }
        write("sheets.json", "{\"sheets\": [" + sheets + "]}");
        ASSERT_TRUE(pictures::addSheets("sheets.json"));
    }
    std::shared_ptr<Sprite> sprite(std::string_view name, Point where) {
        auto made = create<Sprite>(name);
        made->setPosition(where);
        scene->add(made);
        return made;
    }
};

TEST_F(PainterTest, PicturesStandUprightInTheirPlaceAndOrder) {
    // Its quarters: red and green above, blue and nothing below.
    draw("quarters.png", 200, 200, [](int x, int y) {
        return y < 100 ? x < 100 ? red : green : x < 100 ? blue : Rgba{};
    });
    auto below = sprite("quarters.png", {640, 360}), above = sprite("quarters.png", {640, 360});
    above->setRotation(90); // clockwise: red comes to the top right
    above->setScale(0.5f);
    below->setZ(-1);
    paint();
    EXPECT_EQ(at(600, 400), red);
    EXPECT_EQ(at(680, 400), green);
    EXPECT_EQ(at(600, 320), blue);
    EXPECT_EQ(at(680, 320), nothing);
    EXPECT_EQ(at(655, 375), red);
    EXPECT_EQ(at(655, 345), green);
    EXPECT_EQ(at(625, 375), blue);
}

TEST_F(PainterTest, ColourOpacityAndLooks) {
    draw("half.png", 40, 40, [](int, int) { return Rgba{100, 200, 0, 255}; });
    const auto tinted = sprite("half.png", {100, 100}), grey = sprite("half.png", {200, 100}),
               glowing = sprite("half.png", {300, 100}), under = sprite("half.png", {300, 100});
    tinted->setColour({255, 128, 255});
    tinted->setOpacity(128);
    grey->setLook(Look::grey);
    glowing->setLook(Look::glowing);
    glowing->setZ(1);
    paint();
    EXPECT_THAT(at(100, 100), IsNear(Rgba{50, 50, 0, 255}, 1));
    EXPECT_THAT(at(200, 100), IsNear(Rgba{147, 147, 147, 255}, 1));
    EXPECT_THAT(at(300, 100), IsNear(Rgba{200, 255, 0, 255}, 1));
}

TEST_F(PainterTest, AWindowOfAnotherShapeShowsMore) {
    const auto box = [](Colour colour, Size size) { return create<ColourBox>(size, colour, 255); };
    const auto tall = box({255, 0, 0}, {200, 2000}), border = box({0, 255, 0}, {5000, 5000});
    tall->setPosition(100, -500);
    border->setPosition(-1000, -1000);
    scene->add(tall);
    scene->add(box({0, 0, 255}, {100, 100}));
    Stage::get().setBorder(border);
    paint();
    EXPECT_EQ(at(50, 50), blue);
    EXPECT_EQ(at(500, 50), nothing) << "there is no border on the stage itself";

    painter->frame(640, height); // half as wide: 180 more above and below
    shown = painter->read();
    EXPECT_EQ(at(25, 178), green);
    EXPECT_EQ(at(25, 182), blue);
    EXPECT_EQ(at(48, 228), blue);
    EXPECT_EQ(at(52, 232), red);
    EXPECT_EQ(at(75, 5), red) << "scenes go on";
    EXPECT_EQ(at(75, 715), red);
    EXPECT_EQ(photograph(*tall, {300, 300})->onSheet.height, 150);
}

TEST_F(PainterTest, ScenesChangeBehindACurtain) {
    const auto box = [](Colour colour, float size) { return create<ColourBox>(Size{size, size}, colour, 255); };
    const auto next = create<Node>();
    scene->add(box({255, 0, 0}, 100));
    next->add(box({0, 0, 255}, 100));
    Stage::get().setCurtain(box({0, 255, 0}, 50), 0.2f);
    const auto seen = [this] {
        paint();
        return std::vector{at(20, 20), at(80, 80)};
    };
    EXPECT_EQ(seen(), (std::vector{red, red}));
    Stage::get().replace(next);
    Stage::get().frame(0.5f); // took long, as the scene was made
    EXPECT_EQ(seen(), (std::vector{green, red}));
    Stage::get().frame(0.3f);
    EXPECT_EQ(seen(), (std::vector{green, blue}));
    Stage::get().frame(0.31f);
    EXPECT_EQ(seen(), (std::vector{blue, blue}));
}

TEST_F(PainterTest, TheCurtainStaysClosedUntilThePicturesAreThere) {
    struct : BlindPainter {
        bool reads = true;
        bool waits() const override { return reads; }
    } painter;
    Drawing screen;
    screen.what = [](Painter& p) { Stage::get().paint(p); };
    const auto changesFor = [&](Seconds seconds) {
        for (int frames = int(std::lround(seconds * 60)); frames > 0; frames--) {
            Stage::get().frame(1 / 60.f);
            painter.frame(screen);
        }
        return Stage::get().changing() ? Stage::get().changingFor() : Stage::fade;
    };
    Stage::get().setCurtain(create<Node>(), 0.25f);
    Stage::get().replace(create<Node>());
    EXPECT_NEAR(changesFor(0.2f), 0.2f, 0.02f);
    EXPECT_EQ(changesFor(0.5f), 0.25f);
    painter.reads = false;
    EXPECT_NEAR(changesFor(0.1f), 0.35f, 0.02f);
    painter.reads = true; // something of its first popup
    EXPECT_EQ(changesFor(0.3f), Stage::fade);

    // It never stays closed for good.
    Stage::get().replace(create<Node>());
    EXPECT_EQ(changesFor(1.2f), 0.25f);
    EXPECT_EQ(changesFor(0.5f), Stage::fade);
}

TEST_F(PainterTest, PagesShareADrawCall) {
    const auto page = [&](int i) { // each in its own colour, the left half darker
        draw(std::to_string(i) + ".png", Texture::pageSize, Texture::pageSize, [i](int x, int) {
            return Rgba{x < 512 ? 100 : 200, i * 40, 0, 255};
        });
    };
    const auto show = [&](int i) {
        sprite(std::to_string(i) + ".png", {100 + 150.f * float(i), 100})->setSize({100, 100});
    };
    for (int i = 0; i < 3; i++) page(i), show(i);
    paint();
    // More come later, and one that no page can hold in between.
    draw("other.png", 1100, 20, [](int, int) { return green; });
    sprite("other.png", {900, 100})->setSize({100, 100});
    for (int i = 3; i < 5; i++) page(i), show(i);
    paint();
    EXPECT_EQ(at(900, 100), green);
    for (int i = 0; i < 5; i++) {
        EXPECT_EQ(at(80 + 150 * i, 100), (Rgba{100, i * 40, 0, 255}));
        EXPECT_EQ(at(120 + 150 * i, 100), (Rgba{200, i * 40, 0, 255}));
    }
    // One that nobody uses gives its place to the next.
    scene->removeChildren();
    pictures::tidy();
    page(5), show(5), show(0);
    paint();
    EXPECT_EQ(at(80 + 150 * 5, 100), (Rgba{100, 200, 0, 255}));
    EXPECT_EQ(at(80, 100), (Rgba{100, 0, 0, 255}));
}

/// More pictures than the GPU has room for, one after the other, while one of them is seen all the time.
TEST_F(PainterTest, WhatWasNotSeenForLongestMakesRoom) {
    addMany();
    sprite("0", {200, 200});
    // Two are hidden by a third one, but read before that is known.
    const std::vector hidden{sprite("0", {900, 200}), sprite("0", {900, 200})};
    for (const auto& h : hidden) h->setScale(0.5f);
    const auto other = sprite("0", {900, 200});
    paint();
    const size_t before = Pixels::Memory::now();
    for (int i = 1; i <= count; i++) {
        other->setPicture(std::to_string(i % count));
        for (size_t h = 0; h < hidden.size(); h++)
            hidden[h]->setPicture(std::to_string((i + count / 3 * (int(h) + 1)) % count));
        paint();
        ASSERT_EQ(at(900, 200), colours[i % count % 3]) << i;
        ASSERT_EQ(at(1070, 370), colours[i % count % 3]) << i;
        ASSERT_EQ(at(200, 200), red) << i;
    }
    EXPECT_EQ(Pixels::Memory::now(), before);
}

/// Home, while an event shows one thing after the other for minutes.
TEST_F(PainterTest, WhatAScreenCoversIsThereWhenItCloses) {
    addMany();
    const auto home = sprite("0", {640, 360}), screen = sprite("1", {640, 360}), shown = sprite("2", {640, 360});
    screen->setSize({1280, 720});
    pictures::keep("3");
    for (int i = 2; i < count; i++) {
        shown->setPicture(std::to_string(i));
        paint();
        Texture::turn += 1000;
    }
    EXPECT_TRUE(pictures::find("0")->sheet->onGpu);
    EXPECT_FALSE(pictures::find("2")->sheet->onGpu);
    EXPECT_TRUE(pictures::find("3")->sheet->onGpu);
}

TEST_F(PainterTest, StretchedPicturesKeepTheirEdges) {
    // A frame of 20 pixels around a middle.
    draw("frame.png", 100, 100, [](int x, int y) { return std::min({x, y, 99 - x, 99 - y}) < 20 ? red : green; });
    write("sheets.json", R"({"sheets": [{"file": "frame.png", "scale": 2,
                            "pictures": {"wide": [0, 0, 100, 100, 20, 20], "bar": [0, 0, 100, 100, 20, 0]}}]})");
    ASSERT_TRUE(pictures::addSheets("sheets.json"));
    sprite("wide", {200, 200})->setSize({200, 300});
    sprite("bar", {500, 200})->setSize({200, 300});
    sprite("wide", {800, 200})->setSize({10, 10}); // nothing left for the middle
    paint();
    EXPECT_EQ(at(108, 200), red);
    EXPECT_EQ(at(112, 200), green);
    EXPECT_EQ(at(200, 342), red);
    EXPECT_EQ(at(200, 334), green);
    EXPECT_EQ(at(412, 200), green);
    EXPECT_EQ(at(500, 300), red); // upright all of it stretches
    EXPECT_EQ(at(800, 200), red);
}

TEST_F(PainterTest, ClipsCutWhateverIsDrawn) {
    auto drawing = create<Drawing>();
    scene->add(drawing);
    draw("ramp.png", 200, 200, [](int x, int y) { return Rgba{x, y, 0, 255}; });
    const auto picture = pictures::find("ramp.png");
    drawing->what = [&](Painter& p) {
        const Transform turned{0.7071f, 0.7071f, -0.7071f, 0.7071f, 300, 100};
        p.pushClip({200, 0, 200, 200}, {});
        p.pushClip({0, 150, 1280, 1000}, {});
        p.picture(*picture, {0, 0, 200, 200}, turned, {}); // a square on its corner, from (300, 100) to (300, 383)
        p.popClip();
        p.fill({0, 0, 1280, 20}, {}, {0, 0, 1, 1});
        p.popClip();
        p.gradient({0, 600, 1280, 100}, {}, {0, 0, 0, 1}, {1, 1, 1, 1});
    };
    paint();
    EXPECT_EQ(at(300, 145), nothing);
    EXPECT_EQ(at(300, 205), nothing);
    EXPECT_EQ(at(195, 180), nothing);
    // What is left looks as if the rest were there: this point is 56.6 points along both sides of the square.
    EXPECT_THAT(at(300, 180), IsNear(Rgba{57, 143, 0, 255}, 2));
    EXPECT_EQ(at(210, 10), blue);
    EXPECT_EQ(at(190, 10), nothing);
    EXPECT_EQ(at(410, 10), nothing);
    EXPECT_THAT(at(640, 650), IsNear(Rgba{128, 128, 128, 255}, 2));
}

TEST_F(PainterTest, OnlyWhatIsHiddenIsLeftOut) {
    draw("land.png", 800, 600, [](int x, int y) { return Rgba{x / 4, y / 4, 99, 255}; });
    draw("small.png", 60, 60, [](int x, int) { return Rgba{255, x * 4, 0, 255}; });
    draw("board.png", 300, 300, [](int x, int y) { // round, with a hole
        const int far = (x - 150) * (x - 150) + (y - 150) * (y - 150);
        const bool there = far < 150 * 150 && (std::abs(x - 150) > 9 || std::abs(y - 200) > 9);
        return there ? Rgba{x / 2, 200, y / 2, 255} : Rgba{};
    });
    write("sheets.json", R"({"sheets": [{"file": "board.png", "scale": 2,
                            "pictures": {"board": [0, 0, 300, 300, 100, 100]}}]})");
    ASSERT_TRUE(pictures::addSheets("sheets.json"));
    sprite("land.png", {640, 360})->setSize({1400, 800});
    for (int i = 0; i < 400; i++) sprite("small.png", {float(i % 25) * 51 + 13, float(i / 25) * 45 + 7});
    sprite("board", {200, 500})->setSize({300, 260});
    sprite("board", {500, 500})->setScale(-2, 1.7f);
    sprite("board", {800, 500})->setRotation(20);
    sprite("board", {800, 200})->setOpacity(200);
    sprite("board", {-370, -370})->setScale(6); // only its clear corner is on the screen
    sprite("land.png", {1100, 360});
    sprite("small.png", {1100, 360});
    const auto clipped = create<Drawing>();
    clipped->what = [picture = pictures::find("land.png")](Painter& p) {
        p.pushClip({103, 51, 301, 203}, {});
        p.picture(*picture, {0, 0, 500, 400}, {}, {});
        p.popClip();
        p.fill({450, 50, 203, 133}, {}, {0, 0, 1, 1});
    };
    scene->add(clipped);

    const auto hide = [](bool known) { // when it is known, it hides nothing
        for (const char* name : {"land.png", "small.png", "board"}) pictures::find(name)->solidKnown = known;
    };
    hide(true);
    paint();
    const Pixels all = shown;
    const int quads = painter->count();
    hide(false);
    paint();
    EXPECT_LT(painter->count(), quads);
    int most = 0;
    for (size_t i = 0; i < all.size(); i++) most = std::max(most, std::abs(all.bytes[i] - shown.bytes[i]));
    EXPECT_LE(most, 1);
}

TEST_F(PainterTest, APlayersFirstPictureIsWholeAlsoInANewContext) {
    draw("red.png", 700, 700, [](int, int) { return red; });
    draw("blue.png", 700, 700, [](int, int) { return blue; });
    sprite("red.png", {100, 100});
    const auto next = sprite("blue.png", {900, 100});
    next->setVisible(false);
    const auto seen = [&](int x) {
        painter->quickFrame(width, height);
        shown = painter->read();
        return at(x, 100);
    };
    EXPECT_EQ(seen(100), red);
    next->setVisible(true);
    EXPECT_EQ(seen(900), blue);

    SDL_GLContext old = std::exchange(gpu.context, SDL_GL_CreateContext(gpu.window));
    SDL_GL_DeleteContext(old);
    SDL_GL_MakeCurrent(gpu.window, gpu.context);
    painter->renew();
    EXPECT_EQ(seen(100), red);
}
