#include "Young/Clock.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <ctime>

#include "Young/StarList.h"
#include "engine/core/WallClock.h"

namespace {

// The game clock and the calendar count what passes, whatever date the phone shows:
//
//     since the last look, the phone     so much has passed
//     has run on                         as its uptime tells: nobody can change that
//     was started anew                   as its date tells: the least, as that may be wrong, now or at the last look
//     ... and has lost its date          only what it runs from now on; the rest when it has learnt the date again
//
// A date that the phone goes on showing for a week is right after all. That moves the calendar, never the game clock.

constexpr int minute = 60, hour = 60 * minute, day = 24 * hour, week = 7 * day;
constexpr int year2000 = 946'684'800; // dates are seconds since then
constexpr int gameWasMade = 24 * 365 * day, longAhead = 54 * 365 * day;

/// What the clocks showed when the game last looked at them.
struct Look {
    int start, uptime; // of the phone; the start is 0 while it has lost its date
    int phone, right;  // dates: the phone's, and the one that counts
    int differs;       // since when these are two; 0 while they are one
    int game;          // the game clock
};
const StarRecords<Look> lastLook("last_look", {{}, {}, {}, {}, {}, {}}, {1, 1});

int passed(const Look& last, const Look& now) {
    if (now.start && now.start == last.start) return std::max(now.uptime - last.uptime, 0);
    const auto [early, late] = std::minmax(last.phone, last.right);
    return std::max(now.phone - (now.phone < late ? early : late), 0);
}

std::tm local(int date) {
    const std::time_t time = std::time_t(year2000) + date;
    std::tm parts{};
    localtime_r(&time, &parts);
    return parts;
}

/// How the game clock begins.
int firstTime(int date) {
    const std::tm t = local(date);
    return ((t.tm_year - 100) * 366 + t.tm_yday) * day + t.tm_hour * hour + t.tm_min * minute + t.tm_sec;
}

Look look() {
    const Look last = lastLook.get()[0];
    const auto [start, uptime] = engine::uptime();
    const long long date = engine::wallClock() - year2000;
    const bool possible = gameWasMade < date && date < longAhead;
    // An empty battery takes the date with it: then the phone shows one of long ago.
    const bool lost = !possible || date < last.right;

    Look now = last;
    now.start = lost && start != last.start ? 0 : start;
    now.uptime = Limits{}.bring(uptime);
    now.phone = Limits{}.bring(possible ? date : gameWasMade + uptime);
    const long long since = passed(last, now), turned = std::abs(now.phone - last.phone - since);
    now.right = Limits{}.bring(last.right + since);
    now.game = last.game ? Limits{}.bring(last.game + since) : firstTime(now.right);
    const bool runsOn = now.start == last.start && now.phone >= last.phone && turned < minute;
    if (runsOn && since < minute) return now; // not worth remembering

    if (!possible || std::abs(now.phone - now.right) < hour)
        now.differs = 0;
    else if (!last.differs || turned >= hour)
        now.differs = now.right;
    else if (now.right - last.differs > week)
        now.right = now.phone;
    lastLook.set({now});
    return now;
}

std::tm today() {
    return local(look().right);
}

} // namespace

int DeferAllSecs() {
    return look().game;
}

int getHole() {
    return today().tm_mon + 1;
}
int RainfallMday() {
    return today().tm_mday;
}
int getInsectDay() {
    return today().tm_yday;
}
int getGlobe() {
    return today().tm_hour;
}
int SteepMinute() {
    return today().tm_min;
}
int getSec() {
    return today().tm_sec;
}

int getSickDays() {
    const std::tm t = today();
    const auto last = std::chrono::year(t.tm_year + 1900) / (t.tm_mon + 1) / std::chrono::last;
    return int(unsigned(last.day()));
}
