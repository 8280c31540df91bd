#include "events/board/BoardPlaces.h"

#include "Young/Effects.h"
#include "engine/graphics/Sprite.h"
#include "made/names/board.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "shell/Find.h"
#include "shell/Texts.h"

using namespace engine;

void tread(Node& place) {
    constexpr Seconds sinks = 0.07f, rises = 0.25f;
    place.run(sequence({scaleTo(sinks, 1.1f, 0.72f), ease(Ease::backOut, scaleTo(rises, 1))}));
}

void nod(Node& badge) {
    const float full = badge.scale().x;
    badge.run(sequence({scaleTo(0.1f, full * 1.25f), ease(Ease::backOut, scaleTo(0.25f, full))}));
}

void showFound(Node& board, Point place, std::string_view words, std::string_view picture) {
    constexpr int frames = 60, inFront = 900;
    const auto shown = showOneShotLayout(board, PartName(res::found_on_board), place, frames, 0);
    shown->setZ(inFront);
    setTextFloor(find<Text>(shown, res::holder, "Text"), words);
    const auto sign = find<Sprite>(shown, res::holder, res::picture);
    sign->setVisible(!picture.empty());
    if (!picture.empty()) sign->setPicture(picture);
}
