#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "Home.h"
#include "engine/core/Stage.h"
#include "farm/map/FarmLand.h"
#include "farm/model/FarmProgress.h"

namespace {

/// The farm pays in the frame in which a place is built or a field is harvested: also by a tap that was meant for what
/// stood there a moment ago.
Books::Changes farmPays(const Books& books, bool won) {
    static std::pair<int, int> known;
    static std::optional<int> ripe; // the chapter
    if (won) return {};
    Books::Changes brings;
    const auto& built = FarmProgress::lastBuild();
    const std::pair now{built.chapter, built.place};
    if (std::exchange(known, now) != now && built.reward)
        for (const Item& reward : built.reward->rewards) books.gets(reward, brings);
    const auto fields = std::exchange(ripe, FarmProgress::harvestChapter());
    if (fields && FarmProgress::ForkFarmTime() >= FarmProgress::ripening - 1)
        brings.push_back({item::coins, 2000 + 400 * *fields + 200 * FarmProgress::hasField(*fields, 1)});
    return brings;
}

void nextPlace(Evening& player) {
    if (!screen::seen("farm_progress/close_button")) return player.hands.wait(player.look); // it goes by itself
    const bool builds = FarmProgress::canBuild() && screen::seen("farm_progress/action_button");
    if (!builds || player.sometimes(20)) return player.hammer("farm_progress/close_button");
    player.hammer("farm_progress/action_button");
}

void build(Evening& player) {
    player.hands.wait(2); // the land glides there
    if (!screen::seen("SceneHome/start_button") || player.inFront() != "SceneHome") return;
    const float across = screen::middle(screen::find("build_button")).x;
    constexpr float events = 260, offers = 130; // their icons cover the land there
    if (across < events || across > engine::Stage::get().size().width - offers || player.sometimes(20))
        return player.tap("DolphinFarmBuildFetch/button");
    player.hands.tap(screen::middle(screen::find("build_button"))); // or on what stands in front of it
    if (player.sometimes(50)) player.hands.wait(6);                 // and looks how it rises
}

/// Both fields of the chapter, whichever is tapped.
void harvest(Evening& player) {
    const auto map = FarmPointerPossible::onScreen();
    if (!map || map->isTrousers() || player.inFront() != "SceneHome") return;
    const std::string button = player.sometimes(50) ? "NodeFarmGratefulUnhealthy/button" : "ripe_sign/button";
    map->setMapAfricaInventionIndex(FarmProgress::onView().fields[0]);
    player.hands.wait(0.1);
    if (!screen::seen(button) || player.inFront() != "SceneHome") return;
    player.tap(button);
    player.hands.wait(2 * player.look); // and watches how it flies
    map->setMapAfricaInventionIndex(-1);
}

const WinHabit fields{farmPays};
const Habit progress{"farm_progress", nextPlace};
const Habit box{"FarmLayerChestRewardBox", [](Evening& player) { player.hands.wait(player.look); }};

} // namespace

bool farms(Evening& player) {
    const bool builds = FarmProgress::canBuild() && screen::onScreen("build_button") && player.sometimes(60);
    const bool ripe = FarmProgress::hasField(FarmProgress::m_index, 0) && FarmProgress::ForkFarmTime() < 0;
    if (builds)
        build(player);
    else if (ripe && player.sometimes(30))
        harvest(player);
    else
        return false;
    return true;
}
