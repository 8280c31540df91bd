#include "shell/Feature.h"

namespace features {

namespace {

std::array<const Feature*, size_t(FeatureId::count)> byId(const FeatureTable& table) {
    static const Feature none;
    std::array<const Feature*, size_t(FeatureId::count)> found;
    found.fill(&none);
    for (const auto& [id, feature] : table) found[size_t(id)] = feature;
    return found;
}

auto& inUse() {
    static auto table = byId(featureTable());
    return table;
}

} // namespace

PerFeature collected{};

const Feature& get(FeatureId id) {
    return *inUse()[size_t(id)];
}

void use(const FeatureTable* table) {
    inUse() = byId(table ? *table : featureTable());
}

} // namespace features
