// Things with weight: they fall, roll and bounce, and push each other. Lengths are design points, y runs up, and turns
// are degrees clockwise, as everywhere.
//
//     World world({0, -900});
//     const int table = world.add(World::stays, {0, 0});
//     world.addBox(table, {400, 20}, {.bounce = 0.5f});
//     const int ball = world.add(World::falls, {0, 300});
//     world.addCircle(ball, 16, {});
//     while (world.at(ball).place.y > 40) world.moveOn();
//
// It moves on in steps of one length only, whatever a phone's frames are: the same things always fall in the same way.
// A fall can so be reckoned ahead, thousands of times faster than it is seen.
#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/core/Geometry.h"

namespace engine {

class World {
public:
    static constexpr Seconds step = 1 / 120.f;

    /// What pulls at everything that falls, in points a second, more each second.
    explicit World(Point pull);
    ~World();

    /// What stays, what is led along a path of its own and pushes others aside, and what answers to every force.
    enum Kind { stays, led, falls };
    /// A new thing, without any shape yet. Gives its number, from 0.
    int add(Kind, Point place, float turn = 0);

    struct Stuff {
        float bounce = 0; // 0: stays where it lands; 1: loses nothing. Of two that meet, the livelier one counts
        float friction = 0.2f;
    };
    // A thing may have several shapes, each around a point of its own.
    void addCircle(int thing, float radius, const Stuff&, Point middle = {});
    void addBox(int thing, Size, const Stuff&, Point middle = {});
    /// Convex, with 3 to 8 corners.
    void addShape(int thing, std::span<const Point> corners, const Stuff&);

    struct Motion {
        Point place;
        float turn = 0;
        Point speed;    // points a second
        float spin = 0; // degrees a second
    };
    Motion at(int thing) const;
    /// From now on it moves like this.
    void push(int thing, Point speed, float spin);
    /// Where something that is led will be after the next step.
    void lead(int thing, Point place, float turn);

    void moveOn(); // by one step
    /// Two things that have met in the last step, and how fast.
    struct Knock {
        int first, second;
        float speed;
    };
    const std::vector<Knock>& knocks() const;

private:
    struct Inside;
    std::unique_ptr<Inside> inside;
};

} // namespace engine
