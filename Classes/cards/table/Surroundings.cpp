#include "cards/table/Surroundings.h"

#include "Young/Clock.h"
#include "player/ChosenBoosters.h"
#include "player/CoinsService.h"
#include "shell/GameConfig.h"

namespace {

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
    const auto wanted = features::get(FeatureId::quest).wantedSuit;
    return wanted ? wanted() : -1;
}

CardTokens Surroundings::tokens(FeatureId event) {
    const Feature& feature = features::get(event);
    return feature.running() ? feature.tokens : CardTokens{.cards = 0};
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
    const auto played = features::get(FeatureId::quest).played;
    return played && played(suit, rank);
}
