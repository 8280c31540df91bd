#include "engine/graphics/Painter.h"

namespace engine {

void Painter::fill(const Rect&, const Transform&, const Tint&) {}

} // namespace engine
