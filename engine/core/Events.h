// Named events: one bus for the whole game, no payload, delivered at once inside post().
// Nodes subscribe with Node::on; their subscriptions end with them.
#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace engine {

class Node;

namespace events {

/// Calls everyone who listens now. Who subscribes during the delivery hears the next one; who leaves hears nothing
/// more.
void post(std::string_view name);

/// Used by Node::on; `owner` is only compared.
void subscribe(const Node* owner, std::string_view name, std::function<void()> call);
void unsubscribe(const Node* owner);

} // namespace events
} // namespace engine
