#include "Home.h"
#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "engine/core/Log.h"
#include "player/CoinsService.h"
#include "player/ShownLater.h"

namespace {

void anyEvent(Evening& player) {
    std::vector<const engine::Node*> icons;
    for (const auto& icon : screen::find("HomeIcons").children())
        if (icon->shown() && (screen::type(*icon) == "EventIcon" || screen::type(*icon) == "StepIcon"))
            icons.push_back(icon.get());
    if (!icons.empty()) player.hands.tap(screen::middle(*icons[size_t(player.below(int(icons.size())))]));
}

void roam(Evening& player) {
    const int shown = screen::number(screen::words(screen::find("SceneHome/coins/counter_button")));
    if (shown + ShownLater::amount(CoinsService::changed) != player.books.owned()[item::coins])
        throw Mistake(engine::format("the counter says %d coins", shown));
    if (opensChest(player) || farms(player)) return;
    if (player.sometimes(10))
        player.tap("SceneHome/lives/counter_button");
    else if (player.sometimes(5))
        player.tap("SceneHome/settings_button");
    else if (screen::seen("FarmItemBestseller/button") && player.sometimes(30))
        player.tap("FarmItemBestseller/button");
    else if (player.sometimes(10) && screen::seen("NodeHierarchicalFirstIcon/button"))
        player.tap("NodeHierarchicalFirstIcon/button");
    else if (player.sometimes(30))
        anyEvent(player);
    else if (player.sometimes(5))
        player.tap("NodeBorrowMap/button");
    else if (player.sometimes(50))
        player.tap("SceneHome/start_button");
    player.hands.wait(player.look); // the way on also opens by itself
}

const Habit home{"SceneHome", roam};

} // namespace
