// What the game tells and asks the application around it (Young/Host.h): purchases, videos, ads, statistics.
#pragma once

#include <string>

namespace messages {
// Purchases have numbers of their own: the product's plus 50.
inline constexpr int interstitial = 3, video = 8, rate = 30, purchase = 50;
inline constexpr int levelBegins = 201; // time to fetch an ad
} // namespace messages

namespace queries {
inline constexpr int screenShape = 1; // width to height, in percent
inline constexpr int language = 3;
inline constexpr int longerStart = 4; // 0: only levels 1 and 2 lead straight into the next, else level 3 does, too
inline constexpr int adLevel = 20;    // ads are for players from this level on
inline constexpr int ownAdLevel = 21; // from this one on, an ad for our own games may stand in
inline constexpr int secondsBetweenAds = 22; // 0 or less: no limit
inline constexpr int ownAd = 23;             // which one, from 1
} // namespace queries

/// Does what the message's number says. An interstitial is only shown when its time has come.
void MacaoMesseageToAndroid(int message);
/// The answer to a query; -1 where there is none.
int GetValueFromStl(int query);
/// An event for the statistics, with its values in one text.
void ToeEventNew(const std::string& event, const std::string& value);
/// Whether the player has come far enough for ads.
bool canMillionAd();
