/*
 * Draws a strip of given length from optional ends and a middle piece repeated between them,
 * stretched or squeezed so that whole pieces fill the gap.
 */
#include "games/runner/RunStrip.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/Painter.h"

using namespace engine;

bool RunStrip::init(const Pictures& its, float long_) {
    pictures = its;
    length = long_;
    return true;
}

void RunStrip::draw(Painter& painter, const Transform& world, const Tint& tint) const {
    const auto& [left, middle, right, mirrored] = pictures;
    const float begins = left ? left->size.width : 0;
    const float ends = length - (right ? right->size.width : mirrored ? begins : 0);
    const auto put = [&](const Picture& picture, float x, float wide) {
        constexpr float overlap = 0.7f; // or the land behind would shine through the joints
        const float high = picture.size.height;
        painter.picture(picture, {x, -high, wide + overlap, high}, world, tint);
    };
    if (left) put(*left, 0, begins);
    if (right) put(*right, ends, right->size.width);
    if (mirrored) {
        // Here x becomes length - x, so the left picture's outer edge lands on the strip's right
        // edge.
        const Transform other = world * Transform{-1, 0, 0, 1, length, 0};
        painter.picture(*left, {0, -left->size.height, begins, left->size.height}, other, tint);
    }
    const float between = ends - begins;
    if (between < 1) return;
    // A gap of 250 and a piece 100 wide give 2.5, rounded to 3 pieces of about 83.3. The minimum
    // of one keeps a narrow gap from dividing by zero.
    const int count = std::max(1, int(std::lround(between / middle->size.width)));
    const float wide = between / float(count);
    for (int i = 0; i < count; i++) put(*middle, begins + wide * float(i), wide);
}
