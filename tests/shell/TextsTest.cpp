#include "shell/Texts.h"

#include <gtest/gtest.h>

#include "engine/files/Files.h"
#include "engine/store/Store.h"
#include "made/Texts.h"

using namespace engine;

namespace {

constexpr int english = 0, chinese = 4, thai = 8, burmese = 16, hindi = 29;

struct TextsTest : testing::Test {
    TextPtr text = create<Text>();

    void SetUp() override { files::setRoot("build/resources"); }
    void TearDown() override {
        files::setRoot({});
        Store::get().clear();
    }
    static void speak(int language) { Store::get().set("functor_index", language); }
    /// The text's scale in a box so many times as large as its words.
    float scaleIn(float width, float height, const char* said = "Hello") {
        text->customText = "";
        setTextFloor(text, said);
        const Size words = text->size();
        setTextPolarregionFacilityRect(text, {words.width * width, words.height * height});
        return text->scale().x;
    }
};

TEST_F(TextsTest, LinesComeOutEvenInEveryLanguage) {
    const std::string border = txt::word_border;
    struct Case {
        int language, lines;
        std::string text, expected;
    };
    const Case cases[] = {
        {english, 2, "aa bb cc dd ee", "aa bb cc \ndd ee"},
        {english, 3, "aa bb", "aa \nbb"},
        {english, 2, "", ""},
        {english, 2, "aa bb cc dd ee. ff gg hh", "aa bb cc dd ee. \nff gg hh"},
        {english, 2, "Encore six !", "Encore \nsix !"},
        {chinese, 3, "一二三四五六七", "一二三\n四五\n六七"},
        {chinese, 2, "Not yet translated", "Not yet \ntranslated"},
        {thai, 2, "ยินดี" + border + "ต้อนรับ" + border + "นะ", "ยินดี" + border + "\nต้อนรับ" + border + "นะ"},
        {chinese, 2, "一二三，" + border + "四" + border + "五六七八！" + border,
         "一二三，" + border + "\n四" + border + "五六七八！" + border},
    };
    for (const auto& c : cases) {
        speak(c.language);
        EXPECT_EQ(balanceTextLines(c.text, c.lines), c.expected);
    }
}

TEST_F(TextsTest, TakesTheLanguagesFontWhereTheWordsNeedIt) {
    const std::tuple<int, const char*, const char*> cases[] = {
        {chinese, "你好", "pinvoke/advice4.ttf"},
        {chinese, "12,500", "pinvoke/adviceall_west.ttf"},
        {hindi, "नमस्ते", "pinvoke/advice29.ttf"},
        {english, "Déjà vu", "pinvoke/adviceall_west.ttf"},
    };
    for (const auto& [language, words, font] : cases) {
        speak(language);
        setTextFloor(text, words);
        EXPECT_EQ(text->font(), font);
    }
}

TEST_F(TextsTest, GrowsALittleIntoItsBoxAndShrinksUntilItFits) {
    EXPECT_FLOAT_EQ(scaleIn(2, 2), 1.05f);
    EXPECT_FLOAT_EQ(scaleIn(0.5f, 2), 0.5f);
    EXPECT_NEAR(scaleIn(2, 0.25f), 0.27f, 0.021f); // the game's own font has air above its line
    speak(hindi);
    EXPECT_FLOAT_EQ(scaleIn(2, 2, "नमस्ते"), 1.3f);
    EXPECT_FLOAT_EQ(scaleIn(2, 2, "12,500"), 1.05f);
}

TEST_F(TextsTest, TakesTheBoxFromTheLayout) {
    setTextFloor(text, "Hello");
    const int height = int(text->size().height / 2);
    text->customText = "9999*" + std::to_string(height);
    setTextFloor(text, "Hello");
    const float half = height / text->size().height;
    EXPECT_NEAR(text->scale().x / half, 1.08f, 0.081f);
    speak(hindi);
    setTextFloor(text, "नमस्ते");
    EXPECT_GT(text->scale().x, height / text->size().height * 1.3f); // small letters in a high line

    for (const char* useless : {"", "12", "300"}) {
        text->setScale(0.7f);
        text->customText = useless;
        setTextFloor(text, "Hello");
        EXPECT_FLOAT_EQ(text->scale().x, 0.7f) << useless;
    }
}

TEST_F(TextsTest, PilesOfMarksTakeRoomOnlyWhereTheyAre) {
    const auto scaleOf = [this](const char* said) {
        text->customText = "9999*30";
        setTextFloor(text, said);
        return text->scale().y;
    };
    speak(burmese);
    EXPECT_GT(scaleOf("သဲ"), scaleOf("ဖွင့်"));
}

TEST_F(TextsTest, ShowsNothingThatOnlyGuidesTheLines) {
    setTextFloor(text, "aa bb cc", 2);
    EXPECT_EQ(text->string(), "aa bb\ncc");
    speak(thai);
    setTextFloor(text, std::string("ยินดี") + txt::word_border + "ต้อนรับ", 2);
    EXPECT_EQ(text->string(), "ยินดี\nต้อนรับ");
}

} // namespace
