#include "shell/Panda.h"

#include <memory>
#include <string_view>

#include "engine/core/Stage.h"
#include "engine/layout/Figure.h"
#include "engine/ui/Touch.h"
#include "shell/Show.h"

using namespace engine;

namespace {

bool isSeenOn(const Node& on, const Node& part) {
    for (const Node* node = &part; node && node->visible(); node = node->parent())
        if (node->parent() == &on) return true;
    return false;
}

/// Each panda that is to be seen on a node does this once, unless it has its hands full. Says whether there is any.
bool each(const Node& on, std::string_view clip) {
    bool any = false;
    for (Figure* figure : Figure::all()) {
        if (!figure->has("greets") || !isSeenOn(on, *figure)) continue;
        any = true;
        if (figure->usual() == "idle") figure->once(clip);
    }
    return any;
}

void all(std::string_view clip) {
    if (const Node* scene = Stage::get().scene()) each(*scene, clip);
}

} // namespace

/// Of many rewards in a row only the first one is cheered.
void panda::cheers() {
    constexpr double lasts = 1.5;
    static double last = -lasts;
    const double now = Stage::get().time();
    if (now >= last && now < last + lasts) return;
    last = now;
    all("cheers");
}

void panda::isSorry() {
    all("sorry");
}

bool panda::greets(const Node& on) {
    return each(on, "greets");
}

void panda::joins(Node& screen) {
    constexpr int patience = 9; // seconds
    if (!greets(screen)) return;
    const auto waited = std::make_shared<int>(0);
    const auto taps = [waited](const Touch&) {
        *waited = 0;
        return false;
    };
    screen.listen({.began = taps, .follows = true});
    screen.every(1, [waited, &screen](Seconds) {
        if (Show::plays(screen)) *waited = 0;
        if (++*waited % patience == 0) each(screen, "shows");
    });
}
