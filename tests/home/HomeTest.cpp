// What features bring to the home screen, and how much of it opens by itself.
#include "../player/Evening.h"
#include "engine/core/Events.h"
#include "engine/ui/Text.h"
#include "home/HomeIcons.h"
#include "home/HomeScene.h"
#include "made/names/eggs.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "shell/Find.h"
#include "shell/Popup.h"

using namespace engine;

namespace {

int opened = 0;

/// Somebody who closes whatever comes.
class News : public Popup {
public:
    bool init() override {
        if (!Popup::init(res::egg_round_popup)) return false;
        after(0.5f, [this] { close([] { events::post("check_show_layer"); }); });
        return true;
    }
};
bool show(Node& home) {
    openPopup<News>(home, 0, "News" + std::to_string(++opened));
    return true;
}

HomeIcon icon(int turn, int (*badge)()) {
    return {.turn = turn, .badge = badge};
}

struct HomeTest : Evening {
    const Feature second{.run = {.type = EActivitiesType::snowman},
                         .secondsLeft = [] { return 60; },
                         .icons = {icon(7, [] { return 3; })},
                         .offers = {{1, HomeOffer::afterLevel, show}}};
    const Feature first{.secondsLeft = [] { return 60; }, .icons = {icon(2, [] { return 0; })}};
    const FeatureTable table{{FeatureId::snowman, &second}, {FeatureId::santa, &first}};
    void SetUp() override {
        Evening::SetUp();
        features::use(&table);
        opened = 0;
    }
    void TearDown() override {
        Evening::TearDown();
        features::use();
    }
};

} // namespace

TEST_F(HomeTest, IconsStandInTheirTurnAndWearABadgeForWhatCanBePlayed) {
    const auto icons = create<HomeIcons>(*scene);
    const auto badge = [&](int which) {
        return find(icons->all()[size_t(which)].node->children().front(), res::button, res::icon_badge);
    };
    ASSERT_EQ(icons->all().size(), 2u);
    EXPECT_LT(icons->all()[0].node->position().y, icons->all()[1].node->position().y);
    EXPECT_FALSE(badge(0)->visible()) << "nothing to play there";
    EXPECT_TRUE(badge(1)->visible());
    EXPECT_EQ(find<Text>(badge(1), "Text")->string(), "3");
}

TEST_F(HomeTest, AtMostThreeThingsOpenByThemselvesAndOneAfterAnotherScene) {
    for (const auto& [from, most] : {std::pair{EnterLevelFromType::lost, 3}, {EnterLevelFromType::otherScene, 1}}) {
        opened = 0;
        SceneHome::changeToCardCome(from);
        play(15);
        EXPECT_EQ(opened, most);
    }
    HomeVisit::fromType = EnterLevelFromType::start;
}
