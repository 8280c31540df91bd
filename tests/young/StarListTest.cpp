#include "Young/StarList.h"

#include <gmock/gmock.h>

#include "engine/store/Store.h"

using engine::Store;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

TEST(Splitter, CutsAtEachSeparator) {
    EXPECT_THAT(EulerianString("1**2", "*", false), ElementsAre("1", "", "2"));
    EXPECT_THAT(EulerianString("1*,2,", ",*", true), ElementsAre("1", "2"));
    EXPECT_THAT(EulerianString("", "*", false), ElementsAre(""));
    EXPECT_THAT(EulerianString("", "*", true), IsEmpty());
}

struct StarListTest : testing::Test {
    void SetUp() override { Store::get().clear(); }
    void TearDown() override { Store::get().clear(); }
    StarList list{"bingo_config", 4};

    std::vector<int> entries() const {
        std::vector<int> all;
        for (int i = 0; i < list.size(); i++) all.push_back(list.get(i));
        return all;
    }
};

TEST_F(StarListTest, ReadsWhatAnyGameHasStored) {
    const std::pair<const char*, std::vector<int>> texts[] = {
        {"", {0, 0, 0, 0}},
        {"7", {0, 0, 0, 0}},
        {"5*", {5, 0, 0, 0}},
        {"3*0*-12", {3, 0, -12, 0}},
        {"1*x*3*4*5*6", {1, 0, 3, 4, 5, 6}},
    };
    for (const auto& [text, expected] : texts) {
        Store::get().set("bingo_config", std::string(text));
        EXPECT_EQ(entries(), expected) << text;
    }
}

TEST_F(StarListTest, StoresEveryChangeAndKeepsTheRest) {
    Store::get().set("bingo_config", std::string("1*2*3*4*5"));
    list.change(1, 40);
    list.set(3, -1);
    list.set(9, 1); // no such entry
    EXPECT_EQ(Store::get().text("bingo_config"), "1*42*3*-1*5");
    list.reset();
    EXPECT_EQ(Store::get().text("bingo_config"), "0*0*0*0*0");
}

} // namespace
