#include "engine/files/Files.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

using namespace engine;

struct FilesTest : testing::Test {
    std::filesystem::path folder = testing::TempDir() + "files" + std::to_string(getpid());

    FilesTest() {
        files::setRoot(folder);
        for (const char* name : {"first/both.txt", "second/both.txt", "second/words/only.txt", "plain.txt"}) {
            std::filesystem::create_directories((folder / name).parent_path());
            std::ofstream(folder / name) << name;
        }
        files::addSearchPath("first");
        files::addSearchPath("second");
    }
    ~FilesTest() override {
        files::forgetSearchPaths();
        files::setRoot({});
        std::filesystem::remove_all(folder);
    }
};

TEST_F(FilesTest, TheFirstSearchPathThatHasItWinsThenTheRoot) {
    EXPECT_EQ(files::read("both.txt"), "first/both.txt");
    EXPECT_EQ(files::read("words/only.txt"), "second/words/only.txt");
    EXPECT_EQ(files::read("plain.txt"), "plain.txt");
    EXPECT_EQ(files::find("plain.txt"), folder / "plain.txt");
}

TEST_F(FilesTest, AFolderIsNoFileAndAnEmptyFileIsOne) {
    std::ofstream(folder / "empty.txt").close();
    EXPECT_EQ(files::read("empty.txt"), "");
    EXPECT_EQ(files::read("words"), std::nullopt);
    EXPECT_EQ(files::read("missing.txt"), std::nullopt);
    EXPECT_FALSE(files::exists(""));
}
