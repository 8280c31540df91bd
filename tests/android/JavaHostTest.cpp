#include "platform/android/JavaHost.h"

#include <thread>

#include "JavaMachine.h"
#include "engine/core/Stage.h"
#include "engine/store/Store.h"
#include "shell/OwnAds.h"
#include "shell/Purchases.h"
#include "shell/VideoRequest.h"

using namespace engine;

namespace {

struct JavaHostTest : testing::Test {
    jclass application = nullptr, bridge = nullptr;

    void SetUp() override {
        ASSERT_TRUE(java());
        ownFolder(); // the test before has removed it
        loadGame();
        application = java()->FindClass("org/cocos2dx/cpp/Game");
        bridge = java()->FindClass("org/cocos2dx/cpp/CJni");
        heard();
    }
    void TearDown() override {
        Store::get().close();
        std::filesystem::remove_all(ownFolder());
    }

    std::string heard() const {
        const auto method = java()->GetStaticMethodID(bridge, "heard", "()Ljava/lang/String;");
        const auto text = static_cast<jstring>(java()->CallStaticObjectMethod(bridge, method));
        const char* chars = java()->GetStringUTFChars(text, nullptr);
        const std::string all = chars;
        java()->ReleaseStringUTFChars(text, chars);
        return all;
    }
};

TEST_F(JavaHostTest, WhatTheGameSaysArrivesFromAnyThread) {
    Host::get().message(8);
    EXPECT_EQ(Host::get().query(20), 200);
    std::thread([] { Host::get().event("game_start", "start_times@001"); }).join();
    EXPECT_EQ(heard(), "message 8\nquery 20\nevent game_start start_times@001\n");
}

TEST_F(JavaHostTest, WhatTheApplicationReportsCountsInTheNextFrame) {
    ASSERT_TRUE(Store::get().openAgain());
    VideoRequest::isReady = LayerCrossPromo::isShowOurBigAd = false;
    Store::get().set("card_level", 210); // own ads begin there: our application answers ten times the query
    callPhone("tellAll", "()V");
    EXPECT_FALSE(Store::get().has("video_watched"));
    EXPECT_FALSE(isItemChant(3));

    Stage::get().frame(1 / 60.f);
    EXPECT_EQ(Store::get().number("video_watched"), 1);
    EXPECT_TRUE(VideoRequest::isReady);
    EXPECT_TRUE(LayerCrossPromo::isShowOurBigAd);
    EXPECT_EQ(Store::get().number("item_bought3"), 2);
    EXPECT_FALSE(Store::get().has("item_bought100"));
}

// The player pays, and the phone ends the application before the game is there, or when it has been left.
TEST_F(JavaHostTest, APurchaseIsKeptBeforeTheGameBeginsAndAfterItsEnd) {
    const auto pay = [&] {
        const auto bought = java()->GetStaticMethodID(application, "notifyItemBought", "(I)V");
        java()->CallStaticVoidMethod(application, bought, 3);
    };
    pay();
    ASSERT_TRUE(Store::get().openAgain());
    Store::get().close();
    pay();
    Store next;
    ASSERT_TRUE(next.open(ownFolder() + "/store.db"));
    next.commit();
    EXPECT_EQ(next.number("item_bought3"), 2);
}

TEST_F(JavaHostTest, APhoneThatNamesNoLanguageSpeaksEnglish) {
    const auto languageOf = java()->GetStaticMethodID(application, "languageOf", "(Ljava/lang/String;)I");
    EXPECT_EQ(java()->CallStaticIntMethod(application, languageOf, java()->NewStringUTF("de-AT")), 6);
    EXPECT_EQ(java()->CallStaticIntMethod(application, languageOf, nullptr), 0);
}

TEST_F(JavaHostTest, WhatTheApplicationLacksOrFailsAtIsPassedOver) {
    JavaHost broken(java(), "org/cocos2dx/cpp/Broken"), nowhere(java(), "org/cocos2dx/cpp/Nowhere");
    for (Host* host : {&broken, &nowhere}) {
        host->message(8);
        host->event("game_start", "");
        EXPECT_EQ(host->query(20), -1);
        EXPECT_FALSE(java()->ExceptionCheck());
    }
}

} // namespace
