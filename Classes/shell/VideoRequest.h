// Videos that the player watches for a reward.
//
// A screen offers one only while `isReady`, asks for it with its own reason, and hears "msg_video_watched" when the
// player has seen it:
//
//     on("msg_video_watched", [this] { if (VideoRequest::earned(VideoRequestType::fiveMoreCards)) addCards(5); });
#pragma once

#include "engine/core/Node.h"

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

/// Stands in every scene that rewards videos, and tells it within a second of one that was watched.
class VideoRequest : public engine::Node {
public:
    bool init() override;
    static void Gettogether(VideoRequestType);
    /// A video is ready, and the player has come far enough for such offers.
    static bool canOffer();
    /// The video was watched for this reason. Says so once: the reward is due now.
    static bool earned(VideoRequestType);

    static inline VideoRequestType type = VideoRequestType::none;
    static inline bool isReady = false;       // there is a video to show
    static inline bool isWatchFinish = false; // one was watched, and nobody has heard of it yet
};
