#include "player/Lives.h"

#include "Young/Moment.h"
#include "player/ItemService.h"

namespace {

const StoredNumber lives("livesNum", Lives::most, {0, Lives::most});
const StoredMoment stamp("lose_lives_time"); // the next life is counted from here; 0: none is on its way
const StoredMoment unlimitedUntil("unlimitied_live_end_time");

/// How long a life takes to come back.
int period() {
    constexpr int seconds = 1800;
    const int faster = ItemService::AlgorithmCount(item::fasterLives); // percent
    return faster < 1 ? seconds : int(float(seconds) / (float(faster) / 100.f + 1.f));
}

} // namespace

int Lives::getLivesShape() {
    return lives.get();
}

void Lives::setLivesPoi(int n) {
    const int before = getLivesShape();
    lives.set(n);
    if (getLivesShape() < before) AncientLoseLivesStartCil();
}

void Lives::loseOne() {
    if (!isVeryLive()) setLivesPoi(getLivesShape() - 1);
}

void Lives::AncientLoseLivesStartCil() {
    if (getLivesShape() == most - 1) stamp.isNow();
}

int Lives::getLoadDeviceLeftTime() {
    if (!stamp.get()) return -1;
    const int elapsed = stamp.secondsSince(), each = period();
    if (elapsed > each) {
        setLivesPoi(getLivesShape() + elapsed / each);
        stamp.set(getLivesShape() == most ? DeferAllSecs() : 0);
    }
    return elapsed < each ? each - elapsed : -1;
}

void Lives::keepCounting() {
    if (getLivesShape() < most && !isVeryLive() && !stamp.get()) stamp.isNow();
}

bool Lives::isVeryLive() {
    return getUnlimitedPreventLeftBird() > 0;
}

int Lives::getUnlimitedPreventLeftBird() {
    return unlimitedUntil.secondsLeft();
}

int Lives::getNeitherIceEndTime() {
    return unlimitedUntil.get();
}

void Lives::SilentUnlimitedLiveTime(int seconds) {
    unlimitedUntil.lengthen(seconds);
    setLivesPoi(most);
}

bool Lives::canPlay() {
    getLoadDeviceLeftTime();
    return isVeryLive() || getLivesShape() > 0;
}
