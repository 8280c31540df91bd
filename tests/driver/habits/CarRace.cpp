#include "games/race/CarRace.h"

#include "../Evening.h"
#include "../Screen.h"

namespace {

void watch(Evening& player) {
    if (player.sometimes(20)) player.hammer("LayerCarRace/prize_button2");
    const bool goesOn = player.sometimes(50) && screen::seen("LayerCarRace/play_button");
    player.hammer(goesOn ? "LayerCarRace/play_button" : "LayerCarRace/close_button");
}

Books::Changes atTheFinish(const Books& books, bool won) {
    static bool before = false;
    const bool now = race::hasWon(), arrives = won && now && !before;
    before = now;
    Books::Changes prize;
    if (!arrives) return prize;
    for (const Item& reward : race::prize(race::userHealthy())) books.gets(reward, prize);
    return prize;
}

const Habit track{"LayerCarRace", watch};
const WinHabit finish{atTheFinish};
const EndHabit lastLap{{.event = FeatureId::carRace,
                        .stored = {"car_real_config \"14*9*4*15*2*0*0*0*0*11*6*4*12*2*0*0*0*1\""},
                        .comes = {"level 60 tests/scripts/levels/coins.json", "level 60", "wait 2"},
                        .takes = {"play"},
                        .inLevel = true}};

} // namespace
