#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "games/roulette/SuperRoulette.h"
#include "shell/Bridge.h"

namespace {

const std::string layer = "LayerSuperRoulette/", tenfoldLayer = "LayerSuperRouletteTenfold/";

/// Which sector wins is chance. The first one has the most coins.
Books::Changes best(Item (*prize)(int)) {
    Books::Changes all;
    for (int sector = 0; sector < roulette::sectors; sector++) {
        const auto [item, count] = prize(sector);
        if (!sector || item != item::coins) all.push_back({item, count});
    }
    return all;
}

void hopeForPrize(Evening& player) {
    if (screen::seen(layer + "spin_button") && superRoulette.tickets.count() >= roulette::price)
        player.books.hope("a spin", best(roulette::prize));
}

void spin(Evening& player) {
    if (player.sometimes(20)) return player.hammer(layer + "close_button");
    hopeForPrize(player);
    player.hammer(layer + "spin_button");
    player.books.forget(); // the wheel was still coming
}

void takeOrLeave(Evening& player) {
    if (player.sometimes(50) || player.mood != player.plays) return player.hammer(tenfoldLayer + "close_button");
    player.tap(tenfoldLayer + "buy_button");
    if (player.hands.asked() <= messages::purchase) return; // the phone's shop has only just been there
    player.books.drawLot(best(roulette::tenfold));
    player.hands.serve();
    player.hands.wait(2);
}

void decide(Evening& player) {
    player.hammer("LayerSuperRouletteQuit/" + std::string(player.sometimes(70) ? "leave_button" : "stay_button"));
}

const Habit wheel{"LayerSuperRoulette", spin};
const Habit tenfoldWheel{"LayerSuperRouletteTenfold", takeOrLeave};
const Habit question{"LayerSuperRouletteQuit", decide};
const LessonHabit firstSpin{hopeForPrize};
const EndHabit spinning{{.event = FeatureId::roulette,
                         .stored = {"super_roulette_config \"95*0*0*0*0*1\""},
                         .comes = {"tap LayerSuperRoulette/spin_button"}}};

} // namespace
