#include "engine/graphics/Shelves.h"

#include <algorithm>

namespace engine {

std::optional<Shelves::Place> Shelves::reserve(int across, int down) {
    const auto wide = [across](const Gap& gap) { return gap.to - gap.from >= across; };
    const auto find = [&](auto&& suits) {
        return std::ranges::find_if(
            shelves, [&](const Shelf& s) { return down <= s.height && suits(s) && std::ranges::any_of(s.gaps, wide); });
    };
    auto shelf = find([down](const Shelf& s) { return s.height <= down * 4 / 3; });
    if (shelf == shelves.end()) {
        shelf = find([this](const Shelf& s) { return isEmpty(s); });
        if (shelf == shelves.end()) {
            shelf = find([](const Shelf&) { return true; });
        } else if (const int own = (down + 3) / 4 * 4; own < shelf->height) { // what it doesn't need is another one
            const Shelf rest{shelf->top + own, shelf->height - own, shelf->gaps};
            shelf->height = own;
            shelf = shelves.insert(shelf + 1, rest) - 1;
        }
    }
    if (shelf == shelves.end()) return {};
    const auto gap = std::ranges::find_if(shelf->gaps, wide);
    const Place at{gap->from, shelf->top};
    gap->from += across;
    if (gap->from == gap->to) shelf->gaps.erase(gap);
    return at;
}

void Shelves::release(const Place& at, int across) {
    const auto shelf = std::ranges::find(shelves, at.y, &Shelf::top);
    auto& gaps = shelf->gaps;
    auto gap = gaps.insert(std::ranges::upper_bound(gaps, at.x, {}, &Gap::from), {at.x, at.x + across});
    if (const auto next = gap + 1; next != gaps.end() && next->from == gap->to) {
        gap->to = next->to;
        gaps.erase(next);
    }
    if (gap != gaps.begin() && (gap - 1)->to == gap->from) {
        (gap - 1)->to = gap->to;
        gaps.erase(gap);
    }
    if (!isEmpty(*shelf)) return;
    // Empty shelves that lie together are a single one again.
    auto first = shelf, last = shelf + 1;
    while (first != shelves.begin() && isEmpty(*(first - 1))) --first;
    while (last != shelves.end() && isEmpty(*last)) ++last;
    first->height = (last - 1)->top + (last - 1)->height - first->top;
    shelves.erase(first + 1, last);
}

} // namespace engine
