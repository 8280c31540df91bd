#include "engine/core/Clockwork.h"

#include "engine/core/Node.h"

namespace engine {

Clockwork& Clockwork::get() {
    static Clockwork one;
    return one;
}

void Clockwork::add(Node& node) {
    if (node.inClockwork_) return;
    node.inClockwork_ = true;
    added.push_back(node.weak_from_this());
}

void Clockwork::step(Seconds dt) {
    busy.insert(busy.end(), std::make_move_iterator(added.begin()), std::make_move_iterator(added.end()));
    added.clear();
    std::erase_if(busy, [dt](const std::weak_ptr<Node>& remembered) {
        const auto node = remembered.lock();
        if (!node) return true;
        if (node->step(dt)) return false;
        node->inClockwork_ = false;
        return true;
    });
}

} // namespace engine
