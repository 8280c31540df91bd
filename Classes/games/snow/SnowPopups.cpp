#include "games/snow/SnowPopups.h"

#include "events/EventLayer.h"
#include "games/snow/SnowmanIsland.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/names/snow.h"
#include "made/texts/snowman.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;

void HomeVillageRiderShop::open(Node& home) {
    openPopup<HomeVillageRiderShop>(home, 0, res::LayerSnowmanRiderShop);
}

bool HomeVillageRiderShop::init() {
    if (!Popup::init(res::snow_haul_popup)) return false;
    title(txt::snowman_island);
    setTextFloor(text(res::message), txt::haul_help, 2);
    addRewards(find(panel, res::holder), snow::haul(), SnowRide::boosters + 1);
    setPrice(button(res::buy_button), snow::product);
    onPress(res::buy_button, sounds::confirm, [] { snow::buy(); });
    return true;
}
