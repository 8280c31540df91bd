#include "games/runner/RunLand.h"

#include <cmath>

#include "Young/Effects.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

constexpr struct {
    const char* picture;
    float y, pace;
} lands[] = {{"runner/far.png", 56, 0.1f}, {"runner/near.png", 34, 0.776f}};

constexpr Colour lights[] = {Colour::hex(0xffd6b8), white, Colour::hex(0xffeccc), Colour::hex(0xd4e4ff)};

} // namespace

bool LayerFirmwareProperty::init(int level) {
    setColour(lights[size_t(level) % std::size(lights)]);
    add(backdrop("runner/sky.jpg"), -1);
    constexpr float overlap = 1; // or the sky would shine through the joints
    for (const auto& [picture, y, pace] : lands) {
        Strip strip{pace, pictures::find(picture)->size, {}};
        const int count = int(std::ceil(float(designWidth) / strip.size.width)) + 1;
        for (int i = 0; i < count; i++) {
            const auto piece = create<Sprite>(picture);
            piece->setAnchor({0, 0});
            piece->setSize({strip.size.width + overlap, strip.size.height});
            piece->setPosition(0, y);
            add(piece);
            strip.pieces.push_back(piece);
        }
        strips.push_back(std::move(strip));
    }
    show(0);
    return true;
}

void LayerFirmwareProperty::show(float scroll) {
    for (const Strip& strip : strips) {
        const float wide = strip.size.width, gone = scroll * strip.pace;
        float x = std::floor(gone / wide) * wide - gone;
        for (const NodePtr& piece : strip.pieces) {
            piece->setPosition(x, piece->position().y);
            x += wide;
        }
    }
}
