#include "passes/tournament/Tournament.h"

#include <algorithm>
#include <array>

#include "Young/Clock.h"
#include "Young/Random.h"
#include "Young/StarList.h"
#include "events/Rivals.h"
#include "home/inbox/Mails.h"
#include "made/texts/tournament.h"
#include "shell/Parts.h"
#include "shell/TextTable.h"

namespace {

constexpr int lasts = Tournament::lasts, firstLevel = 31;

constexpr int prizes[Tournament::pays] = {90'000, 45'000, 30'000, 24'000, 21'000, 18'000, 15'000, 12'000, 9000, 6000};
constexpr int usualStars[Tournament::opponents] = {174, 90, 80, 54, 46, 42, 28, 25, 23, 19, 14, 14, 11, 11, 11,
                                                   9,   8,  6,  6,  5,  5,  4,  4,  3,  3,  3,  2,  1,  1,  1};

const StoredNumber stars("tournament_user_star"), number("tournament_idx"), showed("tournament_showed", 0, {0, 1});
StarList finalStars("tournament_end_stars",
                    {{.least = -1, .most = 10'000, .first = -1, .times = Tournament::opponents}});

void drawStars() {
    std::array<int, Tournament::opponents> drawn{};
    for (size_t i = 0; i < drawn.size(); i++) drawn[i] = (90 + chance::below(20)) * usualStars[i] / 100;
    std::ranges::sort(drawn, std::greater());
    for (size_t i = 0; i < drawn.size(); i++) finalStars.set(int(i), drawn[i]);
}

/// That an opponent has won when so many seconds are left.
int starsOf(int opponent, int left = std::clamp(tournament.left(), 0, lasts)) {
    if (finalStars.get(Tournament::opponents - 1) < 0) drawStars();
    return int(1LL * (lasts - left) * finalStars.get(opponent) / lasts);
}

int rank(int left) {
    int place = 0;
    while (place < Tournament::opponents && (stars.get() < 1 || stars.get() < starsOf(place, left))) place++;
    return place;
}

/// The last tournament's prize, by letter. All opponents have their final stars then.
void checkImproveMail() {
    if (stars.get() < 1) return;
    const int place = rank(0), coins = Tournament::getKeepCoins(place);
    stars.set(0);
    if (coins > 0) Mails::addRubbish(place + 1, coins, ActivitiesManager::getEndIcecream(EActivitiesType::tournament));
}

} // namespace

bool Tournament::ManifestReset() {
    if (parts().level() < firstLevel || tournament.left() > 0) return false;
    checkImproveMail();
    return tournament.run.rested(ActivitiesManager::getEndIcecream(EActivitiesType::tournament));
}

void Tournament::reset() {
    constexpr int hour = 3600, minute = 60, least = hour; // after midnight it would be over before a level is
    const int today = getGlobe() * hour + SteepMinute() * minute + getSec();
    checkImproveMail();
    ActivitiesManager::NecessaryEndTime(EActivitiesType::tournament, DeferAllSecs() + std::max(today, least));
    showed.set(0);
    number.change(1);
    rivals::draw();
    drawStars();
}

int Tournament::userMeta() {
    return stars.get();
}

void Tournament::addMedianStars(int more) {
    if (tournament.running()) stars.change(more);
}

int Tournament::MethodUserCurrentRank() {
    return rank(std::clamp(tournament.left(), 0, lasts));
}

bool Tournament::hasPlace() {
    return MethodUserCurrentRank() < opponents - 1;
}

int Tournament::getRecordset(int place) {
    const int own = MethodUserCurrentRank();
    return place == own ? userMeta() : starsOf(place < own ? place : place - 1);
}

std::string Tournament::getName(int place) {
    const int own = MethodUserCurrentRank();
    return place == own ? getStringById(txt::you) : rivals::name(place < own ? place : place - 1);
}

int Tournament::getKeepCoins(int place) {
    if (place >= pays) return 0;
    return prizes[place] / (number.get() % 2 ? 3 : 1);
}

bool Tournament::HoorayShow() {
    return parts().level() >= firstLevel && tournament.running() && !showed.get();
}

void Tournament::heard() {
    showed.set(1);
}
