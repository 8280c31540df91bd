#include "shell/Show.h"

#include "engine/audio/Audio.h"
#include "engine/ui/Touch.h"
#include "shell/Popup.h"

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

std::shared_ptr<Show> Show::begin(Node& on) {
    end(on);
    const auto show = create<Show>();
    on.add(show, inFront, showName);
    return show;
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

bool Show::init() {
    constexpr Seconds notYet = 0.3f;
    listen({.began = [](const Touch&) { return true; },
            .ended =
                [this](const Touch&) {
                    if (seen) finish();
                }});
    after(notYet, [this] { seen = true; });
    return true;
}

void Show::finish() {
    constexpr Seconds frame = 1 / 30.f, longest = 60; // what waits for something else isn't hurried for ever
    const NodePtr itself = shared_from_this(), stage = parent()->shared_from_this(); // alive until the end
    hurried = true;
    audio::skip([&] {
        for (Seconds passed = 0; parent() && running() && !Popup::hides(*this) && passed < longest; passed += frame)
            pass(stage, frame);
    });
}

void whenTapped(Node& node, std::function<void()> call) {
    TouchListener ear;
    ear.began = [](const Touch&) { return true; };
    ear.ended = [&node, call = std::move(call)](const Touch&) { node.after(0, call); }; // after what was pressed
    ear.letsThrough = true;
    node.listen(std::move(ear));
}
