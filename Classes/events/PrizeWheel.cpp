#include "events/PrizeWheel.h"

#include <cmath>

#include "Young/Effects.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "shell/Find.h"
#include "shell/Panda.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

constexpr float around = 360;
constexpr const char* clicks = "clicks";

} // namespace

bool PrizeWheel::init(const NodePtr& drawn) {
    disc = find(drawn, res::disc);
    marker = find(drawn, res::marker);
    pointer = find(drawn, res::pointer);
    return true;
}

void PrizeWheel::turnTo(int field, Seconds takes) {
    const float degrees = float(apart * field);
    if (takes > 0)
        disc->run(rotateTo(takes, degrees));
    else
        disc->setRotation(degrees);
}

void PrizeWheel::spin(int field, Seconds takes, std::function<void()> stopped) {
    constexpr float rounds = 12;
    setShining(false);
    const float way = rounds * around + float(apart * field) - disc->rotation();
    disc->run(ease(Ease::sineOut, ease(Ease::sineOut, rotateBy(takes, way))));
    everyFrame([this](Seconds) { click(); }, clicks);
    after(takes, [this, field, stopped = std::move(stopped)] {
        constexpr int frames = 90;
        stopTick(clicks);
        disc->stopActions();
        turnTo(field);
        pointer->setRotation(0);
        setShining(true);
        panda::cheers();
        showOneShotLayout(*parent(), PartName(res::wheel_burst), marker->position(), frames, 0);
        stopped();
    });
}

void PrizeWheel::setShining(bool on) {
    marker->setVisible(on);
}

/// The pointer springs back from each border between two fields.
void PrizeWheel::click() {
    constexpr float bent = 14, springs = 0.8f;
    const int field = int(std::floor(disc->rotation() / float(apart) + 0.5f));
    pointer->setRotation(field == passed ? pointer->rotation() * springs : -bent);
    passed = field;
}

void makeRoomBesideWheel(const NodePtr& panel) {
    const float lacking = float(layoutShift());
    if (lacking >= 0) return;
    for (const int name : {res::wheel_place, res::countdown}) {
        const auto part = find(panel, name);
        part->setPosition(part->position() + Point{lacking / 2, 0});
    }
}
