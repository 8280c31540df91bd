#include "engine/core/Stage.h"

#include <utility>

#include "engine/core/Scheduler.h"
#include "engine/graphics/Painter.h"
#include "engine/store/Store.h"
#include "engine/ui/Touch.h"

namespace engine {

Stage& Stage::get() {
    static Stage& one = *new Stage; // never ends: other threads may bring something while the process does
    return one;
}

Rect Stage::shownIn(Size window) const {
    constexpr float unseen = 1.05f; // nobody sees that a screen is stretched so little
    const float across = window.width / size_.width, up = window.height / size_.height, perPoint = std::min(across, up);
    if (std::max(across, up) <= perPoint * unseen) return {0, 0, size_.width, size_.height};
    const auto before = [perPoint](float whole, float own) { // in whole pixels, or the letters would blur
        return -std::floor((whole - own * perPoint) / 2) / perPoint;
    };
    return {before(window.width, size_.width), before(window.height, size_.height), window.width / perPoint,
            window.height / perPoint};
}

void Stage::replace(const NodePtr& scene) {
    if (leaving) { // a second change during a fade: what was leaving has left
        leaving->setRunning(false);
        leaving = nullptr;
    }
    Touches::get().cancelAll();
    if (running) {
        leaving = running;
        fadeLeft = fade;
        waited = 0;
        open = false;
        fresh = true;
    }
    running = scene;
    scene->setRunning(true);
}

void Stage::setCurtain(NodePtr node, Seconds closes) {
    curtain = std::move(node);
    curtainCloses = closes;
}

void Stage::clear() {
    if (leaving) leaving->setRunning(false);
    leaving = curtain = border = nullptr;
    if (const auto gone = std::exchange(running, nullptr)) gone->setRunning(false);
    Touches::get().cancelAll();
}

void Stage::deliver() {
    std::vector<std::function<void()>> now;
    {
        const std::lock_guard guard(lock);
        now.swap(brought);
    }
    for (const auto& call : now) call();
}

void Stage::frame(Seconds dt) {
    deliver();
    const bool counts = !std::exchange(fresh, false);
    time_ += dt;
    Touches::get().tell(scene(), changing());
    Scheduler::get().step(dt);
    if (counts && !fresh && leaving && (fadeLeft -= dt) + waited <= 0) {
        const auto gone = std::move(leaving);
        leaving = nullptr;
        gone->setRunning(false);
    }
    deliver();
    Store::get().commit();
}

Seconds Stage::changingFor() const {
    const Seconds now = fade - fadeLeft;
    return open ? now - waited : std::min(now, curtainCloses);
}

void Stage::paint(Painter& painter) const {
    // Nothing is shown before its pictures are there.
    const bool waits = painter.waits();
    constexpr double longest = 1;
    const Seconds shut = fade - fadeLeft - curtainCloses;
    if (!open && shut > 0) {
        open = !waits || shut > longest;
        if (!open) waited = shut;
    }
    if (blank && waits && time_ < longest) return;
    blank = false;

    const Transform whole;
    if (leaving && curtain) {
        curtain->paint(painter, whole, {});
        (changingFor() < curtainCloses ? leaving : running)->paint(painter, whole, {});
    } else {
        if (leaving) leaving->paint(painter, whole, {1, 1, 1, 1 - changingFor() / fade});
        if (scene()) scene()->paint(painter, whole, {});
    }
    if (border && painter.showsMore()) border->paint(painter, whole, {});
}

void Stage::later(std::function<void()> call) {
    const std::lock_guard guard(lock);
    brought.push_back(std::move(call));
}

} // namespace engine
