// What the application around the game reports, on any thread: taken over at the beginning of the next frame.
#include "Young/Host.h"
#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "shell/OwnAds.h"
#include "shell/Purchases.h"
#include "shell/VideoRequest.h"

using namespace engine;

namespace reports {

void videoWatched() {
    VideoRequest::report();
}

void videoStatus(int status) {
    Stage::get().later([status] { VideoRequest::isReady = status == 1; });
}

void offerwallStatus(int) {} // the game has no offer wall

// At once: the player often pays while the game stands still, and it may never go on.
void itemBought(int product) {
    if (product >= firstProduct && product <= lastProduct)
        ModuleItemBought(product, true);
    else
        log("a purchase of product %d, which doesn't exist", product);
}

void showOurBigAd() {
    Stage::get().later(LayerCrossPromo::standIn);
}

} // namespace reports
