// What the tools made of resources/texts and resources/fonts, as the game reads it.
#include <gtest/gtest.h>

#include "engine/files/Files.h"
#include "engine/graphics/Font.h"
#include "engine/store/Store.h"
#include "made/Languages.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

struct WordsTest : testing::Test {
    void SetUp() override {
        files::setRoot("build/resources");
        initLanguageTexts();
    }
    void TearDown() override {
        Store::get().clear();
        Font::forget();
        files::setRoot({});
    }
    /// Every text of every language, as lines on the screen.
    template <class Look>
    void forEachLine(Look look) {
        for (int language = 0; language < languages::count; language++) {
            Store::get().set("functor_index", language);
            for (int id = 0; id < 750; id++) {
                const auto text = create<Text>();
                setTextFloor(text, Words{id}, 2);
                std::istringstream lines(text->string());
                for (std::string line; std::getline(lines, line);) {
                    SCOPED_TRACE(testing::Message()
                                 << languages::all[language].name << ", text " << id << ": " << line);
                    look(*text, line);
                }
            }
        }
    }
};

TEST_F(WordsTest, EveryFontHasTheLettersOfItsTexts) {
    int lines = 0;
    forEachLine([&](const Text& text, const std::string& line) {
        lines++;
        for (const auto& letter : Font::open(text.font())->set(line).letters) EXPECT_NE(letter.shape, 0u);
    });
    EXPECT_GT(lines, 30 * 60);
}

TEST_F(WordsTest, NoLineBeginsWithTheEndOfASentence) {
    forEachLine([](const Text&, const std::string& line) {
        for (const std::string_view sign : {"!", "?", ".", ",", ":", "！", "？", "。", "，", "、", "។", "။"}) {
            EXPECT_FALSE(line.starts_with(sign));
        }
    });
}

TEST_F(WordsTest, ASystemsLocaleGivesTheLanguage) {
    const std::pair<const char*, std::string_view> cases[] = {
        {"pt_BR.UTF-8", "Português"},
        {"zh_CN", "简体中文"},
        {"zh-Hant-TW", "繁體中文"},
        {"de@euro", "Deutsch"},
        {"enm", "English"},
        {"C", "English"},
        {"", "English"},
    };
    for (const auto& [locale, name] : cases)
        EXPECT_EQ(languages::all[languages::forLocale(locale)].name, name) << locale;
}

} // namespace
