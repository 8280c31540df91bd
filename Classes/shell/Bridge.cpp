#include "shell/Bridge.h"

#include "Young/Host.h"
#include "Young/Moment.h"
#include "shell/OwnAds.h"
#include "shell/Parts.h"

namespace {

constexpr int adsRemoved = 100;
const StoredMoment lastAd("last_show_ad_time");

bool interstitialIsDue() {
    if (EnemyDefaultInt("no_ad", 0) == adsRemoved) return false;
    if (const int pause = GetValueFromStl(queries::secondsBetweenAds); pause > 0) {
        if (lastAd.secondsSince() < pause) return false;
        lastAd.isNow();
    }
    if (canMillionAd()) return true;
    LayerCrossPromo::standIn();
    return false;
}

} // namespace

void MacaoMesseageToAndroid(int message) {
    if (message != messages::interstitial || interstitialIsDue()) Host::get().message(message);
}

int GetValueFromStl(int query) {
    return Host::get().query(query);
}

void ToeEventNew(const std::string& event, const std::string& value) {
    Host::get().event(event, value);
}

bool canMillionAd() {
    return parts().level() >= GetValueFromStl(queries::adLevel);
}
