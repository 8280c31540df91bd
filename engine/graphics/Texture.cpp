#include "engine/graphics/Texture.h"

#include <SDL_image.h>

#include <atomic>

#include "engine/core/Log.h"
#include "engine/files/Files.h"

namespace engine {

namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

/// Red and blue side by side, then green: several pixels at once where the processor can.
void multiplyByAlpha(uint32_t* pixels, size_t count) {
    const auto times = [](uint32_t pair, uint32_t alpha) {
        const uint32_t product = pair * alpha + 0x800080;
        return (product + (product >> 8 & 0xff00ff)) >> 8 & 0xff00ff;
    };
    for (size_t i = 0; i < count; i++) {
        const uint32_t pixel = pixels[i], alpha = pixel >> 24;
        pixels[i] = times(pixel & 0xff00ff, alpha) | times(pixel >> 8 & 0xff, alpha) << 8 | alpha << 24;
    }
}

} // namespace

Pixels::Pixels(int w, int h, int c) : width(w), height(h), channels(c) {
    const auto size = ptrdiff_t(this->size());
    Memory::take(size);
    bytes = {new uint8_t[size_t(size)], [size](const uint8_t* all) {
                 delete[] all;
                 Memory::take(-size);
             }};
}

Pixels Pixels::read(std::string_view file) {
    [[maybe_unused]] static const int ready =
        IMG_Init(IMG_INIT_WEBP | IMG_INIT_PNG | IMG_INIT_JPG); // once, whichever thread comes first
    const std::string name(file);
    const auto data = files::read(file);
    if (!data) {
        log("%s: no such picture", name.c_str());
        return {};
    }
    // Asked for by name: SDL2_image knows formats that a damaged file had better not look like.
    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> bytes(SDL_RWFromConstMem(data->data(), int(data->size())),
                                                                   SDL_RWclose);
    const auto load = IMG_isWEBP(bytes.get())  ? IMG_LoadWEBP_RW
                      : IMG_isJPG(bytes.get()) ? IMG_LoadJPG_RW
                                               : IMG_LoadPNG_RW;
    Surface surface(load(bytes.get()), SDL_FreeSurface);
    if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32) {
        surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    }
    if (!surface || surface->w < 1 || surface->h < 1) {
        log("%s: not a picture (%s)", name.c_str(), SDL_GetError());
        return {};
    }
    multiplyByAlpha(static_cast<uint32_t*>(surface->pixels), size_t(surface->w) * size_t(surface->h));
    Pixels made;
    made.width = surface->w;
    made.height = surface->h;
    const auto size = ptrdiff_t(made.size());
    Memory::take(size);
    made.bytes = {static_cast<uint8_t*>(surface->pixels), [size, kept = surface.get()](auto*) {
                      SDL_FreeSurface(kept);
                      Memory::take(-size);
                  }};
    (void)surface.release();
    return made;
}

namespace {
std::atomic<size_t> memory = 0, mostMemory = 0;
}

void Pixels::Memory::take(ptrdiff_t more) {
    const size_t all = memory += size_t(more);
    for (size_t most = mostMemory; all > most && !mostMemory.compare_exchange_weak(most, all);) {
    }
}

size_t Pixels::Memory::now() {
    return memory;
}

size_t Pixels::Memory::most() {
    return mostMemory;
}

bool Pixels::savePng(const std::string& path) const {
    const Surface surface(
        SDL_CreateRGBSurfaceWithFormatFrom(bytes.get(), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    if (surface && IMG_SavePNG(surface.get(), path.c_str()) == 0) return true;
    log("%s: can't be written (%s)", path.c_str(), SDL_GetError());
    return false;
}

Solid::Solid(const Pixels& p)
    : whole{0, 0, float(p.width), float(p.height)},
      width(p.width / block),
      height(p.height / block),
      blocks(size_t(width) * size_t(height)) {
    for (int y = 0; y < height; y++) {
        for (int x = 0; x < width; x++) {
            uint32_t all = 0xffffffff;
            for (int row = 0; row < block; row++) {
                const auto* pixels = reinterpret_cast<const uint32_t*>(p.at(x * block, y * block + row));
                for (int i = 0; i < block; i++) all &= pixels[i];
            }
            blocks[size_t(y * width + x)] = all >> 24 == 255;
        }
    }
    ofWhole = find(whole);
}

Rect Solid::find(const Rect& picture) const {
    const int left = int(std::ceil(picture.x / block)), top = int(std::ceil(picture.y / block)),
              right = std::min(width, int((picture.x + picture.width) / block)),
              bottom = std::min(height, int((picture.y + picture.height) / block));
    if (left >= right) return {};

    // Row by row: how high solid columns stand on it, and the largest box below their tops.
    std::vector<int> heights(size_t(right - left) + 1), open; // the last one ends them all
    int most = 0;
    Rect found;
    for (int y = top; y < bottom; y++) {
        open.clear();
        for (int x = 0; x <= right - left; x++) {
            int& tall = heights[size_t(x)];
            tall = left + x < right && blocks[size_t(y * width + left + x)] ? tall + 1 : 0;
            while (!open.empty() && heights[size_t(open.back())] >= tall) {
                const int high = heights[size_t(open.back())];
                open.pop_back();
                const int from = open.empty() ? 0 : open.back() + 1, wide = x - from;
                if (wide * high <= most) continue;
                most = wide * high;
                found = {float((left + from) * block), float((y + 1 - high) * block), float(wide * block),
                         float(high * block)};
            }
            open.push_back(x);
        }
    }
    // A pixel of the smallest copy, a quarter as large, blends with its neighbours.
    constexpr float margin = 6;
    found = {found.x + margin, found.y + margin, found.width - 2 * margin, found.height - 2 * margin};
    return found.width > 0 && found.height > 0 ? found : Rect{};
}

int Texture::alphaAt(int x, int y) {
    if (solid.at(x, y)) return 255; // as most hits are
    if (!alpha) {
        const auto all = pixels();
        alpha = Pixels(all->width, all->height, 1);
        const auto last = size_t(all->channels - 1);
        for (size_t i = 0; i < alpha.size(); i++) alpha.bytes[i] = all->bytes[i * size_t(all->channels) + last];
    }
    return x >= 0 && y >= 0 && x < alpha.width && y < alpha.height ? *alpha.at(x, y) : 0;
}

void Texture::change(int from, int to) {
    if (from >= to) return;
    for (Rows& rows : changed) {
        if (from > rows.to || to < rows.from) continue;
        rows = {std::min(rows.from, from), std::max(rows.to, to)};
        return;
    }
    changed.push_back({from, to});
}

void Texture::rest() {
    alpha = {};
    onGpu.reset();
}

} // namespace engine
