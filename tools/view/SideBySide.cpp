// Lays pictures side by side, two in a row, and keeps them as a JPG file: see tools/looks.
#include <SDL.h>
#include <SDL_image.h>

#include <cstdio>

namespace {
constexpr int width = 640, height = 360, gap = 6;
}

int main(int count, char** names) {
    const int pictures = count - 2, rows = (pictures + 1) / 2;
    if (pictures < 1) return std::fputs("side_by_side OUT.jpg PICTURE...\n", stderr), 2;
    SDL_Surface* const sheet =
        SDL_CreateRGBSurfaceWithFormat(0, width * 2 + gap, rows * (height + gap) - gap, 32, SDL_PIXELFORMAT_RGBA32);
    SDL_FillRect(sheet, nullptr, SDL_MapRGB(sheet->format, 255, 255, 255));
    for (int i = 0; i < pictures; i++) {
        SDL_Surface* const read = IMG_Load(names[i + 2]);
        if (!read) return std::fprintf(stderr, "%s\n", IMG_GetError()), 1;
        SDL_Surface* const picture = SDL_ConvertSurfaceFormat(read, SDL_PIXELFORMAT_RGBA32, 0);
        SDL_Rect place{i % 2 * (width + gap), i / 2 * (height + gap), width, height};
        SDL_SoftStretchLinear(picture, nullptr, sheet, &place);
        SDL_FreeSurface(picture);
        SDL_FreeSurface(read);
    }
    return IMG_SaveJPG(sheet, names[1], 80) ? 1 : 0;
}
