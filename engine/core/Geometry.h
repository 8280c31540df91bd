// Points, sizes and transforms. Lengths are design points: the screen is 720 high, x to the right, y up.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace engine {

using Seconds = float;

struct Point {
    float x = 0, y = 0;

    Point operator+(Point o) const { return {x + o.x, y + o.y}; }
    Point operator-(Point o) const { return {x - o.x, y - o.y}; }
    Point operator*(float f) const { return {x * f, y * f}; }
    Point& operator+=(Point o) { return *this = *this + o; }
    bool operator==(const Point&) const = default;
    float length() const { return std::sqrt(x * x + y * y); }
};

struct Size {
    float width = 0, height = 0;

    Size operator*(float f) const { return {width * f, height * f}; }
    bool operator==(const Size&) const = default;
};

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    bool contains(Point p) const { return p.x >= x && p.x <= x + width && p.y >= y && p.y <= y + height; }
    Point middle() const { return {x + width / 2, y + height / 2}; }
    bool operator==(const Rect&) const = default;
};

struct Colour {
    uint8_t r = 255, g = 255, b = 255;

    bool operator==(const Colour&) const = default;
    /// 0xRRGGBB
    static constexpr Colour hex(uint32_t rgb) { return {uint8_t(rgb >> 16), uint8_t(rgb >> 8), uint8_t(rgb)}; }
    /// As light as it is, without a colour.
    Colour grey() const {
        const auto light = uint8_t((r * 30 + g * 59 + b * 11) / 100);
        return {light, light, light};
    }
};

inline constexpr Colour white{}, black{0, 0, 0};

/// A colour and an opacity as they reach a node through its parents: 0 to 1 each.
struct Tint {
    float r = 1, g = 1, b = 1, a = 1;
    bool off = false; // on a button that is grey: so are the outlines of its words

    bool operator==(const Tint&) const = default;
    Tint under(Colour c, uint8_t opacity) const {
        if (c == white && opacity == 255) return *this;
        return {r * c.r / 255.f, g * c.g / 255.f, b * c.b / 255.f, a * opacity / 255.f, off};
    }
};

/// x' = a x + c y + tx,  y' = b x + d y + ty
struct Transform {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    bool operator==(const Transform&) const = default;
    Point operator()(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    /// First `inner`, then this.
    Transform operator*(const Transform& inner) const {
        return {a * inner.a + c * inner.b, b * inner.a + d * inner.b,        a * inner.c + c * inner.d,
                b * inner.c + d * inner.d, a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
    }
    /// Of a flattened transform (a scale of 0) everything lies at the far end: no point hits it.
    Transform inverse() const {
        const float area = a * d - b * c;
        if (std::abs(area) < 1e-12f) return {0, 0, 0, 0, -1e9f, -1e9f};
        const float f = 1 / area;
        return {d * f, -b * f, -c * f, a * f, (c * ty - d * tx) * f, (b * tx - a * ty) * f};
    }
};

} // namespace engine
