// Draws a layout into a PNG file, at one frame of its timeline or at several, side by side: see tools/layout-picture.
#include <SDL.h>

#include <cmath>
#include <cstdio>
#include <cstdlib>

#include "engine/core/Stage.h"
#include "engine/files/Files.h"
#include "engine/graphics/gl/GlPainter.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Text.h"
#include "engine/ui/Widgets.h"

using namespace engine;

namespace {

constexpr Size screen{1280, 720};

/// All that is drawn of a node, in the space of its topmost parent.
void bounds(const Node& node, Rect& all) {
    const Size s = node.size();
    for (const Point corner : {Point{0, 0}, Point{s.width, 0}, Point{0, s.height}, Point{s.width, s.height}}) {
        const Point p = node.worldPoint(corner);
        const float right = std::max(all.x + all.width, p.x), top = std::max(all.y + all.height, p.y);
        all.x = std::min(all.x, p.x);
        all.y = std::min(all.y, p.y);
        all.width = right - all.x;
        all.height = top - all.y;
    }
    for (const auto& child : node.children()) bounds(*child, all);
}

/// Texts take the room that they are drawn for, as they do in the game.
void fitTexts(Node& node) {
    float width = 0, height = 0;
    if (dynamic_cast<Text*>(&node) && std::sscanf(node.customText.c_str(), "%f*%f", &width, &height) == 2) {
        node.setScale(std::min({width / node.size().width, height / node.size().height, 1.05f}));
    }
    for (const auto& child : node.children()) fitTexts(*child);
}

/// The layout as the game would show it, as large as the screen: popups dimmed, small ones in the middle.
NodePtr shown(const char* file, int frame) {
    const auto place = create<Panel>(screen), behind = create<Panel>(screen);
    place->setClipping(true);
    place->add(create<ColourBox>(screen, Colour::hex(0x6fc0a0), 255));
    const auto root = layout::load(file);
    fitTexts(*root);
    if (root->size() == Size{}) {
        Rect all;
        bounds(*root, all);
        const float scale = std::min({3.f, 1200 / std::max(1.f, all.width), 640 / std::max(1.f, all.height)});
        root->setScale(scale);
        root->setPosition(Point{640, 360} - all.middle() * scale);
    }
    if (const auto dimmer = root->child("dimmer")) dimmer->add(create<ColourBox>(dimmer->size(), black, 170));
    place->add(root);
    const auto timeline = layout::timeline(file);
    root->run(timeline);
    if (frame >= 0) timeline->hold(frame);
    return place;
}

} // namespace

int main(int count, char** words) {
    if (count < 4) return std::fprintf(stderr, "layout_picture RESOURCES LAYOUT PICTURE.png [FRAME ...]\n"), 2;
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_Init(SDL_INIT_VIDEO);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_Window* window = SDL_CreateWindow("", 0, 0, int(screen.width), int(screen.height), SDL_WINDOW_OPENGL);
    if (!window || !SDL_GL_CreateContext(window)) return std::fprintf(stderr, "%s\n", SDL_GetError()), 1;

    files::setRoot(words[1]);
    pictures::addSheets("quillmoor_ski_russian.plist");
    const auto scene = create<Node>();
    const int frames = std::max(1, count - 4), columns = int(std::ceil(std::sqrt(float(frames))));
    const int rows = (frames + columns - 1) / columns;
    for (int i = 0; i < frames; i++) {
        const auto one = shown(words[2], count > 4 ? std::atoi(words[4 + i]) : -1);
        const float part = 1 / float(columns);
        one->setScale(part * 0.99f);
        one->setPosition(screen.width * part * float(i % columns),
                         screen.height * part * float(rows - 1 - i / columns));
        scene->add(one);
    }
    Stage::get().replace(scene);
    GlPainter painter;
    painter.frame(int(screen.width), int(screen.height));
    const bool saved = painter.savePng(words[3]);
    Stage::get().clear();
    return saved ? 0 : 1;
}
