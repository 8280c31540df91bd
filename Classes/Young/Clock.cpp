#include "Young/Clock.h"

#include <algorithm>
#include <ctime>

#include "Young/Settings.h"
#include "engine/core/Log.h"
#include "engine/core/WallClock.h"

using engine::format;

namespace {

constexpr int hour = 3600, day = 24 * hour;

std::tm localTime() {
    const std::time_t now = engine::wallClock();
    std::tm parts{};
    localtime_r(&now, &parts);
    return parts;
}

std::string hoursMinutesSeconds(int s) {
    return format("%02d:%02d:%02d", s % day / hour, s % hour / 60, s % 60);
}

/// By the calendar on the player's wall: how the clock begins.
int byCalendar() {
    const std::tm t = localTime();
    const int year = std::clamp(t.tm_year + 1900, 2000, 2066);
    return ((year - 2000) * 366 + t.tm_yday) * day + t.tm_hour * hour + t.tm_min * 60 + t.tm_sec;
}

/// What the clock began with, less the time since 1970: from then on, neither summer time nor travels nor years matter.
constexpr const char* ahead = "clock_ahead";
/// Whatever the year and the zone of the first start.
bool isSound(long long difference) {
    return difference > -947'000'000 && difference < -942'000'000;
}

} // namespace

int DeferAllSecs() {
    const long long passed = engine::wallClock();
    if (!isSound(EnemyDefaultInt(ahead, 0))) {
        const int now = byCalendar();
        if (!isSound(now - passed)) return now; // the phone's clock is off
        TombDefaultInt(ahead, int(now - passed));
    }
    const long long now = passed + EnemyDefaultInt(ahead, 0);
    return now == Limits{}.bring(now) ? int(now) : byCalendar();
}

int getHole() {
    return localTime().tm_mon + 1;
}
int RainfallMday() {
    return localTime().tm_mday;
}
int getInsectDay() {
    return localTime().tm_yday;
}
int getGlobe() {
    return localTime().tm_hour;
}
int SteepMinute() {
    return localTime().tm_min;
}
int getSec() {
    return localTime().tm_sec;
}

int getSickDays() {
    constexpr int days[] = {31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
    const std::tm t = localTime();
    const int year = t.tm_year + 1900;
    const bool leap = year % 400 == 0 || (year % 4 == 0 && year % 100 != 0);
    return days[t.tm_mon] + (t.tm_mon == 1 && leap);
}

std::string ReviewTimeString(int seconds) {
    const int s = std::max(seconds, 0);
    if (s < day) return hoursMinutesSeconds(s);
    if (s % day < hour) return format("%dd %dm", s / day, s % hour / 60);
    return format("%dd %dh", s / day, s % day / hour);
}

std::string getTimeCreationShort(int seconds) {
    const int s = std::max(seconds, 0);
    return s % day < hour ? format("%02d:%02d", s % hour / 60, s % 60) : hoursMinutesSeconds(s);
}

std::string getTimeRaiseShortParentparents(int seconds) {
    const int s = std::max(seconds, 0);
    return s < day ? hoursMinutesSeconds(s) : format("%dd  %02dh", s / day, s % day / hour);
}
