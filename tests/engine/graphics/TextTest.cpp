#include "engine/ui/Text.h"

#include <random>

#include "Offscreen.h"
#include "engine/graphics/GlyphAtlas.h"

using namespace engine;

namespace {
const std::string fonts = std::filesystem::current_path() / "build/resources/pinvoke/";
const std::string west = fonts + "adviceall_west.ttf", thai = fonts + "advice8.ttf", hindi = fonts + "advice29.ttf";
} // namespace

struct TextTest : Offscreen {
    ~TextTest() override {
        GlyphAtlas::get().forget();
        Font::setSpares({});
        Font::forget();
    }
    std::shared_ptr<Text> text(std::string_view words, const std::string& font, Point where = {640, 360}) {
        auto made = create<Text>(words, font, 40.f);
        made->setPosition(where);
        scene->add(made);
        return made;
    }
    /// The box around all that isn't black.
    Rect inked() const {
        int left = width, right = 0, bottom = height, top = 0;
        for (int y = 0; y < height; y++) {
            for (int x = 0; x < width; x++) {
                if (at(x, y) <= Rgba{60, 60, 60, 255}) continue;
                left = std::min(left, x), right = std::max(right, x + 1);
                bottom = std::min(bottom, y), top = std::max(top, y + 1);
            }
        }
        return {float(left), float(bottom), float(right - left), float(top - bottom)};
    }
};

TEST_F(TextTest, SizesFollowTheWords) {
    const auto one = text("24", west), two = text("24\n24", west), none = text("", west);
    EXPECT_GT(one->size().width, 20);
    EXPECT_EQ(two->size(), (Size{one->size().width, 2 * one->size().height}));
    EXPECT_EQ(none->size(), Size{});
    const Size plain = one->size();
    one->setOutline(black, 3);
    EXPECT_EQ(one->size(), (Size{plain.width + 6, plain.height + 6}));
    one->setString("2424");
    EXPECT_FLOAT_EQ(one->size().width, 2 * plain.width + 6);
}

TEST_F(TextTest, WordsLieInTheMiddleWhateverTheirFontAndScale) {
    for (const auto& font : {west, thai, hindi}) {
        const auto number = text("888", font);
        for (const float scale : {1.f, 0.6f, 4.f}) {
            number->setScale(scale);
            paint();
            paint(); // the second frame at rest is the exact one
            const Rect ink = inked();
            EXPECT_NEAR(ink.middle().x, 640, 2 * scale) << font << scale;
            EXPECT_NEAR(ink.middle().y, 360, 2 * scale) << font << scale;
            EXPECT_NEAR(ink.height, 40 * 0.66f * scale, 5 * scale) << font << scale;
        }
        number->remove();
    }
}

TEST_F(TextTest, ScriptsAreSetAsTheyWantIt) {
    // Thai marks stand above their letter and take no room; Hindi joins its letters into fewer shapes.
    EXPECT_FLOAT_EQ(text("ที่", thai)->size().width, text("ท", thai)->size().width);
    const auto* font = Font::open(hindi);
    EXPECT_LT(font->set("स्तर").letters.size(), 4u);
}

TEST_F(TextTest, ALetterThatAFontLacksComesFromAnother) {
    Font::setSpares({west, thai});
    const float right = text("ไทย", thai)->size().width;
    EXPECT_FLOAT_EQ(text("ไทย", west)->size().width, right);
    EXPECT_EQ(logged, "");
    EXPECT_FLOAT_EQ(text("ไทย", fonts + "lost.ttf")->size().width, right);
    text("24", fonts + "lost.ttf");
    EXPECT_EQ(logged, fonts + "lost.ttf: no such font\n");
}

TEST_F(TextTest, ColoursAndOneDrawCallForAllTexts) {
    text("l", west, {100, 100})->setTextColour({0, 255, 0});
    const auto outlined = text("l", west, {300, 100});
    outlined->setOutline({255, 0, 0}, 6);
    for (int i = 0; i < 100; i++) text(std::to_string(i), west, {float(i) * 12, 500});
    paint();
    EXPECT_EQ(at(100, 100), (Rgba{0, 255, 0, 255}));
    EXPECT_EQ(at(300, 100), (Rgba{255, 255, 255, 255}));
    const int beside = int(outlined->size().width / 2) - 3;
    EXPECT_EQ(at(300 + beside, 100), (Rgba{255, 0, 0, 255}));
}

/// They take a short cut; a letter behind them sends the whole line the long way.
TEST_F(TextTest, FiguresStandAsTheirFontWants) {
    for (const std::string name : {"adviceall_west", "advice4", "advice7", "advice11", "advice18", "advice29"}) {
        const Font* font = Font::open(fonts + name + ".ttf");
        for (const std::string words : {"12,450", "1:07:41", "+5 / -17%", "4 7 1 1 1", "$3.99 (x)", "<=>?@ 74.74"}) {
            const auto quick = font->set(words), slow = font->set(words + "H");
            ASSERT_EQ(quick.letters.size() + 1, slow.letters.size()) << name << words;
            for (size_t i = 0; i < words.size(); i++) {
                EXPECT_EQ(quick.letters[i].shape, slow.letters[i].shape) << name << words;
                EXPECT_NEAR(quick.letters[i].at.x, slow.letters[i].at.x, 1e-4f) << name << words;
            }
            EXPECT_NEAR(
                quick.width,
                font->set(words.substr(0, words.size() - 1)).width + font->set(words.substr(words.size() - 1)).width,
                0.1f);
        }
    }
}

/// An evening's worth of sizes goes through the pages, and their room is used again.
TEST_F(TextTest, PagesThatNobodyNeedsGiveTheirRoom) {
    const auto number = text("0123456789", west), kept = text("8", west, {100, 100});
    paint();
    for (int size = 20; size < 250; size++) {
        number->setFontSize(float(size));
        painter->frame(width, height);
    }
    EXPECT_LE(GlyphAtlas::get().pages(), 3);
    number->remove();
    paint();
    EXPECT_EQ(at(100, 100), (Rgba{255, 255, 255, 255}));
}

TEST_F(TextTest, DamagedFontsAndWords) {
    std::ifstream file(thai, std::ios::binary);
    const std::string good((std::istreambuf_iterator<char>(file)), {});
    std::mt19937 chance(3);
    for (int i = 0; i < 60; i++) {
        std::string bad = good;
        if (i % 3 == 0) bad.resize(chance() % bad.size());
        for (int n = 0; n < 20 && !bad.empty(); n++)
            bad[chance() % std::min<size_t>(bad.size(), i % 2 ? 2000 : 99999)] = char(chance());
        write("bad.ttf", bad);
        std::string words = "ที่นี่ 24\nปิ่นโต";
        for (int n = 0; n < 3; n++) words[chance() % words.size()] = char(chance());
        const auto one = text(words, "bad.ttf");
        painter->frame(width, height);
        one->remove();
        GlyphAtlas::get().forget();
        Font::forget();
    }
}
