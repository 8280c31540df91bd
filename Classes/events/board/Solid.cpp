#include "events/board/Solid.h"

#include <algorithm>
#include <cmath>

namespace {

/// Two corners that share two faces have an edge between them.
std::vector<Solid::Edge> edgesOf(const std::vector<Solid::Face>& faces, const std::vector<Vector>& corners) {
    constexpr float onFace = 0.99f;
    std::vector<Solid::Edge> all;
    for (int from = 0; from < int(corners.size()); from++) {
        for (int to = 0; to < from; to++) {
            std::vector<int> shared;
            for (int i = 0; i < int(faces.size()); i++)
                if (std::min(faces[size_t(i)].out.dot(corners[size_t(from)]),
                             faces[size_t(i)].out.dot(corners[size_t(to)])) > onFace)
                    shared.push_back(i);
            if (shared.size() == 2) all.push_back({from, to, {shared[0], shared[1]}});
        }
    }
    return all;
}

Solid cube() {
    Solid made{.faceWidth = 2};
    const Vector up{0, 1, 0}, right{1, 0, 0}, near{0, 0, 1};
    made.faces = {{up, near * -1}, {near, up}, {right, up}, {right * -1, up}, {near * -1, up}, {up * -1, near}};
    for (int corner = 0; corner < 8; corner++)
        made.corners.push_back({corner & 1 ? 1.f : -1.f, corner & 2 ? 1.f : -1.f, corner & 4 ? 1.f : -1.f});
    made.edges = edgesOf(made.faces, made.corners);
    return made;
}

/// Two pyramids, foot to foot. Its faces are triangles that point up.
Solid octahedron() {
    const float far = std::sqrt(3.f), side = far * std::sqrt(2.f);
    Solid made{.faceWidth = side};
    for (const float end : {far, -far})
        for (const Vector corner : {Vector{end, 0, 0}, Vector{0, end, 0}, Vector{0, 0, end}})
            made.corners.push_back(corner);
    for (int face = 0; face < 8; face++) {
        const auto sign = [face](int bit) { return face & bit ? -1.f : 1.f; };
        const Vector out = Vector{sign(1), sign(2), sign(4)} * (1 / far);
        const Vector tip = Vector{0, far * sign(2), 0} + out * -1;
        made.faces.push_back({out, tip * (1 / std::sqrt(tip.dot(tip)))});
    }
    made.edges = edgesOf(made.faces, made.corners);
    return made;
}

} // namespace

Turn Turn::about(Vector axis, float radians) {
    const float c = std::cos(radians), s = std::sin(radians);
    const auto turned = [&](Vector v) { return v * c + axis.cross(v) * s + axis * (axis.dot(v) * (1 - c)); };
    return {turned({1, 0, 0}), turned({0, 1, 0}), turned({0, 0, 1})};
}

const Solid& Solid::with(int faces) {
    static const Solid six = cube(), eight = octahedron();
    return faces == 8 ? eight : six;
}

Turn Solid::toTop(int face, float radians) const {
    const Face& it = faces[size_t(face - 1)];
    const Turn own{it.right(), it.out, it.up * -1};
    return Turn::about({0, 1, 0}, -radians) * own.back();
}
