/*
 * Runs a Box2D world, which reckons in metres and counter-clockwise radians, behind calls that
 * speak in points and clockwise degrees. A thing is a body, and its number is its index in a list
 * that only grows; the body carries that number too, so that a contact can tell who met. Contacts
 * are gathered while moveOn() runs and can be read until the next step empties the list.
 */
#include "engine/physics/World.h"

#include <box2d/box2d.h>

#include <numbers>

namespace engine {

namespace {

// The solver is at its best with things of about a metre.
constexpr float metre = 50;
// Multiplied by on the way in, divided by on the way out: 90 degrees become about -1.57, then 90
// again.
constexpr float radians = -std::numbers::pi_v<float> / 180; // clockwise

b2Vec2 inside(Point p) {
    return {p.x / metre, p.y / metre};
}
Point outside(b2Vec2 v) {
    return {v.x * metre, v.y * metre};
}
int numberOf(b2Fixture* shape) {
    return int(shape->GetBody()->GetUserData().pointer);
}

} // namespace

struct World::Inside : b2ContactListener {
    explicit Inside(Point pull) : world(engine::inside(pull)) { world.SetContactListener(this); }

    void BeginContact(b2Contact* contact) override {
        b2WorldManifold touch;
        contact->GetWorldManifold(&touch);
        b2Fixture *const one = contact->GetFixtureA(), *const other = contact->GetFixtureB();
        const auto speed = [&](b2Fixture* shape) {
            return shape->GetBody()->GetLinearVelocityFromWorldPoint(touch.points[0]);
        };
        // The normal points from the first to the second, so this is positive when they close in.
        // Box2D calls before it solves the contact: this is the speed of the impact, not of the
        // rebound. 6 metres a second are noted as 300 points.
        const float meets = b2Dot(speed(one) - speed(other), touch.normal);
        knocks.push_back({numberOf(one), numberOf(other), std::max(meets, 0.f) * metre});
    }
    void addShape(int thing, const b2Shape& shape, const Stuff& stuff) {
        b2FixtureDef its;
        its.shape = &shape;
        its.density = 1;
        its.restitution = stuff.bounce;
        its.friction = stuff.friction;
        things[size_t(thing)]->CreateFixture(&its);
    }

    b2World world;
    std::vector<b2Body*> things;
    std::vector<Knock> knocks;
};

World::World(Point pull) : inside(std::make_unique<Inside>(pull)) {}
World::~World() = default;

int World::add(Kind kind, Point place, float turn) {
    // Indexed by Kind, so both must keep the same order.
    constexpr b2BodyType types[] = {b2_staticBody, b2_kinematicBody, b2_dynamicBody};
    b2BodyDef its;
    its.type = types[kind];
    its.position = engine::inside(place);
    its.angle = turn * radians;
    its.bullet = kind == falls;
    its.userData.pointer = inside->things.size();
    inside->things.push_back(inside->world.CreateBody(&its));
    return int(inside->things.size()) - 1;
}

void World::addCircle(int thing, float radius, const Stuff& stuff, Point middle) {
    b2CircleShape circle;
    circle.m_radius = radius / metre;
    circle.m_p = engine::inside(middle);
    inside->addShape(thing, circle, stuff);
}

void World::addBox(int thing, Size size, const Stuff& stuff, Point middle) {
    b2PolygonShape box;
    // Box2D wants half of each side: 400 by 20 points become 4 and 0.2 metres.
    box.SetAsBox(size.width / 2 / metre, size.height / 2 / metre, engine::inside(middle), 0);
    inside->addShape(thing, box, stuff);
}

void World::addShape(int thing, std::span<const Point> corners, const Stuff& stuff) {
    b2Vec2 points[b2_maxPolygonVertices];
    const size_t count = std::min(corners.size(), std::size(points));
    std::transform(corners.begin(), corners.begin() + std::ptrdiff_t(count), points, engine::inside);
    b2PolygonShape shape;
    shape.Set(points, int(count));
    inside->addShape(thing, shape, stuff);
}

World::Motion World::at(int thing) const {
    const b2Body& body = *inside->things[size_t(thing)];
    return {outside(body.GetPosition()), body.GetAngle() / radians, outside(body.GetLinearVelocity()),
            body.GetAngularVelocity() / radians};
}

void World::push(int thing, Point speed, float spin) {
    b2Body& body = *inside->things[size_t(thing)];
    body.SetLinearVelocity(engine::inside(speed));
    body.SetAngularVelocity(spin * radians);
}

void World::lead(int thing, Point place, float turn) {
    const Motion now = at(thing);
    // The speed that covers the way in one step: 2 points ahead make 240 a second. It stays set
    // afterwards, so lead again before each step. Turns aren't shortened: from 350 to 10 goes back
    // by 340.
    push(thing, (place - now.place) * (1 / step), (turn - now.turn) / step);
}

void World::moveOn() {
    constexpr int speeds = 8, places = 3; // rounds of the solver
    // Has to come first, as the listener fills the list during Step().
    inside->knocks.clear();
    inside->world.Step(step, speeds, places);
}

const std::vector<World::Knock>& World::knocks() const {
    return inside->knocks;
}

} // namespace engine
