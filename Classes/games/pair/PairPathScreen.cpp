#include "games/pair/PairPathScreen.h"

#include "games/pair/MagicPair.h"
#include "games/pair/PairScreen.h"
#include "made/names/pair.h"
#include "made/texts/pair.h"
#include "made/texts/path.h"

namespace {

constexpr PathLayer::Look lake{
    .layout = res::pair_path,
    .help = {res::pair_help, {txt::path_tickets, txt::pair_help_tries, txt::path_chests}},
    .openBoard = LayerMagicModifier::open,
};

} // namespace

void LayerMagicLakeComplain::open(engine::Node& home) {
    openPopup<LayerMagicLakeComplain>(home, 0, res::LayerMagicPair);
}

bool LayerMagicLakeComplain::init() {
    return PathLayer::init(pair::way, lake);
}
