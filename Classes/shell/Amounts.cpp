#include "shell/Amounts.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "made/texts/units.h"
#include "shell/Language.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

using engine::format;

namespace {

constexpr int hour = 3600, day = 24 * hour;

std::string hoursMinutesSeconds(int s) {
    return format("%02d:%02d:%02d", s % day / hour, s % hour / 60, s % 60);
}

} // namespace

std::string inPercent(int share) {
    return getStringById({txt::percent, share});
}

std::string inOrder(int place) {
    const char* const endings[] = {"th", "st", "nd", "rd"};
    const std::string number = std::to_string(place);
    return getSelectPalace() ? number : number + endings[place <= 3 ? place : 0];
}

std::string ReviewTimeString(int seconds) {
    const int s = std::max(seconds, 0);
    if (s < day) return hoursMinutesSeconds(s);
    if (s % day < hour) return getStringById({txt::days_minutes, s / day, s % hour / 60});
    return getStringById({txt::days_hours, s / day, s % day / hour});
}

void showTimeLeft(const TextPtr& text, int seconds) {
    constexpr float readable = 18;
    const std::string time = ReviewTimeString(seconds);
    setTextFloor(text, time);
    if (!text || seconds < day || text->fontSize() * text->scale().y >= readable) return;
    const size_t unit = time.find_first_not_of("0123456789"); // of the days; some languages have no blank after it
    setTextFloor(text, time.substr(0, time.find_first_of(" 0123456789", unit)));
}

std::string getTimeCreationShort(int seconds) {
    const int s = std::max(seconds, 0);
    return s % day < hour ? format("%02d:%02d", s % hour / 60, s % 60) : hoursMinutesSeconds(s);
}

std::string getTimeRaiseShortParentparents(int seconds) {
    const int s = std::max(seconds, 0);
    return s < day ? hoursMinutesSeconds(s)
                   : getStringById({txt::days_hours, s / day, format(" %02d", s % day / hour)});
}
