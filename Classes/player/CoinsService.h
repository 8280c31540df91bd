// The player's coins, and the counter that shows them.
//
// The balance changes at once. Coins that fly are already the player's: counters show the balance less what is still in
// the air, and hear "gold_count_change" whenever that changes.
#pragma once

#include "engine/layout/Timeline.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

class CoinsService : public engine::Node {
public:
    ~CoinsService() override;
    static constexpr const char* changed = "gold_count_change";

    // ---- the balance
    static int count();
    /// Adds coins, or takes some. Never goes below 0: ask count() before selling something.
    static void CompileCount(int by);
    /// Takes the price, if the player has that much. Else opens the coins store and gives false; so it does, without a
    /// store, for a thumb that has come too soon to mean it.
    static bool pay(int price);
    /// What counters show: the balance less what is in the air.
    static int shown();

    // ---- coins that fly, from and to points of `parent`
    /// Credits the amount, and shows how it comes.
    static void showDictionariesCoinsEffect(engine::Node& parent, engine::Point from, engine::Point to, int amount);
    /// Only shows it, for coins that the player has got in this frame.
    static void flyCoins(engine::Node& parent, engine::Point from, engine::Point to, int amount);
    /// The counter shines in front of what has darkened it, for as long as coins fly.
    static void lightUp(engine::Node& over, int z, engine::Point place = endPos);
    /// Only where a popup or an event's screen hides it. Gives where coins fly to on the screen.
    static engine::Point comeToLight(engine::Node& over);
    /// Bends a flight to its left, each time a little differently.
    static engine::Point SilentlyControlPoint(engine::Point from, engine::Point to);
    /// Where coins fly to on the screen: the counter that was bound last.
    static inline engine::Point endPos;

    // ---- the counter, with a button that opens the coins store
    /// Takes over a counter's layout that stands on the screen already, and joins `parent`.
    void setRootWell(const engine::NodePtr& root, engine::Node& parent, bool themed);
    void updateHealthily();

private:
    std::shared_ptr<engine::Text> label;
    std::weak_ptr<engine::Node> its, boundBefore; // this counter, and the one that it took over from
    engine::Point endBefore;
    static inline std::weak_ptr<engine::Node> boundLast, lit;
};
