#include "shell/Leaves.h"

#include <algorithm>
#include <utility>

#include "engine/core/Action.h"
#include "engine/core/Stage.h"
#include "engine/graphics/Painter.h"
#include "engine/layout/Layout.h"
#include "shell/Find.h"

using namespace engine;

namespace {
constexpr Seconds closes = 0.25f;
}

void Leaves::hang() {
    for (const char* picture : {"leaves/middle.png", "leaves/edge.png", "leaves/leaf.png"}) pictures::keep(picture);
    Stage::get().setCurtain(create<Leaves>(), closes);
    const auto border = layout::load("shared/leaves.csb");
    border->setScale(1.5f); // as wide as a window may be
    border->setPosition(Stage::get().size().width / 2, Stage::get().size().height / 2);
    Stage::get().setBorder(border);
}

std::shared_ptr<Leaves> Leaves::pass(Node& scene, Way way) {
    constexpr int inFront = 2000;
    constexpr Seconds longest = 1;
    const auto wave = create<Leaves>();
    wave->ownTime = true;
    wave->way = way;
    Leaves* const its = wave.get();
    wave->everyFrame([its, waited = Seconds(0)](Seconds dt) mutable {
        const bool waits = its->passed >= closes && !its->ready && (waited += dt) < longest;
        if (!waits) its->passed += dt;
        if (its->passed >= Stage::fade) its->remove();
    });
    scene.add(wave, inFront);
    return wave;
}

bool Leaves::hasClosed() const {
    return passed >= closes;
}

Seconds Leaves::changingFor() const {
    return ownTime ? passed : Stage::get().changingFor();
}

bool Leaves::init() {
    const auto wave = layout::load("shared/leaves.csb");
    add(wave);
    panda = find(wave, "panda");
    return true;
}

void Leaves::lookOut(Seconds changing) const {
    constexpr Seconds patience = 0.15f, rises = 0.25f;
    const double now = Stage::get().time();
    if (changing < closes) shutSince = now;
    if (changing > closes) return; // it leaves with them
    const float out = std::clamp((float(now - shutSince) - patience) / rises, 0.f, 1.f);
    panda->setVisible(out > 0);
    panda->setScale(eased(Ease::backOut, out));
}

void Leaves::paint(Painter& painter, const Transform& parent, const Tint& tint) const {
    constexpr float half = 1070; // of the wave, to its last loose leaf
    const Size screen = Stage::get().size();
    const Seconds now = changingFor();
    const float away = (now - closes) / (now < closes ? closes : Stage::fade - closes); // -1 to 1
    lookOut(now);
    if (now >= closes) painter.readHidden();
    if (ownTime && way == Way::home && hasClosed() && std::exchange(looked, true) && !painter.waits()) ready = true;
    const bool home = ownTime ? way == Way::home : Stage::get().scene()->name() == "home";
    const float side = home ? -1 : 1;
    const Point at{screen.width / 2 + side * away * (half + screen.width / 2), screen.height / 2};
    Node::paint(painter, parent * Transform{side, 0, 0, 1, at.x, at.y}, tint);
}
