// What large solid pictures hide of the screen: no phone colours what nobody sees.
//
// The screen is cut into cells, and these lie in strips that a number holds a bit each of. The strips overlap, so that
// a picture of the usual size lies on a single one.
#pragma once

#include <algorithm>
#include <bit>
#include <cstdint>
#include <vector>

#include "engine/core/Geometry.h"

namespace engine {

struct Edges {
    float left, bottom, right, top;
    bool operator==(const Edges&) const = default;
    float area() const { return (right - left) * (top - bottom); }
};

class Cover {
public:
    void begin(Size area) {
        screen = area;
        across = unsigned(area.width) / cell + 1;
        up = unsigned(area.height) / cell + 1;
        covered.assign(((across - 1) / apart + 1) * up, 0);
        anything = false;
    }
    /// Hides those cells that lie wholly inside.
    void add(const Edges& e) {
        if (!(e.left < e.right && e.bottom < e.top)) return; // off the screen
        const auto first = unsigned(std::ceil(e.left / cell)), low = unsigned(std::ceil(e.bottom / cell));
        const unsigned right = e.right < screen.width ? unsigned(e.right / cell) : across,
                       top = e.top < screen.height ? unsigned(e.top / cell) : up;
        for (unsigned at = first < apart ? 0 : (first / apart - 1) * apart; at < right; at += apart) {
            const uint64_t own = bits(at, first, right);
            for (unsigned y = low; y < top; y++) covered[at / apart * up + y] |= own;
        }
        anything = true;
    }
    /// Whether nothing is seen of a part of the screen.
    bool hides(const Edges& e) const {
        if (!anything) return false;
        const Cells own(e);
        for (unsigned at = own.left / apart * apart; at < own.right; at += strip) {
            const uint64_t *rows = &covered[at / apart * up], each = bits(at, own.left, own.right);
            uint64_t all = each;
            for (unsigned y = own.bottom; y < own.top; y++) all &= rows[y];
            if (all != each) return false;
        }
        return true;
    }
    bool any() const { return anything; }
    /// Calls for each upright part that is seen.
    template <class Call>
    void seen(const Edges& e, Call&& call) const {
        const Cells own(e);
        const auto edge = [](unsigned at, unsigned begin, unsigned end, float from, float to) {
            return at == begin ? from : at == end ? to : float(at * cell);
        };
        for (unsigned at = own.left / apart * apart; at < own.right; at += strip) {
            const uint64_t *rows = &covered[at / apart * up], each = bits(at, own.left, own.right);
            for (unsigned y = own.bottom, end; y < own.top; y = end) { // rows in which the same is seen stay together
                uint64_t open = each & ~rows[y];
                for (end = y + 1; end < own.top && (each & ~rows[end]) == open;) end++;
                while (open) {
                    const auto from = unsigned(std::countr_zero(open)),
                               to = from + unsigned(std::countr_one(open >> from));
                    open &= ~bits(0, from, to);
                    call(Edges{edge(at + from, own.left, own.right, e.left, e.right),
                               edge(y, own.bottom, own.top, e.bottom, e.top),
                               edge(at + to, own.left, own.right, e.left, e.right),
                               edge(end, own.bottom, own.top, e.bottom, e.top)});
                }
            }
        }
    }

private:
    static constexpr unsigned cell = 8, strip = 64, apart = 32; // points; cells in a strip, and from one to the next

    /// The cells that a part of the screen touches.
    struct Cells {
        unsigned left, bottom, right, top;
        explicit Cells(const Edges& e)
            : left(unsigned(int(e.left / cell))),
              bottom(unsigned(int(e.bottom / cell))),
              right(unsigned(int(e.right / cell)) + 1),
              top(unsigned(int(e.top / cell)) + 1) {}
    };
    /// Of the strip that begins at this cell, those from..to on the screen; at least one lies there.
    static uint64_t bits(unsigned at, unsigned from, unsigned to) {
        return ~uint64_t(0) >> (strip - std::min(to - at, strip)) & ~uint64_t(0) << (from > at ? from - at : 0);
    }

    std::vector<uint64_t> covered; // strip by strip, each from the bottom up
    unsigned across = 0, up = 0;   // cells
    Size screen;
    bool anything = false;
};

} // namespace engine
