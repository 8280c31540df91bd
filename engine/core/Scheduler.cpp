#include "engine/core/Scheduler.h"

#include "engine/core/Node.h"

namespace engine {

namespace {
constexpr size_t ahead = 4;

/// Asks the memory for a node, and for the actions that usually were made right after it, before their turn comes.
void fetch(const Node* node) {
    for (int i = 0; i < 16; i++) __builtin_prefetch(reinterpret_cast<const char*>(node) + i * 64);
}
} // namespace

Scheduler& Scheduler::get() {
    static Scheduler& one = *new Scheduler; // outlives every node
    return one;
}

void Scheduler::add(Node& node) {
    if (node.scheduled_ >= 0) return;
    node.scheduled_ = int(nodes_.size());
    nodes_.push_back(&node);
}

void Scheduler::remove(Node& node) {
    if (node.scheduled_ < 0) return;
    nodes_[size_t(node.scheduled_)] = nullptr;
    node.scheduled_ = -1;
    gaps = true;
    if (&node == stepped) held = node.weak_from_this().lock();
}

void Scheduler::step(Seconds dt) {
    for (size_t i = 0, n = nodes_.size(); i < n; i++) {
        if (i + ahead < n) fetch(nodes_[i + ahead]);
        stepped = nodes_[i];
        if (stepped && !stepped->step(dt) && nodes_[i]) remove(*stepped);
        if (held) held = nullptr;
    }
    stepped = nullptr;
    if (!gaps) return;
    gaps = false;
    size_t count = 0;
    for (Node* node : nodes_) {
        if (!node) continue;
        node->scheduled_ = int(count);
        nodes_[count++] = node;
    }
    nodes_.resize(count);
}

} // namespace engine
