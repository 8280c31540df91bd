#include "home/rating/RatingPopup.h"

#include <algorithm>

#include "Young/Settings.h"
#include "made/names/home.h"
#include "made/names/shell.h"
#include "made/texts/rating.h"
#include "shell/Bridge.h"
#include "shell/Parts.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

const StoredNumber ratings("good_time");

bool isDue(int level) {
    constexpr int levels[] = {7, 20, 38, 49, 62, 79, 95, 123, 150}, later = 162, apart = 21;
    return std::ranges::find(levels, level) != std::end(levels) || (level >= later && level % apart == 0);
}

bool offer(Node& home) {
    return SqlRateUs::HoorayShow() && openPopup<SqlRateUs>(home, 0, "");
}

} // namespace

const Feature rateUs{.offers = {{31, HomeOffer::afterLevel, offer}}};

bool SqlRateUs::HoorayShow() {
    constexpr int enough = 2;
    return isDue(parts().level()) && ratings.get() < enough && !hasShow;
}

bool SqlRateUs::init() {
    if (!Popup::init("level/must_thanksgiving.csb")) return false;
    title(txt::rate_us);
    setTextFloor(text(res::message), txt::do_you_enjoy);
    setTextFloor(text(res::request), txt::stars_please);
    label(res::rate_button, txt::rate);
    label(res::later_button, txt::later);
    const auto leave = [this] { close(); };
    for (const int button : {res::close_button, res::later_button}) onPress(button, leave);
    onPress(res::rate_button, [leave] {
        ratings.change(1);
        MacaoMesseageToAndroid(messages::rate);
        leave();
    });
    hasShow = true;
    return true;
}
