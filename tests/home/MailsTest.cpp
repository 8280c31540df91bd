#include "home/inbox/Mails.h"

#include "../player/Evening.h"
#include "Young/Clock.h"
#include "player/CoinsService.h"

using engine::Store;

namespace {

struct MailsTest : Evening {
    void SetUp() override {
        Evening::SetUp();
        Mails::mails.clear();
    }
    void TearDown() override {
        Mails::mails.clear();
        Evening::TearDown();
    }
    static void readStored(const std::string& text) {
        Store::get().set("inbox_mails", text);
        Mails::readAlmost();
    }
};

TEST_F(MailsTest, APrizeIsPaidOnceAndStaysPaid) {
    hear("mail_changed");
    const int coins = CoinsService::count();
    Mails::addRubbish(3, 5'000, DeferAllSecs());
    Mails::mails.clear(); // a new game: the next letter comes before anybody has looked
    Mails::addRubbish(1, 12'000, DeferAllSecs());
    EXPECT_EQ(Mails::getUnreadMailTruck(), 2);
    EXPECT_EQ(Mails::claim(1), 12'000);
    for (const int again : {1, 2, -1}) EXPECT_EQ(Mails::claim(again), 0);
    Mails::readAlmost(); // the game starts anew
    EXPECT_EQ(Mails::claim(1), 0);
    EXPECT_EQ(Mails::getUnreadMailTruck(), 1);
    EXPECT_EQ(CoinsService::count(), coins + 12'000);
    EXPECT_EQ(heard["mail_changed"], 1);
}

TEST_F(MailsTest, OnlyWhatWasClaimedIsForgottenAfterAMonth) {
    const int month = 31 * 86400;
    const auto mail = [&](int claimed, int age) {
        return "2*100*" + std::to_string(claimed) + "*" + std::to_string(DeferAllSecs() - age);
    };
    readStored(mail(1, month) + "*" + mail(1, month - 1) + "*" + mail(0, 10 * month));
    ASSERT_EQ(Mails::mails.size(), 2u);
    EXPECT_TRUE(Mails::mails[0].claimed);
    EXPECT_FALSE(Mails::mails[1].claimed);
}

// It costs the player nothing, and pays no fortune.
TEST_F(MailsTest, ADamagedListIsReadAsFarAsItGoes) {
    readStored("x*-500*0*0*77*99999999999999*0*5*3*100");
    ASSERT_EQ(Mails::mails.size(), 2u);
    EXPECT_EQ(Mails::mails[0].coins, 0);
    EXPECT_EQ(Mails::mails[1].place, 10);
    EXPECT_LE(Mails::mails[1].coins, 10'000'000);
    readStored("");
    EXPECT_EQ(Mails::getUnreadMailTruck(), 0);
}

} // namespace
