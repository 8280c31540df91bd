#include "engine/core/Action.h"

#include <cassert>
#include <numbers>
#include <utility>

#include "engine/core/Node.h"

namespace engine {

bool Action::step(Node& node, Seconds dt) {
    elapsed += dt;
    const bool over = elapsed >= duration;
    at(node, over ? duration : elapsed);
    if (over) elapsed = 0;
    return !over;
}

float eased(Ease ease, float t) {
    constexpr float back = 1.70158f, backBoth = back * 1.525f;
    const auto inOut = [t](auto curve) { return t < 0.5f ? curve(2 * t) / 2 : 1 - curve(2 - 2 * t) / 2; };
    const auto cubic = [](float p) { return p * p * p; };
    const auto quart = [](float p) { return p * p * p * p; };
    const auto overshoot = [](float p, float by) { return p * p * ((by + 1) * p - by); };
    constexpr float half = std::numbers::pi_v<float> / 2;
    switch (ease) {
        case Ease::sineIn:
            return 1 - std::cos(t * half);
        case Ease::sineOut:
            return std::sin(t * half);
        case Ease::sineInOut:
            return (1 - std::cos(t * 2 * half)) / 2;
        case Ease::cubicIn:
            return cubic(t);
        case Ease::cubicOut:
            return 1 - cubic(1 - t);
        case Ease::cubicInOut:
            return inOut(cubic);
        case Ease::quartIn:
            return quart(t);
        case Ease::quartOut:
            return 1 - quart(1 - t);
        case Ease::quartInOut:
            return inOut(quart);
        case Ease::backIn:
            return overshoot(t, back);
        case Ease::backOut:
            return 1 - overshoot(1 - t, back);
        case Ease::backInOut:
            return inOut([&](float p) { return overshoot(p, backBoth); });
    }
    return t;
}

namespace {

// ---- at once

struct Once : Action {
    explicit Once(std::function<void(Node&)> w) : Action(0), what(std::move(w)) {}
    void at(Node& node, Seconds) override { what(node); }
    std::function<void(Node&)> what;
};

ActionPtr once(std::function<void(Node&)> what) {
    return std::make_shared<Once>(std::move(what));
}

// ---- over time

struct Wait : Action {
    using Action::Action;
    void at(Node&, Seconds) override {}
};

/// Changes a value of the node along a path. What others change meanwhile moves the beginning of the path along:
/// two relative moves add up, and a move to a point still ends exactly there.
template <auto get, auto set, class Path>
struct Change : Action {
    using Value = decltype(get(std::declval<const Node&>()));

    Change(Seconds s, Path p) : Action(s), path(std::move(p)) {}
    void start(Node& node) override { from = last = get(node); }
    void at(Node& node, Seconds time) override {
        const float part = duration > 0 ? time / duration : 1;
        const Value now = get(node);
        if (!(now == last)) from = from + (now - last);
        last = path(from, part);
        set(node, last);
    }

    const Path path; // from where it began, and which part of the time has gone, to where it is
    Value from{}, last{};
};

template <auto get, auto set, class Path>
ActionPtr change(Seconds seconds, Path path) {
    return std::make_shared<Change<get, set, Path>>(seconds, path);
}

Point mix(Point a, Point b, float part) {
    return part == 1 ? b : a + (b - a) * part;
}
float mix(float a, float b, float part) {
    return part == 1 ? b : a + (b - a) * part;
}

Point positionOf(const Node& n) {
    return n.position();
}
void putAt(Node& n, Point p) {
    n.setPosition(p);
}
Point scaleOf(const Node& n) {
    return n.scale();
}
void scaleAs(Node& n, Point s) {
    n.setScale(s.x, s.y);
}
Point skewOf(const Node& n) {
    return n.skew();
}
void skewAs(Node& n, Point s) {
    n.setSkew(s.x, s.y);
}
float rotationOf(const Node& n) {
    return n.rotation();
}
void turnTo(Node& n, float r) {
    n.setRotation(r);
}

template <auto get, auto set, class Value>
ActionPtr towards(Seconds seconds, Value end) {
    return change<get, set>(seconds, [end](Value from, float part) { return mix(from, end, part); });
}

Point arc(float height, int jumps, float part) {
    const float inJump = part == 1 ? 0 : std::fmod(part * float(jumps), 1.f);
    return {0, height * 4 * inJump * (1 - inJump)};
}

struct Fade : Action {
    Fade(Seconds s, int e) : Action(s), end(e) {}
    void start(Node& node) override { from = node.opacity(); }
    void at(Node& node, Seconds time) override {
        node.setOpacity(int(std::lround(mix(float(from), float(end), duration > 0 ? time / duration : 1))));
    }
    int end, from = 0;
};

struct Tinting : Action {
    Tinting(Seconds s, Colour c) : Action(s), end(c) {}
    void start(Node& node) override { from = node.colour(); }
    void at(Node& node, Seconds time) override {
        const float part = duration > 0 ? time / duration : 1;
        const auto one = [part](uint8_t a, uint8_t b) {
            return uint8_t(std::clamp(mix(float(a), float(b), part), 0.f, 255.f));
        };
        node.setColour({one(from.r, end.r), one(from.g, end.g), one(from.b, end.b)});
    }
    Colour from, end;
};

struct Follow : Action {
    Follow(Seconds s, float f, float t, std::function<void(float)> e) : Action(s), from(f), to(t), each(std::move(e)) {}
    void at(Node&, Seconds time) override { each(mix(from, to, duration > 0 ? time / duration : 1)); }
    float from, to;
    std::function<void(float)> each;
};

// ---- together

Seconds total(const Steps& steps) {
    Seconds sum = 0;
    for (const auto& s : steps) sum += s->duration;
    return sum;
}

Seconds longest(const Steps& steps) {
    Seconds most = 0;
    for (const auto& s : steps) most = std::max(most, s->duration);
    return most;
}

struct Sequence : Action {
    explicit Sequence(Steps s) : Action(total(s)), steps(std::move(s)) {}
    void start(Node&) override { next = 0, begun = ended = false, before = 0; }
    void at(Node& node, Seconds time) override {
        const bool last = time >= duration;
        while (next < steps.size()) {
            Action& step = *steps[next];
            if (!begun) step.start(node);
            begun = true;
            if (!last && time - before < step.duration) return step.at(node, std::max(0.f, time - before));
            // The step is left behind before it runs out: its call may end this sequence or begin it anew.
            before += step.duration;
            begun = false;
            next++;
            const size_t here = next;
            step.at(node, step.duration);
            if (ended || next != here) return;
        }
    }
    void stopped() override { ended = true; }
    Steps steps;
    size_t next = 0;
    bool begun = false, ended = false;
    Seconds before = 0; // when the current step began
};

struct Together : Action {
    explicit Together(Steps s) : Action(longest(s)), steps(std::move(s)), over(steps.size()) {}
    void start(Node& node) override {
        over.assign(steps.size(), false);
        ended = false;
        for (auto& s : steps) s->start(node);
    }
    void at(Node& node, Seconds time) override {
        for (size_t i = 0; i < steps.size() && !ended; i++) {
            if (over[i]) continue;
            over[i] = time >= steps[i]->duration;
            steps[i]->at(node, over[i] ? steps[i]->duration : time);
        }
    }
    void stopped() override {
        ended = true;
        for (auto& s : steps) s->stopped();
    }
    Steps steps;
    std::vector<bool> over;
    bool ended = false;
};

struct Repeat final : Action {
    Repeat(int n, ActionPtr a) : Action(n < 0 ? endless : a->duration * float(n)), times(n), inner(std::move(a)) {}
    void start(Node& node) override {
        round = 0;
        roundBegan = clock = 0;
        ended = false;
        inner->start(node);
    }
    void at(Node& node, Seconds time) override {
        const bool last = time >= duration;
        while (!ended) {
            if (!last && time - roundBegan < inner->duration) return inner->at(node, time - roundBegan);
            inner->at(node, inner->duration);
            round++;
            roundBegan += inner->duration;
            if (ended || (times >= 0 && round >= times)) return;
            inner->start(node);
            if (inner->duration <= 0 && times < 0) return; // a call repeated for ever comes once a frame
        }
    }
    /// A round that runs for ever is counted from its own beginning, or an evening would blur its timing.
    bool step(Node& node, Seconds dt) override {
        if (times >= 0) return Action::step(node, dt);
        clock += dt;
        at(node, clock);
        clock -= roundBegan;
        roundBegan = 0;
        return !ended;
    }
    void stopped() override {
        ended = true;
        inner->stopped();
    }
    int times; // below 0: for ever
    ActionPtr inner;
    int round = 0;
    Seconds roundBegan = 0, clock = 0;
    bool ended = false;
};

struct Easing : Action {
    Easing(Ease e, ActionPtr a) : Action(a->duration), curve(e), inner(std::move(a)) {}
    void start(Node& node) override { inner->start(node); }
    void at(Node& node, Seconds time) override {
        inner->at(node, time >= duration ? duration : eased(curve, time / duration) * duration);
    }
    void stopped() override { inner->stopped(); }
    Ease curve;
    ActionPtr inner;
};

} // namespace

ActionPtr call(std::function<void()> what) {
    return once([what = std::move(what)](Node&) { what(); });
}
ActionPtr show() {
    return once([](Node& n) { n.setVisible(true); });
}
ActionPtr hide() {
    return once([](Node& n) { n.setVisible(false); });
}
ActionPtr place(Point where) {
    return once([where](Node& n) { n.setPosition(where); });
}
ActionPtr removeSelf() {
    return once([](Node& n) { n.remove(); });
}

ActionPtr wait(Seconds s) {
    return std::make_shared<Wait>(std::max(0.f, s));
}

ActionPtr moveTo(Seconds s, Point end) {
    return towards<positionOf, putAt>(s, end);
}
ActionPtr moveBy(Seconds s, Point by) {
    return change<positionOf, putAt>(s, [by](Point from, float part) { return from + by * part; });
}
ActionPtr scaleTo(Seconds s, float x, float y) {
    return towards<scaleOf, scaleAs>(s, Point{x, y});
}
ActionPtr scaleTo(Seconds s, float both) {
    return scaleTo(s, both, both);
}
ActionPtr scaleBy(Seconds s, float x, float y) {
    return change<scaleOf, scaleAs>(s, [x, y](Point from, float part) {
        return Point{from.x * (1 + (x - 1) * part), from.y * (1 + (y - 1) * part)};
    });
}
ActionPtr scaleBy(Seconds s, float both) {
    return scaleBy(s, both, both);
}

ActionPtr rotateTo(Seconds s, float degrees) {
    return change<rotationOf, turnTo>(s, [degrees](float from, float part) {
        return part == 1 ? degrees : from + std::remainder(degrees - from, 360.f) * part;
    });
}
ActionPtr rotateBy(Seconds s, float degrees) {
    return change<rotationOf, turnTo>(s, [degrees](float from, float part) { return from + degrees * part; });
}
ActionPtr skewTo(Seconds s, float x, float y) {
    return towards<skewOf, skewAs>(s, Point{x, y});
}

ActionPtr fadeTo(Seconds s, uint8_t opacity) {
    return std::make_shared<Fade>(s, opacity);
}
ActionPtr fadeIn(Seconds s) {
    return fadeTo(s, 255);
}
ActionPtr fadeOut(Seconds s) {
    return fadeTo(s, 0);
}
ActionPtr tintTo(Seconds s, Colour c) {
    return std::make_shared<Tinting>(s, c);
}

ActionPtr jumpTo(Seconds s, Point end, float height, int jumps) {
    return change<positionOf, putAt>(
        s, [=](Point from, float part) { return mix(from, end, part) + arc(height, jumps, part); });
}
ActionPtr jumpBy(Seconds s, Point by, float height, int jumps) {
    return change<positionOf, putAt>(
        s, [=](Point from, float part) { return from + by * part + arc(height, jumps, part); });
}

ActionPtr bezierTo(Seconds s, Point c1, Point c2, Point end) {
    return change<positionOf, putAt>(s, [=](Point from, float t) {
        if (t == 1) return end;
        const float u = 1 - t;
        return from * (u * u * u) + c1 * (3 * u * u * t) + c2 * (3 * u * t * t) + end * (t * t * t);
    });
}

ActionPtr follow(Seconds s, float from, float to, std::function<void(float)> each) {
    return std::make_shared<Follow>(s, from, to, std::move(each));
}

ActionPtr sequence(Steps steps) {
    return std::make_shared<Sequence>(std::move(steps));
}
ActionPtr together(Steps steps) {
    return std::make_shared<Together>(std::move(steps));
}
ActionPtr repeat(int times, ActionPtr action) {
    return std::make_shared<Repeat>(std::max(0, times), std::move(action));
}
ActionPtr forever(ActionPtr action) {
    return std::make_shared<Repeat>(-1, std::move(action));
}
ActionPtr ease(Ease curve, ActionPtr action) {
    return std::make_shared<Easing>(curve, std::move(action));
}

} // namespace engine
