// Lays pictures side by side, two in a row, and keeps them as a JPG file: see tools/looks.
#include <SDL.h>
#include <SDL_image.h>

#include <algorithm>
#include <cstdio>
#include <vector>

namespace {
constexpr int height = 360, gap = 6;
}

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
