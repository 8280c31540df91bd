#include "shell/Thumb.h"

#include <algorithm>
#include <cctype>
#include <cmath>

#include "Young/Sound.h"
#include "engine/core/Stage.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Text.h"
#include "made/names/shell.h"
#include "shell/Find.h"

using namespace engine;

namespace {

constexpr double still = 1.2; // seconds: who taps once a second is in a hurry, too
constexpr double again = 0.9; // ... except with what one buys several of

struct Answer {
    Thumb* thumb = nullptr;
    bool fresh = false, refused = false;
};
Answer answer;        // of the press that is under way
double anew = -still; // all buttons count as new since then

/// Words and figures apart: a price that falls is no surprise.
struct Label {
    std::string words, figures;
    bool purse = false; // in coins or rubies

    bool isPrice() const { return !figures.empty() && (purse || words.find('$') != std::string::npos); }
    void read(const Node& node) {
        if (const auto* text = dynamic_cast<const Text*>(&node); text && text->shown())
            for (const char c : text->string()) (std::isdigit(static_cast<unsigned char>(c)) ? figures : words) += c;
        constexpr std::string_view signs[] = {"ui/coin.png", "hud/price.png", "items/ruby.png"};
        if (const auto* sign = dynamic_cast<const Sprite*>(&node); sign && sign->picture())
            purse |= std::ranges::count(signs, sign->picture()->name) > 0;
        for (const auto& child : node.children())
            if (child->visible() && child->name() != "tile") read(*child); // that is won, not paid
    }
};

} // namespace

void Thumb::look() {
    constexpr float moves = 6; // points; a button that calls or breathes stays where it is
    constexpr size_t longest = 12;
    const auto alive = button.lock();
    const auto all = whole.lock();
    if (!alive || !all || !alive->shown() || !alive->enabled()) return forget();
    const double now = Stage::get().time();
    if (now < shaken) return;
    const Point at = all->worldPoint({all->size().width / 2, all->size().height / 2});
    Label label;
    label.read(*all);
    const long long costs = label.figures.empty() ? 0 : std::stoll(label.figures.substr(0, longest));
    const bool moved = std::abs(at.x - place.x) >= moves || std::abs(at.y - place.y) >= moves;
    const bool same = seen && label.words == words && costs <= price && (!moved || now < there);
    if (moved) place = at;
    price = costs;
    sells = label.isPrice();
    if (!same) {
        seen = true;
        words = label.words;
        since = now;
    }
    alive->setAsleep(now < (sells ? counts() : rests));
}

/// A press may cost something from this time on.
double Thumb::counts() const {
    return std::max({since + still, rests, anew + still});
}

bool Thumb::isUnder(Point tap) const {
    constexpr float finger = 40; // points that it strays
    const auto alive = button.lock();
    if (!alive) return false;
    const Size size = alive->size();
    return Rect{-finger, -finger, size.width + 2 * finger, size.height + 2 * finger}.contains(alive->ownPoint(tap));
}

bool Thumb::takesGoods() const {
    const auto alive = button.lock();
    const auto amount = alive ? alive->child(PartName(res::price)) : nullptr;
    return amount && amount->visible() && !sells;
}

void Thumb::expected(Point tap) {
    look();
    if (seen && !isUnder(tap)) since = std::min(since, Stage::get().time() - still);
}

void Thumb::press(const std::function<void()>& what, const char* sound) {
    const auto alive = weak_from_this().lock(); // its popup may go in the call
    look();
    const Answer before = answer;
    answer = {.thumb = this, .fresh = Stage::get().time() < counts()};
    const bool doubtful = answer.fresh;
    if (sound && !doubtful) playSoundHelp(sound);
    what();
    const bool counted = !answer.refused;
    answer = before;
    if (!counted) return shake();
    if (sound && doubtful) playSoundHelp(sound);
}

/// As far as it can be seen beside a thumb.
void Thumb::shake() {
    constexpr Seconds swing = 0.07f;
    constexpr float far = 16;
    playSoundHelp(sounds::notYet);
    const auto pressed = button.lock();
    const double now = Stage::get().time();
    if (!pressed || !pressed->running() || now < shaken) return;
    shaken = now + 5 * swing;
    pressed->run(
        sequence({moveBy(swing / 2, {far, 0}), moveBy(swing, {-2 * far, 0}), moveBy(swing, {2 * far, 0}),
                  moveBy(swing, {-1.5f * far, 0}), moveBy(swing, {far, 0}), moveBy(swing / 2, {-far / 2, 0})}));
}

bool Thumb::tooSoon() {
    if (!answer.thumb) return false;
    // A thumb that goes on tapping hasn't read what stands there now.
    answer.thumb->rests = Stage::get().time() + still;
    return answer.refused = answer.fresh;
}

void Thumb::mayGoOn() {
    if (answer.thumb) answer.thumb->rests = Stage::get().time() + again;
}

void Thumb::lookAnew() {
    anew = Stage::get().time();
}
