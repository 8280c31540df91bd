#include "shell/Feature.h"

#include <algorithm>

#include "Young/Settings.h"
#include "engine/core/Events.h"

namespace features {

namespace {

using ById = std::array<const Feature*, size_t(FeatureId::count)>;

ById byId(const FeatureTable& table) {
    static const Feature none;
    ById found;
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
PerTask done{};

void beginAttempt() {
    collected = {};
    done = {};
}

void collect(FeatureId id, int tickets) {
    collected[size_t(id)] += tickets;
    engine::events::post(ticketsChanged(id));
}

void countForPass(PassTask task, int times) {
    done[size_t(task)] += times;
}

std::string ticketsChanged(FeatureId id) {
    return "tickets_changed_" + std::to_string(int(id));
}

const Feature::CountedItem* countedBy(GameItem item) {
    for (const Feature* feature : inUse())
        for (const Feature::CountedItem& counted : feature->items)
            if (counted.item == item) return &counted;
    return nullptr;
}

namespace {

StoredNumber kept(GameItem item) {
    return StoredNumber("kept_item" + std::to_string(item));
}

} // namespace

const Feature* over(GameItem item) {
    for (const Feature* feature : inUse())
        if (std::ranges::count(feature->items, item, &Feature::CountedItem::item))
            return feature->run.type == EActivitiesType::none || feature->running() ? nullptr : feature;
    return nullptr;
}

bool isOver(const Product& product) {
    bool sold = false, runs = false;
    for (const Feature* feature : inUse())
        for (const Sale& sale : feature->sales) {
            if (!std::ranges::count(sale.products, product.number, &Product::number)) continue;
            sold = true;
            runs = runs || feature->run.type == EActivitiesType::none || feature->running();
        }
    return (sold && !runs) || std::ranges::any_of(product.goods, [](const Item& one) { return over(one.item); });
}

bool keptForNextRun(Item bought) {
    if (!over(bought.item)) return false;
    kept(bought.item).change(bought.count);
    return true;
}

void handOverKept(const EventRun& run) {
    for (const Feature* feature : inUse()) {
        if (feature->run.type != run.type) continue;
        for (const auto& [item, add, get, changed, picture] : feature->items) {
            const int count = kept(item).get();
            if (!count) continue;
            kept(item).set(0);
            add(item, count);
        }
    }
}

const Feature& get(FeatureId id) {
    return *inUse()[size_t(id)];
}

const char* name(FeatureId id) {
    static constexpr const char* names[] = {
#define FEATURE(name, run, row) #name,
#include "shell/FeatureList.inc"
#undef FEATURE
    };
    return names[size_t(id)];
}

const ById& all() {
    return inUse();
}

void use(const FeatureTable* table) {
    inUse() = byId(table ? *table : featureTable());
}

} // namespace features
