/*
 * Takes a still picture of a node, or paints a living node a second time elsewhere in the drawing
 * order. The first result owns its pixels; the second keeps only a weak hold on its node and asks
 * for it anew at each paint.
 */
#include "engine/graphics/Canvas.h"

#include "engine/graphics/Painter.h"
#include "engine/graphics/Texture.h"

namespace engine {

PicturePtr photograph(const Node& node, Size size) {
    Pixels taken;
    if (Painter* screen = Painter::screen) taken = screen->photograph(node, size, screen->pixelsPerPoint());
    if (!taken) {
        taken = Pixels(1, 1);
        std::fill_n(taken.bytes.get(), taken.size(), uint8_t(0));
    }
    Picture made;
    made.name = "photograph";
    made.size = size;
    made.onSheet = {0, 0, float(taken.width), float(taken.height)};
    made.sheet = std::make_shared<KeptTexture>(std::move(taken));
    return std::make_shared<Picture>(std::move(made));
}

bool Echo::init(const NodePtr& o) {
    original = o;
    return true;
}

void Echo::paint(Painter& painter, const Transform&, const Tint& tint) const {
    const auto shown = original.lock();
    if (!visible() || !shown || !shown->running()) return;
    const Node* holder = shown->parent();
    const Transform moved{.tx = position().x, .ty = position().y};
    // The transform handed in is ignored: the original's own parent gives the place, and this
    // position is added in front of it.
    shown->paint(painter, holder ? moved * holder->toWorld() : moved, tint.under(colour(), opacity()));
}

} // namespace engine
