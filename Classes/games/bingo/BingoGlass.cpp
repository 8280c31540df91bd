#include "games/bingo/BingoGlass.h"

#include <algorithm>
#include <numbers>

#include "engine/core/Action.h"
#include "engine/core/Log.h"
#include "engine/graphics/Sprite.h"
#include "engine/layout/Layout.h"
#include "games/bingo/Bingo.h"
#include "made/names/bingo.h"
#include "made/names/parts.h"
#include "shell/Find.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

constexpr Point pull{0, -700};
constexpr World::Stuff ballStuff{.bounce = 0.45f, .friction = 0.1f}, glassStuff{.bounce = 0.3f, .friction = 0};
constexpr float ballRadius = 21, small = 0.46f;

/// Straight up from the middle, then turned like a clock's hand.
Point around(float length, float degrees) {
    const float turn = degrees * std::numbers::pi_v<float> / 180;
    return {length * std::sin(turn), length * std::cos(turn)};
}

} // namespace

int rangeOf(int number) {
    return (number - 1) / (bingo::highest / bingo::side);
}

NodePtr bingoBall(int number) {
    const auto ball = layout::load(PartName(res::bingo_ball));
    find<Sprite>(ball, res::picture)->setPicture(format("bingo/ball_%d.png", rangeOf(number) + 1));
    setTextFloor(find<Text>(ball, res::picture, "Text"), std::to_string(number));
    return ball;
}

bool BingoGlass::init(float itsRadius) {
    radius = itsRadius;
    everyFrame([this](Seconds dt) { move(dt); });
    return true;
}

float BingoGlass::wind() {
    return std::uniform_real_distribution<float>()(gusts);
}

void BingoGlass::makeGlass() {
    constexpr int walls = 24;
    constexpr float thick = 30;
    world = std::make_unique<World>(pull);
    for (int i = 0; i < walls; i++) {
        const float turn = 360.f / walls * float(i);
        const int wall = world->add(World::stays, around(radius + thick / 2, turn), turn);
        world->addBox(wall, {radius * 0.4f, thick}, glassStuff);
    }
}

void BingoGlass::put(Ball& ball, const World::Motion& as) {
    ball.thing = world->add(World::falls, as.place, as.turn);
    world->addCircle(ball.thing, ballRadius, ballStuff);
    world->push(ball.thing, as.speed, as.spin);
}

void BingoGlass::hold(const std::vector<int>& numbers) {
    constexpr Seconds settles = 1;
    const bool first = balls.empty();
    const auto before = std::exchange(balls, {});
    const auto old = std::exchange(world, nullptr);
    makeGlass();
    for (const int number : numbers) {
        const auto known = std::ranges::find(before, number, &Ball::number);
        const bool stays = known != before.end();
        Ball ball{number, 0, stays ? known->node : bingoBall(number)};
        put(ball, stays ? old->at(known->thing) : World::Motion{.place = around(radius * 0.7f * wind(), 360 * wind())});
        if (!stays) {
            ball.node->setScale(first ? small : 0);
            ball.node->run(scaleTo(0.3f, small));
            add(ball.node);
        }
        balls.push_back(ball);
    }
    for (const Ball& ball : before)
        if (std::ranges::find(numbers, ball.number) == numbers.end()) ball.node->remove();
    for (Seconds time = 0; first && time < settles; time += World::step) world->moveOn();
    show();
}

/// The air comes from below, now more from one side, now from the other.
void BingoGlass::move(Seconds dt) {
    constexpr float hard = 620, aside = 380;
    constexpr Seconds most = 0.1f; // after a long frame the balls needn't catch up
    if (!world) return;
    for (due = std::min(due + dt, most); due >= World::step; due -= World::step) {
        for (const Ball& ball : balls) {
            if (!blows || world->at(ball.thing).place.y > -radius * 0.35f || wind() > 0.12f) continue;
            world->push(ball.thing, {aside * (2 * wind() - 1), hard * (0.6f + 0.4f * wind())}, 720 * (wind() - 0.5f));
        }
        world->moveOn();
    }
    show();
}

void BingoGlass::show() const {
    for (const Ball& ball : balls) {
        const auto [place, turn, speed, spin] = world->at(ball.thing);
        ball.node->setPosition(place);
        ball.node->setRotation(turn);
    }
}
