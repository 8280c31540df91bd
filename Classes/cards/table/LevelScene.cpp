/*
 * Reads the level that the player has reached, puts its root on the screen and answers the events
 * for losing, restarting, the coins store and watched videos. `root` stays null when the level
 * can't be read; the handlers that use it are registered only after that case has returned, so
 * they don't check it.
 */
#include "cards/table/LevelScene.h"

#include "Young/Effects.h"
#include "Young/Sound.h"
#include "cards/road/LosePopup.h"
#include "cards/road/MoreCardsVideoPopup.h"
#include "engine/core/Events.h"
#include "engine/core/Stage.h"
#include "made/names/shell.h"
#include "made/texts/general.h"
#include "player/ItemService.h"
#include "shell/InfoPopup.h"
#include "shell/Parts.h"
#include "shell/VideoRequest.h"

using namespace engine;

namespace {

// Tells that a level can't be read; then the player is back where they came from.
void tellMissing(Node& scene) {
    const auto layout = PartName(res::info_popup_layout);
    const auto notice =
        openPopup<LayerInfoPopup>(scene, 0, "LayerInfoPopup", layout, txt::oops, txt::level_missing, txt::ok, 2, false);
    notice->afterwards = [] { events::post("go_to_level"); };
}

} // namespace

bool SceneLevel::init() {
    DifferentPlayBackgroundMusic();
    // Registered before the level is read, since the notice about a missing level posts this event
    // when it is done.
    on("go_to_level", [] { Stage::get().replace(parts().homeScene()); });
    const int number = LevelData::level();
    auto level = LevelData::readLevelSubset(number);
    if (!level) {
        add(landOf(number));
        tellMissing(*this);
        return true;
    }
    root = create<LayerLevelRoot>(std::move(*level), number);
    add(root, 0, "LayerLevelRoot");
    add(create<VideoRequest>());
    on(VideoRequest::watched, [this] { addCardsForVideo(); });
    on("show_lose", [this] { showLoudly(); });
    on("restart_game", [this] { lost = LayerDatagramWaitingroomCard::hasShowAdd3 = false; });
    on("show_coins_store", [this] { openStore(); });
    every(1, [this](Seconds) { parts().handOverPurchases(*this); });
    return true;
}

void SceneLevel::showLoudly() {
    if (lost || root->table->rules().outcome() == Outcome::won) return;
    // Set before `giveUp`, so that a `show_lose` posted while the table gives up opens no second
    // dialog. `restart_game` clears it for the next attempt.
    lost = true;
    root->table->giveUp();
    openPopup<LayerLose>(*this, 0, "LayerLose", root->table->rules());
}

// Not while cards are on their way: a hurried finger would miss them.
void SceneLevel::openStore() {
    const auto& rules = root->table->rules();
    if (rules.outcome() == Outcome::playing && rules.isForbid()) return;
    parts().coinsStore(*this);
}

void SceneLevel::addCardsForVideo() {
    const auto& rules = root->table->rules();
    if (rules.outcome() != Outcome::playing || rules.wasteCards().empty()) return; // over, or not dealt: they keep
    for (const auto& [reason, cards] :
         {std::pair{VideoRequestType::threeMoreCards, 3}, {VideoRequestType::fiveMoreCards, 5}}) {
        // Each earned entry is taken off the items and then brings its own cards: two entries for
        // five cards add ten.
        for (const auto& [item, count] : VideoRequest::earned(reason)) {
            ItemService::CompileCount(item, -count);
            root->table->CommentBLCards(cards, 0);
        }
    }
}
