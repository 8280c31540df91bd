#include "shell/LayerCrossPromo.h"

#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include "engine/core/Log.h"
#include "engine/store/Store.h"
#include "shell/Bridge.h"
#include "shell/Parts.h"

using namespace engine;

void LayerCrossPromo::standIn() {
    if (parts().level() >= GetValueFromStl(queries::ownAdLevel)) isShowOurBigAd = true;
}

void LayerCrossPromo::loadAdResources() {
    constexpr int games = 110;
    s_adImageList.clear();
    s_adUrls.clear();
    s_adDisplayCounts.clear();
    for (int i = 1; i <= games; i++) { // one whose picture is missing is never shown
        const auto name = format("game_%03d", i);
        addAdResource("passport/" + name + ".jpg", "com.example." + name);
    }
    saveAdDisplayCounts();
}

void LayerCrossPromo::addAdResource(const std::string& picture, const std::string& packageId) {
    s_adUrls[picture] = packageId;
    s_adImageList.push_back(picture);
    s_adDisplayCounts.emplace(picture, 0);
}

void LayerCrossPromo::saveAdDisplayCounts() {
    rapidjson::StringBuffer text;
    rapidjson::Writer json(text);
    json.StartObject();
    for (const auto& [picture, count] : s_adDisplayCounts) {
        json.Key(picture.c_str());
        json.Int(count);
    }
    json.EndObject();
    Store::get().set("ad_display_counts", std::string(text.GetString()));
}
