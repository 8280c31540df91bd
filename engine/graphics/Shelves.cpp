#include "engine/graphics/Shelves.h"

#include <algorithm>

namespace engine {

std::optional<Shelves::Place> Shelves::reserve(int across, int down) {
    const auto find = [&](int highest) {
        return std::ranges::find_if(shelves, [&](const Shelf& s) {
            return down <= s.height && s.height <= highest && s.end + across <= width;
        });
    };
    const auto place = [&](Shelf& shelf) {
        const Place at{shelf.end, shelf.top};
        shelf.end += across;
        return at;
    };
    if (const auto snug = find(down * 4 / 3); snug != shelves.end()) return place(*snug);
    const int top = shelves.empty() ? 0 : shelves.back().top + shelves.back().height,
              room = std::min((down + 3) / 4 * 4, height - top);
    if (across <= width && down <= room) return place(shelves.emplace_back(Shelf{top, room, 0}));
    if (const auto any = find(height); any != shelves.end()) return place(*any);
    return {};
}

} // namespace engine
