#include "engine/graphics/gl/Atlas.h"

#include <utility>

namespace engine::gpu {

namespace {

constexpr int pageSize = Texture::pageSize;
// How much sharper than the nearest copy: a picture is rather reduced a little than enlarged. Letters have no copies.
constexpr float pictureSharpness = -0.25f, letterSharpness = -copies;

/// The GPU keeps letters as white pictures: these rows of them, one below the other.
std::vector<Pixels> white(const Pixels& letters, const std::vector<Texture::Rows>& parts) {
    int height = 0;
    for (const auto& [from, to] : parts) height += to - from;
    std::vector<Pixels> made;
    made.emplace_back(letters.width, height);
    auto* pixels = reinterpret_cast<uint32_t*>(made[0].bytes.get());
    for (const auto& [from, to] : parts) {
        const uint8_t *alpha = letters.at(0, from), *end = alpha + (to - from) * letters.width;
        while (alpha < end) *pixels++ = *alpha++ * 0x01010101u;
    }
    return made;
}

} // namespace

Atlas::Home::Home(Atlas& b, Texture& t) : atlas(b), texture(t) {
    seen = Texture::turn;
}

Atlas::Home::~Home() {
    atlas.leave(*this);
    if (letters) texture.change(0, rows); // they come anew another time
}

Atlas::~Atlas() {
    for (Page& page : pages)
        while (!page.stands.empty()) drop(*page.stands.back().home);
}

void Atlas::leave(const Home& home) {
    for (Page& page : pages) {
        std::erase_if(page.stands, [&](const Stand& s) { return s.home == &home; });
        if (page.stands.empty()) page.shelves.clear();
    }
}

void Atlas::drop(Home& home) {
    if (home.texture.onGpu.get() == &home) return home.texture.onGpu.reset();
    leave(home); // it was still moving in, and begins anew
    home.tiles.clear();
}

/// Room for a tile on any page but this one; on the last empty one only when that is said.
Atlas::Place Atlas::room(int width, int height, bool lastPage, const Page* but) {
    Page* empty = nullptr;
    int empties = 0;
    const auto on = [&](Page& page) -> Place {
        const auto at = page.shelves.reserve(width, height);
        return at ? Place{{int(&page - pages.data()), at->x, at->y}, &page} : Place{};
    };
    for (Page& page : pages) {
        if (&page == but) continue;
        if (page.stands.empty()) {
            if (empties++ == 0) empty = &page;
        } else if (const Place place = on(page); place.page) {
            return place;
        }
    }
    return empties > (lastPage ? 0 : 1) ? on(*empty) : Place{};
}

/// False when all pages are full of what is seen right now.
bool Atlas::makeRoom() {
    return leaveOldest() || closeUp();
}

/// The page of which most was not seen for longest loses that half; the rest moves together elsewhere.
bool Atlas::leaveOldest() {
    const auto age = [](const Stand& s) { return s.home->seen; };
    Page* oldest = nullptr;
    unsigned since = Texture::turn - 1;
    for (Page& page : pages) {
        if (page.stands.empty()) continue;
        std::ranges::sort(page.stands, {}, age);
        int whole = 0, part = 0;
        for (const Stand& stand : page.stands) whole += stand.area();
        const auto middle =
            std::ranges::find_if(page.stands, [&](const Stand& s) { return (part += s.area()) * 2 >= whole; });
        if (age(*middle) >= since) continue;
        since = age(*middle);
        oldest = &page;
    }
    return oldest && clear(*oldest, since);
}

/// Something that is seen stands on each page, between gaps: where it is least, it moves away.
bool Atlas::closeUp() {
    const unsigned since = Texture::turn - 2;
    Page* emptiest = nullptr;
    int least = pageSize * pageSize * 3 / 4; // more isn't worth it
    for (Page& page : pages) {
        if (page.stands.empty()) continue;
        int area = 0;
        for (const Stand& stand : page.stands) area += stand.home->seen > since ? stand.area() : 0;
        if (area >= least) continue;
        least = area;
        emptiest = &page;
    }
    return emptiest && clear(*emptiest, since);
}

/// What was seen later moves; where there is no room for it, it comes anew. Only what is moving in stays.
bool Atlas::clear(Page& page, unsigned since) {
    while (!page.stands.empty()) {
        const Stand last = page.stands.back();
        if (last.home->seen > since && move(last, page)) continue;
        if (last.home->seen == Texture::turn && !last.home->texture.onGpu) return false;
        drop(*last.home);
    }
    return true;
}

bool Atlas::move(const Stand& stand, Page& from) {
    const Place to = room(stand.width, stand.height, true, &from);
    if (!to.page) return false;
    storage.take(to, storage, {int(&from - pages.data()), stand.x, stand.y}, stand.width, stand.height, copies);
    auto& tile = stand.home->tiles[stand.number];
    tile = {uint32_t(to.layer), tile.x + float(to.x - stand.x), tile.y + float(to.y - stand.y)};
    to.page->stands.push_back({stand.home, stand.number, to.x, to.y, stand.width, stand.height});
    from.stands.pop_back();
    if (from.stands.empty()) from.shelves.clear();
    return true;
}

void Atlas::keepOneFree() {
    if (std::ranges::none_of(pages, [](const Page& p) { return p.stands.empty(); })) makeRoom();
}

bool Atlas::settle(Home& home, const Upload::Tile& tile, const Storage& from, const Storage::Place& at,
                   bool othersMove) {
    home.seen = Texture::turn; // what stands there already stays while room is made
    const int width = tile.pixels.front().width, height = tile.pixels.front().height;
    Place place = room(width, height, !othersMove);
    if (!place.page && othersMove && makeRoom()) place = room(width, height, true);
    if (!place.page) return false;
    storage.take(place, from, at, width, height, copies);
    place.page->stands.push_back({&home, home.tiles.size(), place.x, place.y, width, height});
    home.tiles.push_back({uint32_t(place.layer), float(place.x - tile.left), float(place.y - tile.top)});
    return true;
}

bool Atlas::settleLetters(Home& home) {
    const Place place = room(pageSize, pageSize, true);
    if (!place.page) return false;
    place.page->stands.push_back({&home, 0, 0, 0, pageSize, pageSize});
    home.tiles.push_back({uint32_t(place.layer), 0, 0});
    home.letters = true;
    return true;
}

/// Letters that have joined their page.
void Atlas::refresh(Home& home) {
    if (home.texture.changed.empty()) return;
    const auto changed = std::exchange(home.texture.changed, {});
    const auto rows = white(*home.texture.pixels(), changed);
    Storage fresh(pageSize, rows[0].height, 1, 1);
    fresh.write({0, 0, 0}, rows);
    int at = 0;
    for (const auto& [from, to] : changed) {
        storage.take({int(home.tiles[0].page), 0, from}, fresh, {0, 0, at}, pageSize, to - from, 1);
        at += to - from;
        home.rows = std::max(home.rows, to);
    }
}

std::array<float, Painter::mostPages> Atlas::bind() {
    std::array<float, Painter::mostPages> sharper{};
    for (size_t i = 0; i < pages.size(); i++) {
        Home* const home = pages[i].stands.empty() ? nullptr : pages[i].stands.front().home;
        const bool letters = home && home->letters;
        sharper[i] = letters ? letterSharpness : pictureSharpness;
        if (letters) refresh(*home);
    }
    storage.bind();
    return sharper;
}

} // namespace engine::gpu
