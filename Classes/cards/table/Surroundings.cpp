#include "cards/table/Surroundings.h"

#include "Young/Clock.h"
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

void Surroundings::remember(const History& history) {
    for (const auto& [entry, member] : kept) GameConfig::set(entry, history.*member);
}
