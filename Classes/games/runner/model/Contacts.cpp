#include "games/runner/model/Contacts.h"

#include <algorithm>

using engine::Point;

namespace {

constexpr float itemLasts = 10; // seconds

// ---- From where. A touch counts as one from above when it points down that steeply, in thousandths.
using From = bool (*)(Point direction);
template <int steep>
constexpr From above = [](Point direction) { return direction.y <= -steep / 1000.f; };
constexpr From anywhere = [](Point) { return true; };
constexpr From ahead = [](Point direction) { return direction.x > 0.001f; };
constexpr From notFromBelow = [](Point direction) { return direction.y < 0.9f; };

constexpr bool solid = true, passes = false;

struct Rule {
    RunKind touched;
    From from;
    bool isSolid;
    void (*then)(Run&, RunThing&);
};

// The first row that fits decides. Without one the panda passes, and nothing happens.
using enum RunKind;
constexpr Rule rules[] = {
    {ground, above<980>, solid, Contacts::lands},
    {ground, anywhere, solid, Contacts::nothing},
    {cloud, above<990>, solid, Contacts::landsOnCloud},
    {plank, above<800>, solid, Contacts::crosses},
    {mud, anywhere, passes, Contacts::slows},

    {box, above<900>, solid, Contacts::runsOn},
    {box, notFromBelow, passes, Contacts::bursts},
    {cask, anywhere, passes, Contacts::bursts},
    {stump, above<999>, solid, Contacts::runsOn},
    {stump, ahead, passes, Contacts::trips},
    {stone, ahead, solid, Contacts::trips},
    {stone, anywhere, solid, Contacts::nothing},

    {rolling, anywhere, passes, Contacts::trips},
    {fish, anywhere, passes, Contacts::trips},
    {snake, above<999>, solid, Contacts::stomps},
    {snake, anywhere, passes, Contacts::trips},
    {lady, above<999>, solid, Contacts::stomps},
    {lady, anywhere, passes, Contacts::trips},
    {dinosaur, above<999>, solid, Contacts::stomps},
    {dinosaur, anywhere, passes, Contacts::trips},

    {mushroom, above<800>, solid, Contacts::bounces},
    {fountain, above<800>, solid, Contacts::springs},
    {turtle, above<999>, solid, Contacts::rides},
    {bell, anywhere, passes, Contacts::grabs},

    {banana, anywhere, passes, Contacts::picks},
    {bunch, anywhere, passes, Contacts::scatters},
    {shield, anywhere, passes, Contacts::takesShield},
    {magnet, anywhere, passes, Contacts::takesMagnet},
    {bird, anywhere, passes, Contacts::takesBird},
};

} // namespace

void Contacts::begin(Run& run, RunThing& thing, Point direction) {
    const auto rule =
        std::ranges::find_if(rules, [&](const Rule& one) { return one.touched == thing.kind && one.from(direction); });
    if (rule == std::end(rules)) return;
    thing.solid = rule->isSolid;
    rule->then(run, thing);
}

void Contacts::goOn(Run& run, RunThing& thing, Point direction) {
    if (thing.kind == ground && above<980>(direction) && run.speed <= 0) lands(run, thing);
}

// ---- To stand on

/// Back to running; what has fallen stays down.
void Contacts::settle(Run& run, const RunThing& thing) {
    if (run.over() || run.state == Run::running) return;
    run.state = Run::running;
    run.runningTime = 0;
    run.landings++;
    run.tell(RunNews::lands, &thing);
}

void Contacts::lands(Run& run, RunThing& thing) {
    constexpr float rises = 1; // a bird is not caught by the ground that it starts from
    if (run.state == Run::riding && run.ride > itemLasts - rises) return;
    settle(run, thing);
}

void Contacts::landsOnCloud(Run& run, RunThing& thing) {
    if (run.state != Run::dropping) return lands(run, thing);
    run.state = Run::falling;
    thing.solid = false;
}

void Contacts::runsOn(Run& run, RunThing& thing) {
    if (run.state != Run::riding) settle(run, thing);
}

void Contacts::crosses(Run& run, RunThing& thing) {
    runsOn(run, thing);
    run.tell(RunNews::gives, &thing);
}

void Contacts::slows(Run& run, RunThing& thing) {
    run.slow = true;
    run.tell(RunNews::slows, &thing);
}

// ---- In the way

void Contacts::bursts(Run& run, RunThing& thing) {
    thing.gone = true;
    run.tell(RunNews::bursts, &thing);
}

void Contacts::trips(Run& run, RunThing& thing) {
    if (run.over()) return;
    if (run.shield > 0) {
        run.shield = 0;
        thing.solid = false;
        return run.tell(RunNews::shields, &thing);
    }
    run.state = Run::down;
    run.killer = int(&thing - run.things.data());
    run.tell(RunNews::falls, &thing);
}

void Contacts::stomps(Run& run, RunThing& thing) {
    constexpr float up = 900;
    thing.gone = true;
    run.throwUp(up);
    run.tell(RunNews::stomps, &thing);
}

// ---- What carries or throws

void Contacts::bounces(Run& run, RunThing& thing) {
    constexpr float up = 1402, afterDrop = 1682;
    run.remember(0);
    run.throwUp(run.state == Run::dropping ? afterDrop : up);
    run.tell(RunNews::bounces, &thing);
}

void Contacts::springs(Run& run, RunThing& thing) {
    constexpr float up = 900;
    run.throwUp(up);
    run.tell(RunNews::springs, &thing);
}

void Contacts::rides(Run& run, RunThing& thing) {
    run.state = Run::standing;
    run.landings++;
    if (thing.awake < 0) thing.awake = 0;
    run.tell(RunNews::rides, &thing);
}

void Contacts::grabs(Run& run, RunThing& thing) {
    constexpr float swings = 0.8f;
    thing.gone = true;
    run.state = Run::hanging;
    run.hangs = swings;
    run.tell(RunNews::grabs, &thing);
}

// ---- To pick up

void Contacts::picks(Run& run, RunThing& thing) {
    thing.gone = true;
    run.bananas++;
    run.tell(RunNews::picks, &thing);
}

void Contacts::scatters(Run& run, RunThing& bunch) {
    bunch.gone = true;
    for (RunThing& banana : run.things)
        if (banana.kind == loose && banana.home == bunch.x) banana.awake = 0;
    run.tell(RunNews::takes, &bunch);
}

void Contacts::takesShield(Run& run, RunThing& thing) {
    thing.gone = true;
    run.shield += itemLasts;
    run.tell(RunNews::takes, &thing);
}

void Contacts::takesMagnet(Run& run, RunThing& thing) {
    thing.gone = true;
    run.magnet += itemLasts;
    run.tell(RunNews::takes, &thing);
}

void Contacts::takesBird(Run& run, RunThing& thing) {
    constexpr float up = 700;
    thing.gone = true;
    run.state = Run::riding;
    run.ride = itemLasts;
    run.speed = up;
    run.tell(RunNews::takes, &thing);
}
