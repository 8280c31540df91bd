#include "games/jackpot/Fall.h"

#include "Young/Random.h"
#include "engine/core/Action.h"
#include "engine/physics/World.h"

using namespace engine;

namespace {

constexpr Point pull{0, -500};
// A lively ball: all that it meets throws it back, until a pocket has it.
constexpr World::Stuff ballStuff{.friction = 0.25f}, pegStuff{.bounce = 0.88f, .friction = 0.25f},
    floorStuff{.bounce = 0.1f, .friction = 0.8f};
constexpr Seconds longest = 30, settles = 0.5f;

/// There and back, again and again.
float thereAndBack(Ease how, Seconds time, Seconds takes) {
    const float ways = time / takes, part = ways - std::floor(ways);
    return eased(how, int(std::floor(ways)) % 2 ? 1 - part : part);
}

/// The machine with its parts, for one ball.
class Machine {
public:
    Machine(const FallTable& itsTable, Seconds begins) : table(itsTable), time(begins) {
        addPegs();
        addFrame();
        for (const auto& [at, size] : table.paddles) {
            const float end = size.height / 2;
            paddles.push_back(world.add(World::led, table.spinner.at, paddlesTurn(time)));
            world.addBox(paddles.back(), {size.width - size.height, size.height}, pegStuff, at);
            for (const float side : {-1.f, 1.f})
                world.addCircle(paddles.back(), end, pegStuff, at + Point{side * (size.width / 2 - end), 0});
        }
        spinner = world.add(World::led, table.spinner.at, spinnerTurn(time));
        world.addBox(spinner, table.spinner.size, pegStuff);
        addBall();
    }

    Fall run() {
        constexpr int steps = int(longest / World::step), patience = int(0.6f / World::step);
        constexpr float still = 12; // points a second
        int lies = 0;
        for (int end = steps, step = 0; step < end; step++) {
            const float speed = moveOn(step);
            if (fall.pocket < 0 && (fall.pocket = pocketAt(fall.way.back().at)) >= 0)
                end = step + int(settles / World::step);
            lies = speed < still && fall.pocket < 0 ? lies + 1 : 0;
            if (lies == patience) shake();
        }
        return std::move(fall);
    }

private:
    void addPegs() {
        for (const auto& [at, size] : table.pegs)
            world.addCircle(world.add(World::stays, at), size.width / 2, pegStuff); // from 0: peg by peg
    }
    void addFrame() {
        constexpr float thick = 40;
        const auto [width, height] = table.window;
        const int frame = world.add(World::stays, {0, 0});
        for (const float x : {-thick / 2, width + thick / 2})
            world.addBox(frame, {thick, height * 2}, pegStuff, {x, height / 2});
        world.addBox(frame, {width, thick}, pegStuff, {width / 2, height + thick / 2});
        for (const auto& [at, size] : table.teeth) {
            const float out = at.x < width / 2 ? size.width / 2 : -size.width / 2, half = size.height / 2;
            const Point corners[] = {at + Point{-out, half}, at + Point{-out, -half}, at + Point{out, 0}};
            world.addShape(frame, corners, pegStuff);
        }
        for (const auto& [at, size] : table.dividers) {
            world.addBox(frame, size, pegStuff, at);
            world.addCircle(frame, size.width / 2, pegStuff, at + Point{0, size.height / 2});
        }
        for (const auto& [at, size] : table.pockets)
            world.addBox(frame, {size.width, thick}, floorStuff, at - Point{0, (size.height + thick) / 2});
    }
    /// No two balls begin alike.
    void addBall() {
        constexpr int aside = 9, spins = 200;
        const auto any = [](int most) { return float(chance::below(2'000'001) - 1'000'000) / 1'000'000 * float(most); };
        ball = world.add(World::falls, table.ball.at + Point{any(aside), 0});
        world.addCircle(ball, table.ball.size.width / 2, ballStuff);
        world.push(ball, {any(aside), 0}, any(spins));
    }

    /// Gives the ball's speed.
    float moveOn(int step) {
        time += World::step;
        for (const int paddle : paddles) world.lead(paddle, table.spinner.at, paddlesTurn(time));
        world.lead(spinner, table.spinner.at, spinnerTurn(time));
        world.moveOn();
        for (const auto& [first, second, speed] : world.knocks()) {
            const int other = first == ball ? second : first;
            fall.knocks.push_back({float(step) * World::step, other < int(table.pegs.size()) ? other : -1, speed});
        }
        const auto now = world.at(ball);
        fall.way.push_back({now.place, now.turn});
        return now.speed.length();
    }
    int pocketAt(Point place) const {
        for (size_t i = 0; i < table.pockets.size(); i++) {
            const auto& [at, size] = table.pockets[i];
            if (Rect{at.x - size.width / 2, at.y - size.height / 2, size.width, size.height}.contains(place))
                return int(i);
        }
        return -1;
    }
    void shake() {
        constexpr Point up{160, 260};
        world.push(ball, {chance::percent(50) ? up.x : -up.x, up.y}, 0);
        fall.pushes++;
    }

    const FallTable& table;
    World world{pull};
    Seconds time;
    std::vector<int> paddles;
    int spinner = 0, ball = 0;
    Fall fall;
};

} // namespace

Seconds Fall::lasts() const {
    return float(way.size()) * World::step;
}
Fall::Moment Fall::at(Seconds time) const {
    const float steps = std::clamp(time / World::step, 0.f, float(way.size() - 1));
    const Moment &now = way[size_t(steps)], &next = way[std::min(size_t(steps) + 1, way.size() - 1)];
    const float part = steps - std::floor(steps);
    return {now.at + (next.at - now.at) * part, now.turn + (next.turn - now.turn) * part};
}

Fall fallThrough(const FallTable& table, Seconds begins) {
    return Machine(table, begins).run();
}

float paddlesTurn(Seconds time) {
    constexpr Seconds takes = 3.5f;
    return 180 * thereAndBack(Ease::cubicInOut, time, takes);
}
float spinnerTurn(Seconds time) {
    constexpr Seconds takes = 4;
    return 720 * thereAndBack(Ease::sineInOut, time, takes);
}
float cupPlace(Seconds time) {
    return 2 * thereAndBack(Ease::sineInOut, time, cupTakes) - 1;
}
