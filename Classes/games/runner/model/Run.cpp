#include "games/runner/model/Run.h"

#include <algorithm>

#include "games/runner/model/Contacts.h"

using engine::Point;

namespace {

constexpr float gravity = 2940, wakeLine = 1060, catchUp = 90, glide = -90;
constexpr float top = 590; // for the bird: its rider is still in sight

bool walks(RunKind kind) {
    return kind == RunKind::snake || kind == RunKind::lady || kind == RunKind::dinosaur;
}

bool overlap(const RunThing& one, const RunThing& other) {
    return std::abs(one.x - other.x) < one.halfWidth + other.halfWidth &&
           std::abs(one.y - other.y) < one.halfHeight + other.halfHeight;
}

} // namespace

Run::Run(RunLevel level, float width) : things(std::move(level.things)), goal(level.goal), screenWidth(width) {}

void Run::goOnAfter(const Run& lost) {
    constexpr float drop = 70, protects = 2.3f;
    bananas = lost.bananas;
    places = lost.places;
    const RunPlace from = places.back();
    if (places.size() > 1) places.pop_back();
    scroll = from.scroll;
    x = from.x;
    y = from.y + drop;
    speed = 0;
    state = jumping;
    shield = protects;
}

float Run::progress() const {
    const float scrolled = scroll / goal;
    if (!goalInSight) return std::clamp(scrolled, 0.f, 1.f);
    return scrolled + (1 - scrolled) * std::clamp((x - place) / (screenWidth - 200 - place), 0.f, 1.f);
}

void Run::tell(RunNews::What what, const RunThing* thing) {
    if (news) news->push_back({what, thing ? int(thing - things.data()) : -1});
}

/// A bought try begins a little before this place.
void Run::remember(float further) {
    constexpr float lowest = 146; // whoever stands lower stands in the water
    places.push_back({scroll + further - runUp, x, std::max(y, lowest)});
}

void Run::throwUp(float with) {
    state = jumping;
    speed = with;
    tell(RunNews::letsGo);
}

// ---- The player's finger

void Run::press() {
    constexpr float jump = 990, wings = 700;
    touching = true;
    touchStart = float(time);
    if (onFeet() && !atGoal()) {
        state = jumping;
        speed = jump;
        tell(RunNews::jumps);
    } else if (state == riding) {
        speed = wings;
        tell(RunNews::flaps);
    }
}

void Run::swipeDown() {
    constexpr float hop = 200;
    if (state != jumping && state != falling && state != gliding) return;
    state = dropping;
    speed = hop;
    tell(RunNews::drops);
}

// ---- A step

void Run::pass(engine::Seconds frame) {
    constexpr double longest = 0.1, rounding = 1e-5; // after a hitch the run goes on where the player saw it last
    owed += std::min(double(frame), longest);
    for (; owed > step - rounding; owed -= step) moveOn();
    owed = std::max(owed, 0.0);
}

void Run::moveOn() {
    time += step;
    if (!over()) {
        scrollOn();
        for (RunThing& thing : things) {
            if (thing.left > scroll + wakeLine + 600) break;
            if (!thing.gone) move(thing);
        }
        wait();
    }
    fly();
    touchAll();
    if (over()) return;
    if (y - radius < RunLevel::water) {
        state = down;
        tell(RunNews::splashes);
    } else if (x < -radius) { // an edge has held it back
        state = down;
        tell(RunNews::falls);
    }
}

void Run::scrollOn() {
    if (!goalInSight) {
        const float next = scroll + pace / (slow ? 3 : 1) * step;
        goalInSight = goal - next < screenWidth - 200;
        if (!goalInSight) scroll = next;
        if (x < place) x = std::min(place, x + catchUp * step);
        return;
    }
    x += pace * step;
    if (x < screenWidth - 200) return;
    state = finished;
    tell(RunNews::arrives);
}

/// What ends or begins with time.
void Run::wait() {
    constexpr float letsGoWith = 600, leavesBirdWith = 700, settled = 0.5f;
    constexpr int back = 251;
    shield = std::max(0.f, shield - step);
    magnet = std::max(0.f, magnet - step);
    if (state == riding && (ride -= step) <= 0) throwUp(leavesBirdWith);
    if (state == hanging && (hangs -= step) <= 0) throwUp(letsGoWith);
    if (state != running || inTheAir()) {
        runningTime = 0;
        remembered = false;
    } else if ((runningTime += step) > settled && !remembered) {
        remembered = true;
        remember(float(slow ? back / 3 : back));
    }
}

void Run::fly() {
    constexpr float holds = 0.1f, opens = -20, falls = -500;
    unsupported += step;
    if (state == hanging) {
        speed = 0;
        return;
    }
    const bool held = touching && float(time) - touchStart > holds && state != dropping && !over();
    if (held && (state == jumping || state == falling) && speed < opens) {
        state = gliding;
        tell(RunNews::glides);
    }
    if (!held && (state == jumping || state == gliding) && speed < falls) state = falling;

    const float before = held ? std::max(speed, glide) : speed;
    speed = before - gravity * step;
    if (held) speed = std::max(speed, glide);
    y += (before + speed) / 2 * step;
    if (state == riding && y > top) {
        y = top;
        speed = std::min(speed, 0.f);
    }
}

// ---- Touching

void Run::touchAll() {
    const auto isNear = [this](const RunThing& thing) {
        return std::abs(thing.x - at()) < thing.halfWidth + radius && std::abs(thing.y - y) < thing.halfHeight + radius;
    };
    for (RunThing& thing : things) {
        if (thing.left > at() + 500) break;
        if (thing.gone || thing.kind == RunKind::loose || thing.kind == RunKind::ashore) continue;
        if (over() && thing.kind > RunKind::plank) continue; // it only comes to rest
        if (magnet > 0 && thing.kind == RunKind::banana) pull(thing);
        if (thing.gone) continue;
        if (thing.touched || isNear(thing)) touch(thing);
    }
}

void Run::touch(RunThing& thing) {
    const Point body{at(), y}, middle{thing.x, thing.y};
    Point towards = middle - body;
    float reach = thing.halfWidth;
    if (!thing.round) {
        reach = 0;
        towards = Point{std::clamp(body.x, thing.x - thing.halfWidth, thing.right()),
                        std::clamp(body.y, thing.y - thing.halfHeight, thing.top())} -
                  body;
        if (towards == Point{}) { // deep inside: out by the side from which it came
            towards = {body.x < middle.x ? 1.f : -1.f, 0};
            reach = thing.halfWidth - std::abs(middle.x - body.x) + 1;
        }
    }
    const float apart = towards.length(), depth = radius + reach - apart;
    if (depth < 0) {
        if (thing.touched && thing.kind == RunKind::mud) {
            slow = false;
            tell(RunNews::speedsUp);
        }
        thing.touched = thing.solid = false;
        return;
    }
    const Point normal = apart > 0 ? towards * (1 / apart) : Point{0, -1};
    if (!thing.touched) {
        thing.touched = true;
        Contacts::begin(*this, thing, normal);
    } else if (thing.solid) {
        Contacts::goOn(*this, thing, normal);
    }
    if (thing.solid) push(thing, normal, depth);
}

void Run::push(const RunThing&, Point normal, float depth) {
    x -= normal.x * depth;
    y -= normal.y * depth;
    if (normal.y < -0.5f) unsupported = 0;
    const float into = speed * normal.y;
    if (into > 0) speed -= into * normal.y;
}

// ---- The things

void Run::move(RunThing& thing) {
    if (thing.right() < scroll - 400) {
        thing.gone = true;
        return;
    }
    if (thing.kind == RunKind::turtle) return swim(thing);
    if (thing.kind == RunKind::loose) {
        constexpr float flies = 1050;
        if (thing.awake >= 0 && (thing.awake += step) > (thing.x - thing.home) / flies) thing.kind = RunKind::banana;
        return;
    }
    if (thing.kind < RunKind::rolling || thing.kind > RunKind::dinosaur) return;
    if (thing.awake < 0) {
        if (thing.x - thing.halfWidth > scroll + wakeLine) return;
        thing.awake = 0;
        tell(RunNews::wakes, &thing);
    }
    thing.awake += step;
    if (walks(thing.kind)) return walk(thing);
    if (thing.kind == RunKind::rolling) return roll(thing);
    leap(thing);
}

void Run::leap(RunThing& thing) {
    constexpr float leaps = 1.16667f, high = 460, sinks = 100;
    const float passed = thing.awake - fishWaits, part = std::clamp(passed / leaps, 0.f, 1.f);
    if (passed >= 0 && passed < step) tell(RunNews::leaps, &thing);
    if (passed >= leaps && passed < leaps + step) tell(RunNews::dives, &thing);
    thing.y = thing.home + high * 4 * part * (1 - part) - sinks * part;
}

void Run::walk(RunThing& thing) {
    thing.x += float(thing.direction) * (thing.kind == RunKind::lady ? 60 : 100) * step;
    if (std::abs(thing.x - thing.home) > thing.range) thing.direction = thing.x > thing.home ? -1 : 1;
    for (const RunThing& other : things) {
        if (other.left > thing.right()) break;
        if (!other.gone && (other.kind == RunKind::box || other.kind == RunKind::cask) && overlap(other, thing))
            thing.direction = other.x > thing.x ? -1 : 1;
    }
}

void Run::roll(RunThing& thing) {
    constexpr float speeds = 500, lasts = 5, near = 12;
    if (thing.awake > lasts) return;
    thing.x -= speeds * step;
    bool carried = false;
    for (const RunThing& under : things) {
        if (under.left > thing.right()) break;
        carried |= (under.kind == RunKind::ground || under.kind == RunKind::cloud) &&
                   std::abs(under.x - thing.x) < under.halfWidth &&
                   std::abs(under.top() + thing.halfHeight - thing.y) < near;
    }
    thing.fall = carried ? 0 : thing.fall + gravity * step;
    thing.y -= thing.fall * step;
}

/// With the runner, up to the next bank.
void Run::swim(RunThing& thing) {
    constexpr float speeds = 502.49f;
    if (thing.awake < 0) return;
    thing.awake += step;
    thing.x += speeds * step;
    for (const RunThing& bank : things) {
        if (bank.left > thing.right()) break;
        if (bank.kind == RunKind::ground && bank.x > thing.x) thing.kind = RunKind::ashore;
    }
}

/// A banana in the magnet's field.
void Run::pull(RunThing& banana) {
    constexpr float field = 460;
    if (Point{banana.x - at(), banana.y - y}.length() > field) return;
    banana.gone = true;
    bananas++;
    tell(RunNews::pulls, &banana);
}
