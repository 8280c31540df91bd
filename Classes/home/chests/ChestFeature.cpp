#include "home/chests/ChestFeature.h"

#include "home/chests/FillingChest.h"

namespace {

/// The hand at a kind's first full chest: what opens by itself would cover it.
bool firstIsFull(engine::Node&) {
    const auto points = [](const FillingChest& chest) {
        return chest.full() && chest.gained && !chest.openedOnce.get();
    };
    return points(FillingChest::stars) || points(FillingChest::levels);
}

} // namespace

const Feature chestsFeature{
    .offers = {{.turn = 41, .when = HomeOffer::afterLevel, .show = firstIsFull}},
    .won =
        [](const WonLevel& level) {
            FillingChest::stars.change(level.stars);
            FillingChest::levels.change(1);
        },
};
