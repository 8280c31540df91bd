// The chapters of the room that is being furnished, and what each of them brings.
#pragma once

#include "events/EventLayer.h"
#include "events/HelpPage.h"
#include "games/rooms/BoxedHome.h"
#include "shell/TextTable.h"

/// Its own name, or its number.
Sentence chapterName(const BoxedHome::Chapter&, int chapter);

/// How its boxes are opened.
HelpPage helpOf(const BoxedHome&);

/// One of the pieces that are found there, no larger than its place.
void showPiece(engine::Sprite& on, const BoxedHome::Room& of, int piece, engine::Size place);

/// When one has just been completed, its tick comes, and the next one opens.
class LayerNiceHomePath : public EventLayer {
public:
    static constexpr int none = -1;
    static void open(engine::Node& over, const BoxedHome&, int completed = none, std::function<void()> then = {});
    using EventLayer::init;
    bool init(const BoxedHome&, int completed, std::function<void()> then);
};
