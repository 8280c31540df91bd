// Videos that the player watches for a reward. What it pays is written down when they ask for it, and is theirs with
// the video's own report: whatever screen is open by then, and also when the game was killed meanwhile. A screen says
// in one line what it pays, and in another one how it shows that:
//
//     onPress(res::video_button, [] { VideoRequest::Gettogether(VideoRequestType::freeCoins, {{item::coins, 500}}); });
//     on(VideoRequest::watched, [this] {
//         for (const Item& won : VideoRequest::earned(VideoRequestType::freeCoins)) showPrize(won);
//     });
//
// It shows its button only while canOffer(), or isReady where the player's level doesn't matter. What isn't an item is
// paid as the item that comes closest, and used up by the screen that shows it: five more cards.
#pragma once

#include <vector>

#include "engine/core/Node.h"
#include "shell/GameItem.h"

enum class VideoRequestType {
    none = -1,
    freeCoins = 0,
    jackpot = 1,
    fiveMoreCards = 2,
    threeMoreCards = 3,
    booster = 4, // before a level; the runner's double reward, too
    doubleReward = 6,
    mergeBubble = 7,
    mergeChest = 8
};

/// Stands in every scene, and pays for what was watched.
class VideoRequest : public engine::Node {
public:
    bool init() override;

    /// The event of a video that has just been paid for, in the same frame.
    static constexpr const char* watched = "msg_video_watched";

    /// A video is ready, and the player has come far enough for such offers.
    static bool canOffer();
    /// Asks for a video that pays these goods. Only what was asked for last is paid, once.
    static void Gettogether(VideoRequestType, const std::vector<Item>& goods);
    /// What the player has just got, if the video was watched for this reason. Says so once.
    static std::vector<Item> earned(VideoRequestType);

    /// From any thread: a video was watched to its end. That is safe at once.
    static void report();

    static inline VideoRequestType type = VideoRequestType::none;
    static inline bool isReady = false; // there is a video to show

private:
    void pay();
};
