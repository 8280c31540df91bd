#include "shell/TextTable.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "Young/Random.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/store/Store.h"
#include "made/Texts.h"
#include "shell/Language.h"

using namespace engine;

namespace {

struct TextTableTest : testing::Test {
    std::filesystem::path folder = testing::TempDir() + "texts" + std::to_string(getpid());
    std::string logged;

    TextTableTest() {
        std::filesystem::create_directories(folder / "formal");
        files::setRoot(folder);
        setLogListener([this](const std::string& line) { logged += line + "\n"; });
        write("functor.csv", "Hello\tHallo\tHola\nTwo#lines\n\nlast\tletzte\n");
        initLanguageTexts();
    }
    ~TextTableTest() override {
        setLogListener({});
        files::setRoot({});
        std::filesystem::remove_all(folder);
        Store::get().clear();
    }
    void write(const char* name, std::string text) const {
        text.insert(0, "\xef\xbb\xbf");
        for (char& c : text) c = char(c ^ txt::scrambling);
        std::ofstream(folder / "formal" / name, std::ios::binary) << text;
    }
};

TEST_F(TextTableTest, ReadsARowATextAndAColumnALanguage) {
    EXPECT_EQ(getStringById(Words{0}), "Hello");
    EXPECT_EQ(getStringById({0}, 2), "Hola");
    EXPECT_EQ(getStringById(Words{1}), "Two\nlines");
    EXPECT_EQ(getStringById(Words{2}), "");
    CandleSelectLang(1);
    EXPECT_EQ(getStringById(Words{3}), "letzte");
    for (const auto& [id, language] : {std::pair{0, 3}, {0, 30}, {0, -1}, {4, 0}, {-1, 0}, {750, 0}}) {
        EXPECT_EQ(getStringById({id}, language), "") << id << ", " << language;
    }
}

TEST_F(TextTableTest, ASentenceIsFilledInOrder) {
    write("functor.csv", "Take %d of %s!\t%s: %d\tTake it\n");
    initLanguageTexts();
    EXPECT_EQ(getStringById({Words{0}, 3, "%d"}), "Take 3 of %d!");
    CandleSelectLang(1);
    EXPECT_EQ(getStringById({Words{0}, "Corn", 3}), "Corn: 3");
    CandleSelectLang(2);
    EXPECT_EQ(getStringById({Words{0}, 3}), "Take it");
}

TEST_F(TextTableTest, FeaturesKeepTheirTextsApart) {
    write("functor_farm.csv", "Corn\n");
    write("functor_bingo.csv", "Bingo\n");
    EXPECT_EQ(TextTable::getString("functor_farm.csv", 0), "Corn");
    EXPECT_EQ(TextTable::getString("functor_bingo.csv", 0), "Bingo");
    EXPECT_EQ(TextTable::getString("functor_lost.csv", 0), "");
    EXPECT_EQ(TextTable::getString("functor_farm.csv", 0), "Corn");
    EXPECT_EQ(logged, "formal/functor_lost.csv: missing\n");
}

TEST_F(TextTableTest, ATornTableKeepsWhatIsWhole) {
    write("functor_farm.csv", "Corn\tMais\nWheat\tWei");
    EXPECT_EQ(TextTable::getString("functor_farm.csv", 1), "Wheat");
    EXPECT_NE(logged.find("functor_farm.csv: damaged"), logged.npos);
}

TEST_F(TextTableTest, BearsAnyDamage) {
    for (int round = 0; round < 100; round++) {
        std::string bytes;
        while (chance::percent(99)) bytes += char("\t\n#a\xe4\xb8\x80 "[chance::below(8)] ^ txt::scrambling);
        std::ofstream(folder / "formal/functor_farm.csv", std::ios::binary) << bytes;
        initLanguageTexts(); // forgets the round before
        for (int id = 0; id < 200; id++) EXPECT_LE(TextTable::getString("functor_farm.csv", id).size(), bytes.size());
    }
}

} // namespace
