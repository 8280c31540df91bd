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

FeatureId featureOf(TokenEvent event) {
    constexpr FeatureId features[] = {
        FeatureId::merge,           FeatureId::magicPair, FeatureId::runner,  FeatureId::wishWheel,
        FeatureId::treasureExpress, FeatureId::roulette,  FeatureId::snowman, FeatureId::pandaVisit,
        FeatureId::eggSmash,        FeatureId::pandaMaze, FeatureId::santa,   FeatureId::decorateHome,
        FeatureId::bingo,           FeatureId::openBox,   FeatureId::farm,
    };
    return features[size_t(event)];
}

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

bool Surroundings::running(TokenEvent event) {
    return features::get(featureOf(event)).running();
}

int Surroundings::openBoxTokens() {
    const auto value = features::get(FeatureId::openBox).tokenValue;
    return value ? value() : 1;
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

void Surroundings::collect(TokenEvent event, int tokens) {
    features::collect(featureOf(event), tokens);
}

void Surroundings::count(PassTask task, int times) {
    features::countForPass(int(task), times);
}

bool Surroundings::questCard(int suit, int rank) {
    const auto played = features::get(FeatureId::quest).played;
    return played && played(suit, rank);
}
