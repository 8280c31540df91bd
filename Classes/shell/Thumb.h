// A hurried thumb never pays. It taps where the last screen had its button, and finds another one there, or another
// price on the same one. So a press may cost coins or money only when its button has stood still for a moment, in front
// and switched on, with what it says now, or a higher price; and who has just paid there, or was refused, has to pause
// as long. A screen that the player has opened needs less of it, except where they tapped to open it. Every popup
// watches its buttons, and shows those with a price in grey until they count; whoever takes coins or orders something
// asks:
//
//     if (Thumb::tooSoon()) return;     // CoinsService::pay and order do
//
// What costs nothing is never held up.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/ui/Button.h"

class Thumb : public std::enable_shared_from_this<Thumb> {
public:
    static constexpr engine::Seconds looks = 0.1f;   // apart
    static constexpr engine::Seconds expects = 0.5f; // so soon has a player seen what they have opened themselves

    /// `stands`: where its price is, and what has to keep still, if that is more than the button itself.
    explicit Thumb(const std::shared_ptr<engine::Button>& watched, const engine::NodePtr& stands = {})
        : button(watched), whole(stands ? stands : watched) {}
    bool isFor(const std::shared_ptr<engine::Button>& other) const { return button.lock() == other; }
    /// Until then it comes to its place: that it moves is no change, as it can be seen already.
    void arrives(double when) { there = when; }
    /// Notes whether the button has changed.
    void look();
    /// Something else stands in front of it.
    void forget() { seen = false; }
    /// A thumb that has tapped there would hit it.
    bool isUnder(engine::Point tap) const;
    /// No coins and no money, but an event's tickets or dice, say: they stand on its part `price`.
    bool takesGoods() const;
    /// The player has brought it up with a tap there, and looked at it since.
    void expected(engine::Point tap);
    /// Answers a press, with its sound (or null). Where that is refused, the button shakes its head instead.
    void press(const std::function<void()>& what, const char* sound);

    /// Whether the press that is being answered came too soon to cost anything.
    static bool tooSoon();
    /// This was bought, and players like to buy several: one tap a second does.
    static void mayGoOn();
    /// From now on all buttons have to stand still anew: a lesson lay over them, or one has just sold what nobody wants
    /// twice.
    static void lookAnew();

private:
    double counts() const;
    void shake();
    std::weak_ptr<engine::Button> button;
    std::weak_ptr<engine::Node> whole;
    engine::Point place;
    std::string words;
    long long price = 0;
    double there = 0;  // in its place
    double since = 0;  // it has looked like this
    double rests = 0;  // until then: it has just been asked for coins or money
    double shaken = 0; // until then
    bool seen = false;
    bool sells = false; // for coins or money
};
