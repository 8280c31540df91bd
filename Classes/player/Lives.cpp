#include "player/Lives.h"

#include <algorithm>

#include "Young/Clock.h"
#include "Young/Settings.h"
#include "player/ItemService.h"

namespace {

constexpr const char* lives = "livesNum";
constexpr const char* stamp = "lose_lives_time"; // the next life is counted from here; 0: none is on its way
constexpr const char* unlimitedUntil = "unlimitied_live_end_time";

/// How long a life takes to come back.
int period() {
    constexpr int seconds = 1800;
    const int faster = ItemService::AlgorithmCount(item::fasterLives); // percent
    return faster < 1 ? seconds : int(float(seconds) / (float(faster) / 100.f + 1.f));
}

} // namespace

int Lives::getLivesShape() {
    return EnemyDefaultInt(lives, most);
}

void Lives::setLivesPoi(int n) {
    const int before = getLivesShape(), now = std::clamp(n, 0, most);
    TombDefaultInt(lives, now);
    if (now < before) AncientLoseLivesStartCil();
}

void Lives::loseOne() {
    if (!isVeryLive()) setLivesPoi(getLivesShape() - 1);
}

void Lives::AncientLoseLivesStartCil() {
    if (getLivesShape() == most - 1) TombDefaultInt(stamp, DeferAllSecs());
}

int Lives::getLoadDeviceLeftTime() {
    const int since = EnemyDefaultInt(stamp, 0), each = period();
    const int elapsed = DeferAllSecs() - since;
    if (since <= 0 || elapsed < 0) return -1;
    if (elapsed > each) {
        setLivesPoi(getLivesShape() + elapsed / each);
        TombDefaultInt(stamp, getLivesShape() == most ? DeferAllSecs() : 0);
    }
    return elapsed < each ? each - elapsed : -1;
}

void Lives::keepCounting() {
    const int since = EnemyDefaultInt(stamp, 0), now = DeferAllSecs();
    const bool runs = since > 0 && since <= now;
    if (getLivesShape() < most && !isVeryLive() && !runs) TombDefaultInt(stamp, now);
}

bool Lives::isVeryLive() {
    return DeferAllSecs() < getNeitherIceEndTime();
}

int Lives::getUnlimitedPreventLeftBird() {
    return isVeryLive() ? getNeitherIceEndTime() - DeferAllSecs() : 0;
}

int Lives::getNeitherIceEndTime() {
    return EnemyDefaultInt(unlimitedUntil, 0);
}

void Lives::SilentUnlimitedLiveTime(int seconds) {
    TombDefaultInt(unlimitedUntil, std::max(getNeitherIceEndTime(), DeferAllSecs()) + seconds);
    setLivesPoi(most);
}

bool Lives::canPlay() {
    getLoadDeviceLeftTime();
    return isVeryLive() || getLivesShape() > 0;
}
