#include "home/chests/ChestFeature.h"

#include "home/chests/FillingChest.h"

const Feature chestsFeature{
    .won =
        [](const WonLevel& level) {
            FillingChest::stars.change(level.stars);
            FillingChest::levels.change(1);
        },
};
