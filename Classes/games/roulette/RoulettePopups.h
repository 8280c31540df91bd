// The roulette's second wheel, which pays ten times as much, and what both wheels have in common.
#pragma once

#include <deque>

#include "events/PrizeWheel.h"
#include "player/ShownLater.h"
#include "shell/GameItem.h"
#include "shell/Popup.h"

namespace rouletteWheel {

constexpr engine::Seconds turns = 6;
constexpr const char* stops = "quillmoor_mec_parse";
/// That of a layout, with its prizes.
std::shared_ptr<PrizeWheel> fill(const engine::NodePtr& place, Item (*prize)(int));

} // namespace rouletteWheel

class LayerBeeRoulette10x : public Popup {
public:
    /// It has been paid for: whatever is on the screen, it turns there.
    static void show(engine::Node& scene, int sector);
    bool init() override;

private:
    void spin();
    void stop(int sector);
    std::shared_ptr<PrizeWheel> wheel;
    struct Spin {
        int sector; // that has won
        std::shared_ptr<ShownLater> prize;
    };
    std::deque<Spin> paid; // one after the other
};

/// Does the player really want to leave it?
class InventRoomRouletteQuit : public Popup {
public:
    using Popup::init;
    bool init(std::function<void()> leave);
};
