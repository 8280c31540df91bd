/*
 * Loads a layout and its timeline, runs the one on the other, and hands clips to the timeline one
 * after another. A clip that must wait stands in `waiting`, and a tick named "queue" looks each
 * frame whether its turn has come; play() drops both.
 */
#include "engine/layout/Figure.h"

#include "engine/layout/Layout.h"
#include "engine/layout/Packed.h"

namespace engine {

bool Figure::init() {
    body = create<Node>();
    timeline = std::make_shared<Timeline>(std::make_shared<Tracks>());
    return true;
}

bool Figure::init(std::string_view file) {
    body = layout::load(file);
    timeline = layout::timeline(file);
    add(body);
    body->run(timeline);
    return true;
}

void Figure::play(std::string_view clip, bool loop) {
    waiting.clear();
    stopTick("queue");
    if (loop) repeats = clip;
    timeline->play(clip, loop);
}

void Figure::queue(std::string_view clip, bool loop) {
    if (!timeline->playing()) return play(clip, loop);
    waiting.push_back({std::string(clip), loop});
    if (loop) repeats = clip;
    if (waiting.size() == 1) {
        everyFrame([this](Seconds) { next(); }, "queue");
    }
}

void Figure::once(std::string_view clip) {
    const std::string before = repeats;
    play(clip, false);
    if (!before.empty()) queue(before, true);
}

void Figure::next() {
    // A looping clip goes on playing, so one full round is enough to let the next clip begin.
    if (timeline->playing() && timeline->rounds() == 0) return;
    const Clip clip = waiting.front();
    waiting.erase(waiting.begin());
    timeline->play(clip.name, clip.loop);
    if (waiting.empty()) stopTick("queue");
}

} // namespace engine
