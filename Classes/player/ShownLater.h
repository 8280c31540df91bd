// The player has it, the screen doesn't show it yet: coins, items or tickets on their way to a counter.
//
// A reward is credited in the frame in which it is earned; what flies afterwards is for the eye. The flight holds a
// ShownLater for its amount, and the counter shows its number less what is on the way (`landed`):
//
//     CoinsService::CompileCount(100);
//     const auto hold = shownLater("gold_count_change", 100);
//     coin->run(sequence({moveTo(1, counter), call([hold] { hold->land(); }), removeSelf()}));
//
// Counters are told apart by the event that says that their number has changed. The hold ends when it lands, or with
// whatever holds it: a flight that is cut short loses nothing, and the counter catches up.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class ShownLater {
public:
    ShownLater(std::string event, int amount);
    ShownLater(const ShownLater&) = delete;
    ShownLater& operator=(const ShownLater&) = delete;
    ~ShownLater();

    /// The counter shows it now, and hears its event.
    void land();

    /// How much is on its way to the counter of this event.
    static int amount(std::string_view event);
    /// What the counter shows when there are so many in all: never less than nothing, as some may be used up before
    /// they land.
    static int landed(int all, std::string_view event);

private:
    bool end();
    const std::string event;
    int held;
};

/// For several things at once: null where one has no counter.
using HeldGoods = std::vector<std::shared_ptr<ShownLater>>;

inline std::shared_ptr<ShownLater> shownLater(std::string event, int amount) {
    return std::make_shared<ShownLater>(std::move(event), amount);
}
