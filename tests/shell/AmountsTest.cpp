#include "shell/Amounts.h"

#include <gtest/gtest.h>

#include "engine/files/Files.h"
#include "engine/store/Store.h"
#include "made/Languages.h"
#include "shell/TextTable.h"

namespace {

struct AmountsTest : testing::Test {
    void SetUp() override {
        engine::files::setRoot("build/resources");
        initLanguageTexts();
    }
    void TearDown() override {
        engine::Store::get().clear();
        engine::files::setRoot({});
    }
};

TEST_F(AmountsTest, FollowTheLanguage) {
    constexpr int fiveDays = 5 * 86400 + 23 * 3600;
    struct Case {
        const char* locale;
        std::string million, time, share;
    };
    const Case cases[] = {
        {"en", "1,234,567", "5d 23h", "20%"},           {"de", "1.234.567", "5T 23h", "20%"},
        {"fr", "1\u00a0234\u00a0567", "5j 23h", "20%"}, {"ru", "1\u00a0234\u00a0567", "5д 23ч", "20%"},
        {"tr", "1.234.567", "5g 23sa", "%20"},          {"hi", "12,34,567", "5दि 23घं", "20%"},
    };
    for (const auto& c : cases) {
        engine::Store::get().set("functor_index", languages::forLocale(c.locale));
        EXPECT_EQ(TextTable::getWindowsString(1234567), c.million) << c.locale;
        EXPECT_EQ(TextTable::getWindowsString(999), "999") << c.locale;
        EXPECT_EQ(ReviewTimeString(fiveDays), c.time) << c.locale;
        EXPECT_EQ(inPercent(20), c.share) << c.locale;
    }
}

TEST_F(AmountsTest, CountdownsReadAsAClockAndFromADayOnInDays) {
    struct Case {
        int seconds;
        const char *plain, *shorter, *spaced;
    };
    const Case cases[] = {
        {-5, "00:00:00", "00:00", "00:00:00"},       {59, "00:00:59", "00:59", "00:00:59"},
        {3599, "00:59:59", "59:59", "00:59:59"},     {3725, "01:02:05", "01:02:05", "01:02:05"},
        {86399, "23:59:59", "23:59:59", "23:59:59"}, {86400, "1d 0m", "00:00", "1d  00h"},
        {89940, "1d 59m", "59:00", "1d  00h"},       {90061, "1d 1h", "01:01:01", "1d  01h"},
        {180000, "2d 2h", "02:00:00", "2d  02h"},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(ReviewTimeString(c.seconds), c.plain);
        EXPECT_EQ(getTimeCreationShort(c.seconds), c.shorter);
        EXPECT_EQ(getTimeRaiseShortParentparents(c.seconds), c.spaced);
    }
}

} // namespace
