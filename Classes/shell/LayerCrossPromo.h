// Ads for our other games, which may stand in for an interstitial.
#pragma once

#include <map>
#include <string>
#include <vector>

class LayerCrossPromo {
public:
    /// An own ad is due: the next scene or popup that may show one clears this and does.
    static inline bool isShowOurBigAd = false;
    /// Makes one due, if the player has come far enough.
    static void standIn();

    /// Learns what there is to show. Each start counts the displays anew.
    static void loadAdResources();
    static void addAdResource(const std::string& picture, const std::string& packageId);

private:
    static void saveAdDisplayCounts();

    static inline std::vector<std::string> s_adImageList;       // in order
    static inline std::map<std::string, std::string> s_adUrls;  // picture to the package id of its game
    static inline std::map<std::string, int> s_adDisplayCounts; // by picture
};
