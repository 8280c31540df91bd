// Ads for our other games, which may stand in for an interstitial: a picture over the whole screen that leads to the
// game's page in the store. Nothing else opens by itself meanwhile.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/ui/Button.h"
#include "shell/HomeVisit.h"

class LayerCrossPromo : public engine::Node {
public:
    /// An own ad is due: the next scene or popup that may show one does.
    static inline bool isShowOurBigAd = false;
    /// Makes one due, if the player has come far enough.
    static void standIn();
    static void showIfDue(engine::Node& over);
    static void showAd(engine::Node& over);

    /// Learns what there is to show.
    static void loadAdResources();
    static void addAdResource(const std::string& picture, const std::string& packageId);
    /// The picture that the application asks for, or the first one that is there; empty without any.
    static std::string getAdToDisplay();

    bool init() override;
    void onEnter() override;
    void onExit() override;

private:
    void setupAdButton();
    void setupCloseButton();
    void adPlatformCallback();
    void closeButtonCallback();
    void leave();
    static void loadAdDisplayCounts();
    static void saveAdDisplayCounts();

    std::shared_ptr<engine::Button> ad;
    std::string picture;
    bool seen = false, closing = false;
    HomeVisit::Hold hold;

    static inline std::vector<std::string> s_adImageList;       // in order
    static inline std::map<std::string, std::string> s_adUrls;  // picture to the package id of its game
    static inline std::map<std::string, int> s_adDisplayCounts; // by picture
};
