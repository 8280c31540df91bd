#include "engine/graphics/Texture.h"

#include <SDL_image.h>

#include <cstring>

#include "engine/core/Log.h"
#include "engine/files/Files.h"

namespace engine {

namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

void multiplyByAlpha(const uint8_t* from, uint8_t* to, int count) {
    for (int i = 0; i < count; i++, from += 4, to += 4) {
        const unsigned alpha = from[3];
        for (int c = 0; c < 3; c++) to[c] = uint8_t((from[c] * alpha * 257 + 32768) >> 16);
        to[3] = uint8_t(alpha);
    }
}

} // namespace

Pixels::Pixels(int w, int h, int c)
    : width(w), height(h), channels(c), bytes(std::make_unique_for_overwrite<uint8_t[]>(size())) {}

Pixels Pixels::read(std::string_view file) {
    const std::string name(file);
    const auto data = files::read(file);
    if (!data) {
        log("%s: no such picture", name.c_str());
        return {};
    }
    Surface surface(IMG_Load_RW(SDL_RWFromConstMem(data->data(), int(data->size())), 1), SDL_FreeSurface);
    if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32) {
        surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    }
    if (!surface || surface->w < 1 || surface->h < 1) {
        log("%s: not a picture (%s)", name.c_str(), SDL_GetError());
        return {};
    }
    Pixels made(surface->w, surface->h);
    for (int y = 0; y < made.height; y++) {
        multiplyByAlpha(static_cast<const uint8_t*>(surface->pixels) + y * surface->pitch, made.at(0, y), made.width);
    }
    return made;
}

bool Pixels::savePng(const std::string& path) const {
    const Surface surface(
        SDL_CreateRGBSurfaceWithFormatFrom(bytes.get(), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    if (surface && IMG_SavePNG(surface.get(), path.c_str()) == 0) return true;
    log("%s: can't be written (%s)", path.c_str(), SDL_GetError());
    return false;
}

int Texture::alphaAt(int x, int y) {
    if (!alpha) {
        const auto all = pixels();
        alpha = Pixels(all->width, all->height, 1);
        const auto last = size_t(all->channels - 1);
        for (size_t i = 0; i < alpha.size(); i++) alpha.bytes[i] = all->bytes[i * size_t(all->channels) + last];
    }
    return x >= 0 && y >= 0 && x < alpha.width && y < alpha.height ? *alpha.at(x, y) : 0;
}

void Texture::rest() {
    alpha = {};
    onCard.reset();
}

} // namespace engine
