#include "shell/OwnAds.h"

#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <algorithm>
#include <utility>

#include "Young/Host.h"
#include "engine/core/Events.h"
#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "engine/graphics/Sprite.h"
#include "engine/store/Store.h"
#include "engine/ui/Touch.h"
#include "engine/ui/Widgets.h"
#include "shell/Bridge.h"
#include "shell/Parts.h"

using namespace engine;

namespace {

constexpr const char* counts = "ad_display_counts";

constexpr std::pair<const char*, const char*> games[] = {{"passport/game_001.jpg", "com.example.teaandgems"},
                                                         {"passport/game_002.jpg", "com.example.pockettown"},
                                                         {"passport/game_003.jpg", "com.example.pandabakery"},
                                                         {"passport/game_004.jpg", "com.example.winterlights"}};

} // namespace

// ---- What there is to show

void LayerCrossPromo::loadAdResources() {
    s_adImageList.clear();
    s_adUrls.clear();
    s_adDisplayCounts.clear();
    for (const auto& [picture, packageId] : games) addAdResource(picture, packageId);
    saveAdDisplayCounts(); // they count from start to end of the game
}

void LayerCrossPromo::addAdResource(const std::string& picture, const std::string& packageId) {
    s_adUrls[picture] = packageId;
    s_adImageList.push_back(picture);
    s_adDisplayCounts.emplace(picture, 0);
}

std::string LayerCrossPromo::getAdToDisplay() {
    const int count = int(s_adImageList.size()), asked = GetValueFromStl(queries::ownAd);
    if (count < 1) return {};
    if (asked > count) log("Ad package ID out of range: %d (max: %d), using index 0", asked, count);
    const int index = asked < 1 || asked > count ? 0 : asked - 1;
    const std::string& wanted = s_adImageList[size_t(index)];
    if (pictures::exists(wanted)) return wanted;

    log("Configured ad image file does not exist: %s (index: %d)", wanted.c_str(), index);
    const auto other = std::ranges::find_if(s_adImageList, pictures::exists);
    if (other == s_adImageList.end()) return {};
    log("Using alternative ad image: %s (index: %d)", other->c_str(), int(other - s_adImageList.begin()));
    return *other;
}

// ---- When

void LayerCrossPromo::standIn() {
    if (parts().level() >= GetValueFromStl(queries::ownAdLevel)) isShowOurBigAd = true;
}

void LayerCrossPromo::showIfDue(Node& over) {
    if (std::exchange(isShowOurBigAd, false)) showAd(over);
}

void LayerCrossPromo::showAd(Node& over) {
    constexpr int inFront = 100;
    if (s_adUrls.empty()) return log("No ad resources available");
    loadAdDisplayCounts();
    over.add(create<LayerCrossPromo>(), inFront, "LayerCrossPromo");
}

// ---- The screen

bool LayerCrossPromo::init() {
    makeModal(*this);
    TouchListener keys;
    keys.key = [this](Key key, bool down) {
        if (down && (key == Key::back || key == Key::escape)) closeButtonCallback();
    };
    listen(std::move(keys));
    setupAdButton();
    setupCloseButton();
    hold = HomeVisit::hold();
    return true;
}

void LayerCrossPromo::setupAdButton() {
    picture = getAdToDisplay();
    if (picture.empty()) return;
    s_adDisplayCounts[picture]++;
    const Size screen = Stage::get().size();
    ad = create<Button>(picture);
    ad->setFeedback(false);
    ad->setAnchor({0.5f, 0.5f});
    ad->setPosition(screen.width / 2, screen.height / 2);
    ad->setScale(std::max(screen.width / ad->size().width, screen.height / ad->size().height));
    ad->onPress([this] { adPlatformCallback(); });
    add(ad, 0, "ad");
    const auto around = create<ColourBox>(ad->size() * 2, black, 255); // a high screen shows more than the picture
    around->setAnchor({0.5f, 0.5f});
    around->setPosition(ad->size().width / 2, ad->size().height / 2);
    ad->add(around, -1);

    const auto tag = create<Sprite>("passport/shallag_tag.png");
    tag->setAnchor({1, 0});
    tag->setPosition(screen.width, 0);
    add(tag);
}

void LayerCrossPromo::setupCloseButton() {
    constexpr float edge = 10;
    const Size screen = Stage::get().size();
    const auto cross = create<Button>("help/function/mode_washington.png");
    const Size size = cross->size();
    cross->setAnchor({0.5f, 0.5f});
    cross->setPosition(screen.width - size.width / 2 - edge, screen.height - size.height / 2 - edge);
    cross->onPress([this] { closeButtonCallback(); });
    add(cross, 1, "close_button");
}

/// A tap that was meant for what stood there before leads nobody out of the game.
void LayerCrossPromo::onEnter() {
    constexpr Seconds comes = 0.3f;
    Touches::get().cancelAll();
    after(comes, [this] { seen = true; });
    if (!ad) return;
    ad->setOpacity(0);
    ad->run(fadeIn(comes));
}

void LayerCrossPromo::onExit() {
    saveAdDisplayCounts();
}

void LayerCrossPromo::adPlatformCallback() {
    const std::string& packageId = s_adUrls[picture];
    if (seen && !closing && !packageId.empty()) Host::get().openUrl("market://details?id=" + packageId);
}

void LayerCrossPromo::closeButtonCallback() {
    constexpr Seconds goes = 0.5f;
    if (std::exchange(closing, true)) return;
    if (!ad) return leave();
    ad->run(sequence({fadeOut(goes), call([this] { leave(); })}));
}

void LayerCrossPromo::leave() {
    hold.reset();
    events::post("check_show_layer");
    remove();
}

// ---- How often each was shown

void LayerCrossPromo::loadAdDisplayCounts() {
    rapidjson::Document stored;
    stored.Parse(Store::get().text(counts).c_str());
    if (stored.HasParseError() || !stored.IsObject()) return;
    for (const auto& [picture, count] : stored.GetObject())
        if (count.IsInt()) s_adDisplayCounts[picture.GetString()] = std::max(count.GetInt(), 0);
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
    Store::get().set(counts, std::string(text.GetString()));
}
