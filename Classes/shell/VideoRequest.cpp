#include "shell/VideoRequest.h"

#include <utility>

#include "engine/core/Events.h"
#include "engine/core/Stage.h"
#include "engine/store/Store.h"
#include "shell/Bridge.h"
#include "shell/Feature.h"
#include "shell/Parts.h"
#include "shell/Promise.h"

using namespace engine;

namespace {

constexpr const char *asked = "video_asked", *reports = "video_watched";
std::vector<Item> paid;

} // namespace

bool VideoRequest::init() {
    everyFrame([this](Seconds) { pay(); });
    return true;
}

bool VideoRequest::canOffer() {
    return isReady && parts().level() > GetValueFromStl(queries::adLevel);
}

void VideoRequest::Gettogether(VideoRequestType reason, const std::vector<Item>& goods) {
    type = reason;
    writeDown(asked, {int(reason), goods});
    MacaoMesseageToAndroid(messages::video);
}

void VideoRequest::report() {
    Store::get().bring(reports, 1);
}

void VideoRequest::pay() {
    Store& store = Store::get();
    if (store.number(reports) < 1 || Stage::get().changing()) return;
    store.erase(reports);
    const auto promise = writtenDown(asked);
    if (!promise) return; // one that was paid already is reported again
    store.erase(asked);
    for (const auto& [item, count] : promise->goods) parts().give(item, count);
    type = VideoRequestType(promise->note);
    for (const Feature* feature : features::all())
        for (const auto& [reason, changesToo] : feature->videos)
            if (reason == type) changesToo();
    paid = promise->goods;
    events::post(watched);
    if (!paid.empty()) parts().showWon(*parent(), std::exchange(paid, {})); // the screen that asked for it has gone
}

std::vector<Item> VideoRequest::earned(VideoRequestType reason) {
    return type == reason ? std::exchange(paid, {}) : std::vector<Item>();
}
