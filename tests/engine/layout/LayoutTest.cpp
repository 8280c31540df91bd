#include "engine/layout/Layout.h"

#include <random>

#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/Widgets.h"
#include "tests/engine/layout/Drawn.h"

using namespace engine;

struct LayoutTest : Drawn {};

constexpr auto shop = R"({"kind": "node", "size": [1280, 720], "children": [
    {"kind": "panel", "name": "dimmer", "at": [640, 360], "size": [1700, 800], "blocks": true},
    {"kind": "list", "name": "offers", "at": [640, 360], "size": [300, 200], "inner": [300, 900], "children": [
        {"kind": "button", "name": "buy", "at": [150, 800], "size": [200, 90], "z": 3, "children": [
            {"kind": "text", "name": "Text", "at": [100, 45], "words": "99", "font": 44, "outline": [1, 2, 3], "data": "150*60"}]}]},
    {"kind": "bar", "name": "stock", "at": [10, 20], "size": [100, 10], "percent": 30, "hidden": true},
    {"kind": "layout", "name": "coins", "at": [100, 600], "scale": [1.5, 1.5], "file": "coins.csb"}],
  "tracks": [{"node": "offers/inner/buy/Text", "scale": [[0, 1, 1], [60, 2, 2, "sineIn"]], "visible": [[0, 1], [30, 0, "jump"]]}],
  "clips": {"sale": [0, 60]}})";
constexpr auto coins =
    R"({"kind": "node", "children": [{"kind": "box", "name": "plate", "size": [80, 40], "colour": [9, 8, 7]}]})";

TEST_F(LayoutTest, BuildsWhatWasDrawn) {
    write("shop.csb", shop);
    write("coins.csb", coins);
    const auto root = layout::load("shop.csb");
    EXPECT_EQ(root->size(), (Size{1280, 720}));
    EXPECT_TRUE(root->child<Panel>("dimmer")->blocking());
    EXPECT_EQ(root->child("dimmer")->worldPoint({0, 0}), (Point{-210, -40}));

    const auto buy = root->child<ScrollView>("offers")->inner()->child<Button>("buy");
    EXPECT_EQ(buy->z(), 3);
    EXPECT_EQ(buy->worldPosition(), (Point{640, 360})); // the list stands at its top: 260 to 460 shows 700 to 900
    const auto text = buy->child<Text>("Text");
    EXPECT_EQ(text->string(), "99");
    EXPECT_EQ(text->customText, "150*60");
    EXPECT_GT(text->outline(), 0);

    EXPECT_FALSE(root->child("stock")->visible());
    EXPECT_EQ(root->child<LoadingBar>("stock")->percent(), 30);
    const auto plate = root->child("coins")->child("plate");
    EXPECT_EQ(plate->colour(), (Colour{9, 8, 7}));
    EXPECT_NEAR(plate->worldPoint({80, 40}).x, 160, 0.01f);
    EXPECT_NE(layout::load("shop.csb"), root);
}

TEST_F(LayoutTest, AMissingOrDamagedFileGivesAnEmptyNodeAndOneLine) {
    write("broken.csb", R"({"kind": "node", "children": [{"kind": "node", "at": [1, "two"]}]})");
    write("itself.csb", R"({"kind": "node", "children": [{"kind": "layout", "name": "me", "file": "itself.csb"}]})");
    for (const char* file : {"broken.csb", "missing.csb"}) {
        logged.clear();
        EXPECT_EQ(layout::load(file)->name(), file);
        EXPECT_EQ(layout::timeline(file)->length(), 0);
        ASSERT_EQ(logged.size(), 1u);
        EXPECT_NE(logged[0].find(file), std::string::npos) << logged[0];
    }
    EXPECT_FALSE(layout::exists("missing.csb"));
    logged.clear();
    EXPECT_NE(layout::load("itself.csb")->child("me"), nullptr);
    EXPECT_EQ(logged.size(), 1u);
}

TEST_F(LayoutTest, SurvivesAnyDamage) {
    write("coins.csb", coins);
    std::mt19937 random(5);
    const std::string_view pieces[] = {"-1", "1e9", "null", "[]",         "{}", "\"\"",
                                       ",",  "]",   "true", "\"tracks\"", "[[", "0.5"};
    int whole = 0;
    for (int round = 0; round < 3000; round++) {
        std::string text = shop;
        for (unsigned damage = random() % 3 + 1; damage > 0; damage--) {
            const size_t at = random() % text.size();
            const std::string_view piece = pieces[random() % std::size(pieces)];
            if (random() % 2)
                text[at] = char(random());
            else
                text.replace(at, random() % 6, piece);
        }
        const std::string file = std::to_string(round) + ".csb";
        write(file, text);
        const auto root = layout::load(file);
        Stage::get().scene()->add(root);
        const auto timeline = layout::timeline(file);
        root->run(timeline);
        timeline->play(0, 60, true);
        play(2);
        whole += !root->children().empty();
        root->remove();
    }
    EXPECT_GT(whole, 100); // some damage changes only a value
    EXPECT_LT(whole, 2900);
}
