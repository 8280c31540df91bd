#include "engine/core/Events.h"

#include "engine/core/Node.h"

#include <algorithm>
#include <memory>
#include <vector>

namespace engine::events {

namespace {

struct Subscription {
    const Node* owner; // nullptr once it has ended
    std::string name;
    std::function<void()> call;
};

// Subscriptions are shared with a delivery under way, so that one may end itself while it runs.
std::vector<std::shared_ptr<Subscription>>& all() {
    static std::vector<std::shared_ptr<Subscription>> list;
    return list;
}

} // namespace

void post(std::string_view name) {
    std::vector<std::shared_ptr<Subscription>> hearing;
    std::copy_if(all().begin(), all().end(), std::back_inserter(hearing),
                 [&](const auto& s) { return s->name == name; });
    for (const auto& one : hearing) {
        if (!one->owner) continue;
        const auto alive = one->owner->weak_from_this().lock(); // the call may remove its own node
        one->call();
    }
}

void subscribe(const Node* owner, std::string_view name, std::function<void()> call) {
    all().push_back(std::make_shared<Subscription>(Subscription{owner, std::string(name), std::move(call)}));
}

void unsubscribe(const Node* owner) {
    std::erase_if(all(), [owner](const auto& one) {
        if (one->owner != owner) return false;
        one->owner = nullptr;
        return true;
    });
}

} // namespace engine::events
