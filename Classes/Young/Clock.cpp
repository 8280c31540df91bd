#include "Young/Clock.h"

#include <algorithm>
#include <cstdlib>
#include <ctime>

#include "Young/StarList.h"
#include "engine/core/WallClock.h"

namespace {

constexpr int minute = 60, hour = 60 * minute, day = 24 * hour;

StarList state("phone_clock"); // times in seconds since 2000
constexpr StarEntry any{.least = unlimited.least, .most = unlimited.most};
const StarNumber phone(state, any);   // which start of the phone it is; negative while that doesn't know the date
const StarNumber began(state, any);   // when it was started
const StarNumber differs(state, any); // since when its date is another one; 0 while it isn't
const StarNumber seen(state, {.least = any.least, .most = any.most, .first = any.least}); // the last time

/// The phone's date is wrong now and then, and players turn it; but nobody can change how time passes while the phone
/// runs. So its date counts only when it has been started anew, and never leads back. One that stays for a week is
/// right, after all.
long long rightTime() {
    constexpr long long year2000 = 946'684'800, gameWasMade = 24 * 365 * day, week = 7 * day;
    const auto [start, passed] = engine::uptime();
    const long long date = engine::wallClock() - year2000;
    if (!start) return date + year2000;
    const int known = date > gameWasMade ? start : -start; // an empty battery puts the date back for a while
    if (phone.get() != start && phone.get() != known) {
        phone.set(known);
        began.set(std::max<long long>(date, seen.get()) - passed);
    }
    long long now = began.get() + passed;
    if (std::abs(date - now) < hour)
        differs.set(0);
    else if (!differs.get())
        differs.set(now);
    else if (date > gameWasMade && now - differs.get() > week)
        began.set((now = date) - passed);
    if (std::abs(now - seen.get()) >= minute) seen.set(now);
    return now + year2000;
}

std::tm localTime() {
    const auto now = std::time_t(rightTime());
    std::tm parts{};
    localtime_r(&now, &parts);
    return parts;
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
    const long long passed = rightTime();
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
