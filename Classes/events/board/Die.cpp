#include "events/board/Die.h"

#include <algorithm>
#include <numbers>
#include <string>

#include "engine/graphics/Painter.h"

using namespace engine;

namespace {

constexpr float pi = std::numbers::pi_v<float>;
constexpr float roundness = 0.15f; // of its edges, in halves of its thickness

constexpr float radians(float degrees) {
    return degrees * pi / 180;
}

/// Each time a little differently, so that two dice never lie alike.
float yawOf(int faces, int face) {
    const float straight = faces == 6 ? 45.f : 0.f;
    return radians(straight + float(face * 37 % 25 - 12));
}

/// From the hand to the ground, and two bounces; in thicknesses of the die.
float heightAt(float part) {
    struct Bounce {
        float from, to, peak;
    };
    constexpr Bounce bounces[] = {{-0.3f, 0.34f, 2.4f}, {0.34f, 0.62f, 1.1f}, {0.62f, 0.78f, 0.35f}};
    for (const auto& [from, to, peak] : bounces) {
        if (part >= to) continue;
        const float way = (part - from) / (to - from);
        return 4 * peak * way * (1 - way);
    }
    return 0;
}

Tint mixed(const Tint& tint, Colour body, float light) {
    constexpr Tint shade{0.6f, 0.68f, 0.86f};
    const auto lit = [&](float dark, uint8_t own) { return (dark + (1 - dark) * light) * float(own) / 255; };
    return {tint.r * lit(shade.r, body.r), tint.g * lit(shade.g, body.g), tint.b * lit(shade.b, body.b), tint.a};
}

Transform middleOf(const Picture& picture, Size size) {
    return {
        size.width / picture.size.width, 0, 0, size.height / picture.size.height, -size.width / 2, -size.height / 2};
}

} // namespace

bool Die::init(const DieLook& itsLook, float size) {
    solid = &Solid::with(itsLook.faces);
    half = size / 2;
    edge = pictures::find("dice/edge.png");
    shadow = pictures::find("dice/shadow.png");
    wear(itsLook);
    show(1);
    return true;
}

void Die::wear(const DieLook& itsLook) {
    look = itsLook;
    pictures.clear();
    for (int face = 1; face <= look.faces; face++)
        pictures.push_back(pictures::find(look.pictures + std::to_string(face) + ".png"));
}

void Die::show(int face) {
    height = 0;
    turned = solid->toTop(face, yawOf(look.faces, face));
    seen = Turn::about({1, 0, 0}, radians(look.tilt)) * turned;
}

Seconds Die::roll(int face, Point from, Point to, std::function<void()> lies) {
    const Flight flight{face, from, to, yawOf(look.faces, face)};
    stopActions();
    move(flight, 0);
    run(sequence({follow(look.flies, 0, 1, [this, flight](float part) { move(flight, part); }),
                  call([this, face, lies = std::move(lies)] {
                      show(face);
                      if (lies) lies();
                  })}));
    return look.flies;
}

/// It rolls the way it flies, slower and slower, until its number lies on top.
void Die::move(const Flight& flight, float part) {
    constexpr float turns = 2.3f, lies = 0.94f;
    const Point way = flight.to - flight.from;
    const float gone = 1 - std::pow(1 - std::min(part / lies, 1.f), 1.8f), left = turns * 2 * pi * (1 - gone);
    setPosition(flight.from + way * gone);
    height = heightAt(part) * 2 * half;
    const float length = std::max(way.length(), 1.f);
    const Vector forward{way.x / length, 0, -way.y / length}, up{0, 1, 0};
    turned =
        Turn::about(up.cross(forward), -left) * Turn::about(up, 0.4f * left) * solid->toTop(flight.face, flight.yaw);
    seen = Turn::about({1, 0, 0}, radians(look.tilt)) * turned;
}

float Die::rest() const {
    float lowest = 0;
    for (const Vector& corner : solid->corners) lowest = std::min(lowest, turned(corner).y);
    return half * (roundness - lowest * (1 - roundness));
}

Point Die::onScreen(Vector own) const {
    const Vector there = seen(own);
    return {there.x * half, there.y * half};
}

float Die::light(Vector out) const {
    constexpr Vector sun{-0.43f, 0.78f, 0.45f};
    return std::clamp(0.35f + 0.75f * seen(out).dot(sun), 0.f, 1.f);
}

/// What lies in front is drawn first.
void Die::draw(Painter& painter, const Transform& world, const Tint& tint) const {
    const float slant = std::cos(radians(look.tilt));
    const float lifted = height * std::max(slant, 0.8f) + (rest() - half) * slant;
    const Transform body = world * Transform{.ty = lifted};
    for (size_t face = 0; face < pictures.size(); face++) drawFace(face, painter, body, tint);
    for (const auto& each : solid->edges) drawEdge(each, painter, body, tint);

    const float far = height / (2 * half), wide = half * (2.9f + 0.7f * far);
    const Size size{wide, wide * std::max(0.34f, 0.9f * (1 - slant))};
    const Point below{half * 0.22f, -half * (slant > 0.3f ? slant * 0.9f : 1.75f)};
    const float flat = slant > 0.3f ? 1 : 0.24f;
    Tint dark = tint;
    dark.a *= std::clamp(0.5f - 0.13f * far, 0.1f, 0.5f);
    painter.picture(*shadow, {0, 0, shadow->size.width, shadow->size.height},
                    world * Transform{.tx = below.x, .ty = below.y} * Transform{.d = flat} * middleOf(*shadow, size),
                    dark);
}

void Die::drawFace(size_t face, Painter& painter, const Transform& world, const Tint& tint) const {
    const auto& it = solid->faces[face];
    if (seen(it.out).z <= 0) return;
    const Point middle = onScreen(it.out), right = onScreen(it.right()), up = onScreen(it.up);
    const Picture& picture = *pictures[face];
    const Size size = picture.size;
    const float scale = solid->faceWidth / size.width;
    const Transform onFace{right.x * scale, right.y * scale, up.x * scale, up.y * scale, middle.x, middle.y};
    painter.picture(picture, {-size.width / 2, -size.height / 2, size.width, size.height}, world * onFace,
                    mixed(tint, white, light(it.out)));
}

/// A line with round ends, as thick as the die is rounded.
void Die::drawEdge(const Solid::Edge& it, Painter& painter, const Transform& world, const Tint& tint) const {
    const Vector one = solid->faces[size_t(it.faces[0])].out, other = solid->faces[size_t(it.faces[1])].out;
    if (std::max(seen(one).z, seen(other).z) <= 0) return;
    const Point from = onScreen(solid->corners[size_t(it.from)] * (1 - roundness));
    const Point way = onScreen(solid->corners[size_t(it.to)] * (1 - roundness)) - from;
    const float thick = edge->size.height, scale = 2 * roundness * half / thick;
    const float length = std::max(way.length(), 0.01f);
    const Transform along{way.x / length * scale,
                          way.y / length * scale,
                          -way.y / length * scale,
                          way.x / length * scale,
                          from.x,
                          from.y};
    const Vector between = (one + other) * (1 / std::sqrt((one + other).dot(one + other)));
    painter.picture(*edge, {-thick / 2, -thick / 2, length / scale + thick, thick}, world * along,
                    mixed(tint, look.body, light(between)));
}
