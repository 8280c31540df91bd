#include "Young/StarList.h"

#include <gmock/gmock.h>

#include <climits>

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

TEST_F(StarListTest, NothingStoredLeavesItsRange) {
    enum { tickets, round, order, lesson = order + 2 };
    StarList eggs("egg_smash_config", {{.first = 10},
                                       {.least = 1, .first = 1},
                                       {.least = -1, .most = 9, .first = -1, .times = 2},
                                       {.most = 5, .stays = true}});
    EXPECT_EQ(eggs.get(tickets), 10);
    EXPECT_EQ(eggs.get(order + 1), -1);

    Store::get().set("egg_smash_config", std::string("-40*0*99*3*7"));
    EXPECT_EQ(eggs.get(tickets), 0);
    EXPECT_EQ(eggs.get(round), 1);
    EXPECT_EQ(eggs.get(order), 9);
    EXPECT_EQ(eggs.get(lesson), 5);

    eggs.change(tickets, INT_MAX);
    eggs.change(tickets, INT_MAX);
    EXPECT_EQ(eggs.get(tickets), Limits{}.most);
    eggs.change(tickets, INT_MIN);
    EXPECT_EQ(eggs.get(tickets), 0);
    eggs.reset();
    EXPECT_EQ(Store::get().text("egg_smash_config"), "10*1*-1*-1*5");
}

TEST_F(StarListTest, NumbersStandInTheOrderOfTheirLines) {
    StarList eggs("egg_smash_config");
    const StarNumber tickets(eggs, {.first = 10});
    const StarNumber broken(eggs, {.most = 1, .times = 3, .at = 2});
    const StarNumber round(eggs, {.least = 1, .first = 1});
    broken.set(2, 7);
    broken.set(3, 7); // there is none
    tickets.change(5);
    EXPECT_EQ(Store::get().text("egg_smash_config"), "15*0*0*0*1*1");

    broken.setAll(std::vector{1, 1, 0, 1});
    EXPECT_THAT(broken.all(), ElementsAre(1, 1, 0));
    EXPECT_EQ(round.get(), 1);
}

struct Order {
    int type, level, count;
    bool operator==(const Order&) const = default;
};

TEST_F(StarListTest, RecordsAreAsManyAsThereAre) {
    const StarRecords<Order> orders("merge_order_datas", {{.most = 29}, {.least = 1, .most = 16, .first = 1}}, {0, 3});
    const std::pair<const char*, std::vector<Order>> texts[] = {
        {"", {}},
        {"4*2", {}},
        {"4*2*7*5", {{4, 2, 7}}},
        {"99*0*-7*5*x*1", {{29, 1, 0}, {5, 1, 1}}},
        {"1*1*1*2*2*2*3*3*3*4*4*4", {{1, 1, 1}, {2, 2, 2}, {3, 3, 3}}},
    };
    for (const auto& [text, expected] : texts) {
        Store::get().set("merge_order_datas", std::string(text));
        EXPECT_EQ(orders.get(), expected) << text;
    }
    orders.set({{3, 0, 5}, {4, 1, -1}});
    EXPECT_EQ(Store::get().text("merge_order_datas"), "3*1*5*4*1*0");
    orders.set({});
    EXPECT_TRUE(orders.get().empty());

    const StarRecords<Order> always("merge_order_datas", {{}, {.first = 1}}, {2, 2});
    EXPECT_THAT(always.get(), ElementsAre(Order{0, 1, 0}, Order{0, 1, 0}));
}

} // namespace
