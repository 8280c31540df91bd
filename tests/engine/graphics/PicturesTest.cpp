#include "engine/graphics/Pictures.h"

#include <random>

#include "Offscreen.h"
#include "engine/graphics/Texture.h"

using namespace engine;

struct PicturesTest : OwnFiles {};

TEST_F(PicturesTest, SizesAreKnownAndHitsExactWithoutACard) {
    write("sheets.json",
          R"({"sheets": [{"file": "late.png", "scale": 2, "pictures": {"ring.png": [10, 20, 100, 60]}}]})");
    ASSERT_TRUE(pictures::addSheets("sheets.json"));
    const auto ring = pictures::find("ring.png");
    EXPECT_EQ(ring->size, (Size{50, 30}));
    EXPECT_TRUE(pictures::exists("ring.png"));
    EXPECT_EQ(logged, ""); // the sheet itself isn't there yet, and nobody has asked for it

    // Solid in its top left quarter only; the sheet around it is solid too.
    draw("late.png", 200, 200, [](int x, int y) {
        const bool outside = x < 10 || x >= 110 || y < 20 || y >= 80;
        return Rgba{0, 0, 0, outside || (x < 60 && y < 50) ? 255 : 0};
    });
    EXPECT_EQ(pictures::alphaAt(*ring, {1, 29}), 255);
    EXPECT_EQ(pictures::alphaAt(*ring, {49, 29}), 0);
    EXPECT_EQ(pictures::alphaAt(*ring, {1, 1}), 0);
    EXPECT_EQ(pictures::alphaAt(*ring, {-1, 29}), 0);
    EXPECT_EQ(pictures::alphaAt(*ring, {50, 15}), 0);
}

TEST_F(PicturesTest, AMissingPictureIsSeenAndLoggedOnce) {
    const auto missing = pictures::find("towa.png");
    EXPECT_TRUE(missing->missing);
    EXPECT_GT(missing->size.width, 0);
    EXPECT_EQ(pictures::find("towa.png"), missing);
    EXPECT_FALSE(pictures::exists("towa.png"));
    EXPECT_EQ(logged, "towa.png: no such picture\n");
}

TEST_F(PicturesTest, WhatIsWrongInADescriptionIsNamedAndLeftOut) {
    const struct {
        const char *text, *complaint;
    } cases[] = {
        {R"({"sheets": [)", "sheets.json: "},
        {R"([])", "sheets.json: holds no sheets"},
        {R"({"sheets": [{"pictures": {}}]})", "sheets.json: a sheet lacks"},
        {R"({"sheets": [{"file": "a.png", "scale": 0, "pictures": {"a": [0, 0, 1, 1]}}]})", "a.png: unusable scale"},
        {R"({"sheets": [{"file": "a.png", "pictures": {"a": [0, 0, -1, 1]}}]})", "a: not the place"},
        {R"({"sheets": [{"file": "a.png", "pictures": {"a": [0, 0, 1e99, 1]}}]})", "a: not the place"},
        {R"({"sheets": [{"file": "a.png", "pictures": {"a": [0, 0, 20, 20, 10, 0]}}]})", "a: not the place"},
        {R"({"sheets": [{"file": "a.png", "pictures": {"a": ["0", 0, 1, 1]}}]})", "a: not the place"},
    };
    for (const auto& [text, complaint] : cases) {
        logged.clear();
        write("sheets.json", text);
        pictures::addSheets("sheets.json");
        EXPECT_THAT(logged, testing::HasSubstr(complaint)) << text;
        EXPECT_FALSE(pictures::exists("a")) << text;
    }
}

/// Files that arrive torn or with a few bytes changed give a line in the log or a picture, and never a crash.
TEST_F(PicturesTest, DamagedFiles) {
    draw("good.png", 40, 40, [](int x, int y) { return Rgba{x, y, 0, 255}; });
    const std::string description =
        R"({"sheets": [{"file": "a.png", "scale": 2, "pictures": {"a": [1, 2, 30, 40], "b": [1, 2, 30, 40, 5, 6]}}]})";
    std::mt19937 chance(7);
    const auto damaged = [&](std::string data) {
        if (chance() % 3 == 0) data.resize(chance() % data.size());
        for (size_t i = 0; i < 1 + chance() % 4 && !data.empty(); i++) data[chance() % data.size()] = char(chance());
        return data;
    };
    const std::string picture = *files::read("good.png");
    for (int i = 0; i < 300; i++) {
        write("sheets.json", damaged(description));
        pictures::addSheets("sheets.json");
        write("bad.png", damaged(picture));
        const bool read = bool(Pixels::read("bad.png"));
        EXPECT_TRUE(read || logged.find("bad.png: ") != std::string::npos);
        logged.clear();
    }
}
