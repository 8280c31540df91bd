// What a die is made of, in space: x to the right, y up, z towards the player. Lengths are in halves of its thickness:
// every face is 1 away from the middle.
#pragma once

#include <array>
#include <vector>

struct Vector {
    float x = 0, y = 0, z = 0;

    Vector operator+(Vector o) const { return {x + o.x, y + o.y, z + o.z}; }
    Vector operator*(float f) const { return {x * f, y * f, z * f}; }
    float dot(Vector o) const { return x * o.x + y * o.y + z * o.z; }
    Vector cross(Vector o) const { return {y * o.z - z * o.y, z * o.x - x * o.z, x * o.y - y * o.x}; }
};

/// A turn in space, as the three axes that it leads to.
struct Turn {
    Vector x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1};

    static Turn about(Vector axis, float radians); // of length 1
    Vector operator()(Vector v) const { return x * v.x + y * v.y + z * v.z; }
    /// First `inner`, then this.
    Turn operator*(const Turn& inner) const { return {(*this)(inner.x), (*this)(inner.y), (*this)(inner.z)}; }
    Turn back() const { return {{x.x, y.x, z.x}, {x.y, y.y, z.y}, {x.z, y.z, z.z}}; }
};

struct Solid {
    struct Face {
        Vector out, up; // of length 1: where it looks, and the upper edge of its picture
        Vector right() const { return up.cross(out); }
    };
    struct Edge {
        int from, to; // corners
        std::array<int, 2> faces;
    };
    std::vector<Face> faces; // 1 is the first; opposite ones add up to the same
    std::vector<Vector> corners;
    std::vector<Edge> edges;
    float faceWidth; // of a face's picture

    /// Six faces or eight.
    static const Solid& with(int faces);
    /// So that this face is on top; its picture's upper edge looks away from the player, or turned clockwise from
    /// there.
    Turn toTop(int face, float radians) const;
};
