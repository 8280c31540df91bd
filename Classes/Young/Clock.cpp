#include "Young/Clock.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <ctime>

#include "Young/StarList.h"
#include "engine/core/WallClock.h"

namespace {

constexpr int minute = 60, hour = 60 * minute, day = 24 * hour, week = 7 * day;
constexpr int year2000 = 946'684'800; // dates are seconds since then
/// An empty battery takes the date with it: until the phone has learnt it again, it shows one of long ago.
constexpr int gameWasMade = 24 * 365 * day, longAhead = 54 * 365 * day;

/// What the clocks showed when the game last looked at them.
struct Look {
    int start, uptime; // of the phone; the start is 0 while nothing but a date tells what passes
    int phone, right;  // dates: the phone's, and the one that counts
    int differs;       // since when these are two; 0 while they are one
    int game;          // the game clock
};
const StarRecords<Look> lastLook("last_look", {{}, {}, {}, {}, {}, {}}, {1, 1});

/// Nobody can change how time passes while the phone runs. Only when that was started anew its date has to tell; it may
/// be wrong or turned, now or the last time, so the least counts that can have passed.
int passed(const Look& last, const Look& now) {
    if (now.start && now.start == last.start && now.uptime >= last.uptime) return now.uptime - last.uptime;
    const auto [early, late] = std::minmax(last.phone, last.right);
    return std::max(now.phone - (now.phone < late ? early : late), 0);
}

std::tm local(int date) {
    const std::time_t time = std::time_t(year2000) + date;
    std::tm parts{};
    localtime_r(&time, &parts);
    return parts;
}

/// How the game clock begins. Older games have stored how much it is ahead of the seconds since 1970.
int firstTime(int date) {
    if (const long long ahead = EnemyDefaultInt("clock_ahead", 0))
        return date + Limits{-day, 60 * day}.bring(ahead + year2000);
    const std::tm t = local(date);
    return ((t.tm_year - 100) * 366 + t.tm_yday) * day + t.tm_hour * hour + t.tm_min * minute + t.tm_sec;
}

Look look() {
    const Look last = lastLook.get()[0];
    const auto [start, uptime] = engine::uptime();
    const long long date = engine::wallClock() - year2000;
    const bool possible = gameWasMade < date && date < longAhead;
    const bool known = possible && date >= std::min(last.phone, last.right); // else it has still to be learnt

    Look now{.start = known || start == last.start ? start : 0, .uptime = Limits{}.bring(uptime)};
    now.phone = Limits{}.bring(possible ? date : gameWasMade + uptime);
    const long long since = passed(last, now), turned = std::abs(now.phone - last.phone - since);
    now.right = Limits{}.bring(last.right + since);
    now.game = last.game ? Limits{}.bring(last.game + since) : firstTime(now.right);
    now.differs = last.differs;
    if (last.game && since < minute && turned < 2) return now; // nothing new

    if (!possible || std::abs(now.phone - now.right) < hour) {
        now.differs = 0;
    } else if (!last.differs || turned >= hour) {
        now.differs = now.right;
    } else if (now.right - last.differs > week) { // it is right after all; but what lasts a day still does
        now.right = now.phone;
        now.differs = 0;
    }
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
