/*
 * Answers the card table's questions from the clock, `GameConfig` and the features, and passes on
 * what a level earns. It holds no state of its own, so each call goes straight to those services.
 */
#include "cards/table/Surroundings.h"

#include "Young/Clock.h"
#include "cards/road/ChosenBoosters.h"
#include "player/CoinsService.h"
#include "shell/RecentPlay.h"

namespace {

// Both `history` and `remember` walk this list: a field of History that isn't in it is neither
// read nor kept.
constexpr std::pair<EGameConfig, int History::*> kept[] = {
    {EGameConfig::winStreak, &History::winStreak},     {EGameConfig::carriedDifficulty, &History::difficulty},
    {EGameConfig::lastWinTime, &History::lastWinTime}, {EGameConfig::tries, &History::tries},
    {EGameConfig::failures, &History::failures},
};

} // namespace

int Surroundings::now() {
    return DeferAllSecs();
}

History Surroundings::history() {
    History history;
    for (const auto& [entry, member] : kept) history.*member = GameConfig::get(entry);
    return history;
}

int Surroundings::questSuit() {
    // The first feature that leans to a suit decides; -1 means that none does.
    for (const Feature* feature : features::all())
        if (feature->suitLeans && feature->suitLeans()) return feature->wantedSuit();
    return -1;
}

CardTokens Surroundings::tokens(FeatureId event) {
    const Feature& feature = features::get(event);
    return feature.left() > 0 ? feature.tokens : CardTokens{.cards = 0};
}

std::vector<int> Surroundings::takeBoosters() {
    return ChosenBoosters::take();
}

void Surroundings::remember(const History& history) {
    for (const auto& [entry, member] : kept) GameConfig::set(entry, history.*member);
}

void Surroundings::earn(int coins) {
    CoinsService::CompileCount(coins);
}

void Surroundings::collect(FeatureId event, int tokens) {
    features::collect(event, tokens);
}

void Surroundings::count(PassTask task, int times) {
    features::countForPass(task, times);
}

bool Surroundings::questCard(int suit, int rank) {
    bool counts = false;
    // `|=` doesn't stop at the first yes, so each feature that has `played` hears of the card,
    // even when an earlier one has counted it.
    for (const Feature* feature : features::all()) counts |= feature->played && feature->played(suit, rank);
    return counts;
}
