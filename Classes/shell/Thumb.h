// A hurried thumb never pays. It taps where the last screen had its button, and finds another one there, or another
// price on the same one. So a press may cost coins or money only when its button has stood still for a second, with
// what it says now, or a higher price; and who was refused has to pause for half a second. Every popup watches its
// buttons; whoever takes coins or orders something asks:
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
    static constexpr engine::Seconds looks = 0.1f; // apart

    explicit Thumb(const std::shared_ptr<engine::Button>& watched) : button(watched) {}
    bool isFor(const std::shared_ptr<engine::Button>& other) const { return button.lock() == other; }
    /// Notes whether the button has changed.
    void look();
    /// Answers a press.
    void press(const std::function<void()>& what);

    /// Whether the press that is being answered came too soon to cost anything. Its button then shakes its head.
    static bool tooSoon();
    /// From now on all buttons have to stand still anew: a lesson lay over them, or one has just sold what nobody wants
    /// twice.
    static void lookAnew();

private:
    std::weak_ptr<engine::Button> button;
    engine::Point place;
    std::string words;
    long long price = 0;
    double since = 0; // it has looked like this
    bool seen = false;
};
