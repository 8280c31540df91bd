#include "shell/OwnAds.h"

#include "../player/Evening.h"
#include "Young/Host.h"
#include "engine/graphics/Pictures.h"
#include "engine/ui/Touch.h"
#include "shell/Bridge.h"

using namespace engine;

namespace {

struct LayerCrossPromoTest : Evening, Host {
    int wanted = -1;
    std::vector<std::string> opened;
    void message(int) override {}
    int query(int number) override { return number == queries::ownAd ? wanted : -1; }
    void event(const std::string&, const std::string&) override {}
    void openUrl(const std::string& url) override { opened.push_back(url); }

    void SetUp() override {
        Evening::SetUp();
        Host::set(this);
        files::forgetSearchPaths();
        files::addSearchPath("rule_application");
        pictures::addSheets("quillmoor_ski_russian.plist");
        LayerCrossPromo::loadAdResources();
    }
    void TearDown() override {
        Host::set(nullptr);
        pictures::forget();
        files::forgetSearchPaths();
        Evening::TearDown();
    }
};

TEST_F(LayerCrossPromoTest, ShowsTheOneThatIsAskedForOrTheFirst) {
    for (const auto& [asked, shown] : {std::pair(3, 3), {1, 1}, {0, 1}, {-1, 1}, {111, 1}}) {
        wanted = asked;
        EXPECT_EQ(LayerCrossPromo::getAdToDisplay(), "passport/game_00" + std::to_string(shown) + ".jpg") << asked;
    }
}

TEST_F(LayerCrossPromoTest, OnlyATapThatIsMeantForItLeadsOutOfTheGame) {
    LayerCrossPromo::showAd(*scene);
    EXPECT_TRUE(HomeVisit::held());
    play(0.1f);
    Touches::get().tap({300, 300});
    play(0.4f);
    EXPECT_TRUE(opened.empty());
    Touches::get().tap({300, 300});
    play(0.1f);
    EXPECT_EQ(opened.size(), 1u);
    Touches::get().tap(scene->child("LayerCrossPromo")->child("close_button")->worldPosition());
    play(0.7f);
    EXPECT_FALSE(scene->child("LayerCrossPromo"));
    EXPECT_FALSE(HomeVisit::held());
}

TEST_F(LayerCrossPromoTest, CountsItsDisplaysSinceTheGameHasBegun) {
    const auto isCounted = [](int times) {
        return Store::get().text("ad_display_counts").find("game_001.jpg\":" + std::to_string(times)) !=
               std::string::npos;
    };
    const auto show = [this] {
        LayerCrossPromo::showAd(*scene);
        scene->removeChildren();
    };
    show();
    show();
    EXPECT_TRUE(isCounted(2));
    for (const char* damaged : {"[]", "{", "{\"passport/game_001.jpg\":\"many\"}", "7"}) {
        LayerCrossPromo::loadAdResources();
        EXPECT_TRUE(isCounted(0));
        Store::get().set("ad_display_counts", std::string(damaged));
        show();
        EXPECT_TRUE(isCounted(1)) << damaged;
    }
}

} // namespace
