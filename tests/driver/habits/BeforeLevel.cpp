#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "engine/core/Log.h"
#include "player/ItemService.h"

namespace {

void chooseBooster(Evening& player, int booster, const std::string& slot) {
    if (screen::seen(slot + "price") && !player.considers(slot + "button")) return;
    if (const auto* costs = screen::seen(slot + "price")) {
        const int price = screen::number(screen::words(*costs));
        if (price <= player.books.owned()[item::coins])
            player.books.expect("a booster bought", {{item::coins, -price}, {booster, 1}});
    }
    player.tap(slot + "button");
    player.books.settle();
}

void prepare(Evening& player) {
    constexpr int soon = 40; // longer than a phone call
    player.books.forget();   // an earlier press on the start button came too soon
    for (int booster = item::lightning; booster <= item::twoJokers; booster++) {
        const int free = ItemService::PileUnlimitedLeftTime(GameItem(booster));
        if (free > 0 && free < soon) return player.hands.wait(free + 1); // or it may cost something after all
    }
    Books::Changes taken;
    for (int booster = item::lightning; booster <= item::twoJokers; booster++) {
        const std::string slot = engine::format("LayerPreLevel/booster_place%d/", booster - 2);
        if (player.sometimes(15) && screen::enabled(slot + "button")) chooseBooster(player, booster, slot);
        if (screen::seen("LayerStoreCoins")) return; // too dear
        // The farm makes boosters free for a while, and that may end while they stand here.
        const int freeFor = ItemService::PileUnlimitedLeftTime(GameItem(booster));
        if (freeFor < 10 && screen::seen(slot + "free_plate")) return player.hands.wait(freeFor + 1);
        const bool free = ItemService::isCoke(GameItem(booster)) || player.books.owned()[size_t(booster)] < 1;
        if (screen::seen(slot + "chosen") && !free) taken.push_back({booster, -1});
    }
    if (player.sometimes(3)) return player.hammer("LayerPreLevel/close_button");
    for (const auto& booster : taken) player.books.expect("a booster taken along", {booster});
    if (!player.sometimes(20) || !screen::seen("LayerPreLevel/video_button"))
        return player.hammer("LayerPreLevel/start_button");
    player.hammer("LayerPreLevel/video_button");
    const auto booster = player.watchVideo();
    if (booster && !ItemService::isCoke(booster->item))
        player.books.expect("the video's booster", {{booster->item, -1}});
    player.hands.wait(6); // it is drawn, and the level begins with it
}

const Habit level{"LayerPreLevel", prepare};

} // namespace
