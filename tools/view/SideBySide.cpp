// Lays pictures side by side, two in a row, and keeps them as a JPG file: see tools/looks. Those whose names end in
// "-no-red" or "-no-glasses" look as players see them who have none.
#include <SDL.h>
#include <SDL_image.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstring>
#include <vector>

namespace {

constexpr int height = 360, gap = 6;

void takeRed(SDL_Surface& picture) {
    constexpr float gamma = 2.2f,
                    seen[3][3] = {{0.152f, 1.053f, -0.205f}, {0.115f, 0.786f, 0.099f}, {-0.004f, -0.048f, 1.052f}};
    for (auto *pixel = static_cast<Uint8*>(picture.pixels), *end = pixel + picture.pitch * picture.h; pixel < end;
         pixel += 4) {
        float light[3];
        for (int i = 0; i < 3; i++) light[i] = std::pow(float(pixel[i]) / 255, gamma);
        for (int i = 0; i < 3; i++) {
            const float sum = seen[i][0] * light[0] + seen[i][1] * light[1] + seen[i][2] * light[2];
            pixel[i] = Uint8(255 * std::pow(std::clamp(sum, 0.f, 1.f), 1 / gamma));
        }
    }
}

/// At arm's length, one dioptre out of focus.
void takeGlasses(SDL_Surface& picture) {
    constexpr int reach = 4;
    auto* const pixels = static_cast<Uint8*>(picture.pixels);
    const int bytes = picture.pitch * picture.h;
    for (const int step : {4, picture.pitch, 4, picture.pitch}) {
        const std::vector<Uint8> sharp(pixels, pixels + bytes);
        for (int i = reach * step; i < bytes - reach * step; i++) {
            int sum = 0;
            for (int by = -reach; by <= reach; by++) sum += sharp[size_t(i + by * step)];
            pixels[i] = Uint8(sum / (2 * reach + 1));
        }
    }
}

} // namespace

int main(int count, char** names) {
    if (count < 3) return std::fputs("side_by_side OUT.jpg PICTURE...\n", stderr), 2;
    std::vector<SDL_Surface*> pictures;
    int width = 0; // of the widest: a phone's are longer than a tablet's
    for (int i = 2; i < count; i++) {
        SDL_Surface* const read = IMG_Load(names[i]);
        if (!read) return std::fprintf(stderr, "%s\n", IMG_GetError()), 1;
        pictures.push_back(SDL_ConvertSurfaceFormat(read, SDL_PIXELFORMAT_RGBA32, 0));
        width = std::max(width, read->w * height / read->h);
        SDL_FreeSurface(read);
        if (std::strstr(names[i], "-no-red")) takeRed(*pictures.back());
        if (std::strstr(names[i], "-no-glasses")) takeGlasses(*pictures.back());
    }
    const int rows = int(pictures.size() + 1) / 2;
    SDL_Surface* const sheet =
        SDL_CreateRGBSurfaceWithFormat(0, width * 2 + gap, rows * (height + gap) - gap, 32, SDL_PIXELFORMAT_RGBA32);
    SDL_FillRect(sheet, nullptr, SDL_MapRGB(sheet->format, 255, 255, 255));
    for (int i = 0; i < int(pictures.size()); i++) {
        const int own = pictures[i]->w * height / pictures[i]->h;
        SDL_Rect place{i % 2 ? width + gap : width - own, i / 2 * (height + gap), own, height};
        SDL_SoftStretchLinear(pictures[i], nullptr, sheet, &place);
        SDL_FreeSurface(pictures[i]);
    }
    return IMG_SaveJPG(sheet, names[1], 80) ? 1 : 0;
}
