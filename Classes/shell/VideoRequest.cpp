#include "shell/VideoRequest.h"

#include "engine/core/Events.h"
#include "shell/Bridge.h"
#include "shell/Parts.h"

using namespace engine;

bool VideoRequest::init() {
    every(1, [](Seconds) {
        if (!isWatchFinish) return;
        isWatchFinish = false;
        events::post("msg_video_watched");
    });
    return true;
}

void VideoRequest::Gettogether(VideoRequestType reason) {
    type = reason;
    MacaoMesseageToAndroid(messages::video);
}

bool VideoRequest::canOffer() {
    return isReady && parts().level() > GetValueFromStl(queries::adLevel);
}

bool VideoRequest::earned(VideoRequestType reason) {
    if (type != reason) return false;
    type = VideoRequestType::none;
    return true;
}
