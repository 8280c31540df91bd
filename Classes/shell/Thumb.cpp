#include "shell/Thumb.h"

#include <algorithm>
#include <cctype>
#include <cmath>

#include "engine/core/Stage.h"
#include "engine/ui/Text.h"

using namespace engine;

namespace {

constexpr double still = 1, rest = 0.5; // seconds

struct Answer {
    Thumb* thumb = nullptr;
    bool fresh = false, refused = false;
};
Answer answer;        // of the press that is under way
double anew = -still; // all buttons count as new since then

/// Words and figures apart: a price that falls is no surprise.
void read(const Node& node, std::string& words, std::string& figures) {
    if (const auto* text = dynamic_cast<const Text*>(&node); text && text->shown())
        for (const char c : text->string()) (std::isdigit(static_cast<unsigned char>(c)) ? figures : words) += c;
    for (const auto& child : node.children())
        if (child->visible()) read(*child, words, figures);
}

} // namespace

void Thumb::look() {
    constexpr float moves = 6; // points; a button that calls or breathes stays where it is
    constexpr size_t longest = 12;
    const auto alive = button.lock();
    if (!alive || !alive->shown()) {
        seen = false;
        return;
    }
    const Point at = alive->worldPoint({alive->size().width / 2, alive->size().height / 2});
    std::string says, figures;
    read(*alive, says, figures);
    const long long costs = figures.empty() ? 0 : std::stoll(figures.substr(0, longest));
    const bool same =
        seen && says == words && costs <= price && std::abs(at.x - place.x) < moves && std::abs(at.y - place.y) < moves;
    price = costs;
    if (same) return;
    seen = true;
    place = at;
    words = std::move(says);
    since = Stage::get().time();
}

void Thumb::press(const std::function<void()>& what) {
    const auto alive = weak_from_this().lock(); // its popup may go in the call
    look();
    const Answer before = answer;
    answer = {.thumb = this, .fresh = Stage::get().time() - std::max(since, anew) < still};
    const auto pressed = button.lock();
    what();
    const bool refused = answer.refused;
    answer = before;
    if (!refused || !pressed->running()) return;
    constexpr int shaking = 4711;
    pressed->stopAction(shaking);
    pressed->run(sequence({rotateTo(0.05f, 3), rotateTo(0.1f, -3), rotateTo(0.05f, 0)}), shaking);
}

bool Thumb::tooSoon() {
    if (!answer.thumb || !answer.fresh) return false;
    double& since = answer.thumb->since;
    since = std::max(since, Stage::get().time() - still + rest); // a thumb that goes on tapping hasn't read it yet
    return answer.refused = true;
}

void Thumb::lookAnew() {
    anew = Stage::get().time();
}
