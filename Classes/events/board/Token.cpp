#include "events/board/Token.h"

using namespace engine;

void standAt(Node& node, Point place) {
    node.setPosition(place);
    node.setZ(int(-place.y));
}

void leap(Figure& token, Seconds lasts) {
    token.setSpeed(token.lasts("hops") / lasts);
    token.play("hops", false);
}

void rest(Figure& token) {
    token.setSpeed(1);
    token.play("rests", true);
}

void walk(Figure& token, const std::vector<Point>& way, Seconds each, Walk calls) {
    Steps steps;
    Point from = token.position();
    for (int step = 0; step < int(way.size()); step++) {
        const Point to = way[size_t(step)];
        const auto leaps = [&token, from, to, each] {
            token.setZ(int(-std::min(from.y, to.y)));
            token.setScale(to.x < from.x ? -1.f : 1.f, 1);
            leap(token, each);
        };
        const auto lands = [&token, to, step, arrives = calls.arrives] {
            standAt(token, to);
            if (arrives) arrives(step);
        };
        steps.insert(steps.end(), {call(leaps), moveTo(each, to), call(lands)});
        from = to;
    }
    steps.push_back(call([&token, ends = std::move(calls.ends)] {
        rest(token);
        if (ends) ends();
    }));
    token.run(sequence(std::move(steps)));
}
