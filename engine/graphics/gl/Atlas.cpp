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
        std::erase_if(page.stands, [&](const Stand& s) {
            const bool goes = s.home == &home;
            if (goes) page.shelves.release({s.x, s.y}, s.width);
            return goes;
        });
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

/// The page with the least on it moves into the gaps of the others. Until it fits there, whatever was not seen for
/// longest leaves. False when that is seen right now.
bool Atlas::makeRoom() {
    const auto full = [](const Page& page) {
        int area = 0;
        for (const Stand& stand : page.stands) area += stand.area();
        return area;
    };
    Page& least = *std::ranges::min_element(pages, {}, full);
    while (!least.stands.empty()) {
        if (move(least.stands.back(), least)) continue;
        Home* oldest = nullptr;
        unsigned unseen = 1; // frames
        for (const Page& page : pages) {
            for (const Stand& stand : page.stands) {
                const unsigned its = stand.home->texture.stays ? 0 : Texture::turn - stand.home->seen;
                if (its <= unseen) continue;
                unseen = its;
                oldest = stand.home;
            }
        }
        if (!oldest) return false;
        drop(*oldest);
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
    from.shelves.release({stand.x, stand.y}, stand.width);
    from.stands.pop_back();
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
