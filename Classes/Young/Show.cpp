#include "Young/Show.h"

#include "engine/audio/Audio.h"
#include "engine/ui/Touch.h"

using namespace engine;

namespace {

constexpr const char* showName = "show";
constexpr int inFront = 1000;

void pass(const NodePtr& node, Seconds time) {
    if (node->busy()) node->step(time);
    // Some may end meanwhile. Most of a forest only stands there.
    for (size_t i = 0; i < node->children().size(); i++) {
        const NodePtr& child = node->children()[i];
        if (child->busy() || !child->children().empty()) pass(NodePtr(child), time);
    }
}

} // namespace

void Show::begin(Node& on, Seconds length) {
    end(on);
    on.add(create<Show>(length), inFront, showName);
}

void Show::finish(Node& on) {
    if (const auto show = on.child<Show>(showName)) show->finish();
}

bool Show::end(Node& on) {
    const auto show = on.child<Show>(showName);
    if (!show) return false;
    show->remove();
    return show->hurried;
}

bool Show::plays(const Node& on) {
    return on.child(showName) != nullptr;
}

bool Show::init(Seconds length) {
    constexpr Seconds notYet = 0.3f;
    listen({.began = [](const Touch&) { return true; },
            .ended =
                [this](const Touch&) {
                    if (seen) finish();
                }});
    after(notYet, [this] { seen = true; });
    after(length, [this] { remove(); });
    return true;
}

void Show::finish() {
    constexpr Seconds frame = 1 / 30.f;
    const NodePtr itself = shared_from_this(), stage = parent()->shared_from_this(); // alive until the end
    hurried = true;
    audio::skip([&] {
        while (parent() && running()) pass(stage, frame);
    });
}

void whenTapped(Node& node, std::function<void()> call) {
    TouchListener ear;
    ear.began = [](const Touch&) { return true; };
    ear.ended = [&node, call = std::move(call)](const Touch&) { node.after(0, call); }; // after what was pressed
    ear.letsThrough = true;
    node.listen(std::move(ear));
}
