#include "shell/Feature.h"

#include <algorithm>
#include <map>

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

/// Who counts this item, and how; two nulls where the item service does.
std::pair<const Feature*, const CountedItem*> counterOf(GameItem item) {
    for (const Feature* feature : inUse()) { // asked all the time: without a list of all
        if (feature->tickets.item.add && feature->tickets.item.item == item) return {feature, &feature->tickets.item};
        for (const CountedItem& counted : feature->items)
            if (counted.item == item) return {feature, &counted};
    }
    return {};
}

/// Whose screens are open.
auto& played() {
    static std::map<const Feature*, std::weak_ptr<void>> events;
    return events;
}
std::vector<const Feature*> ofAttempt; // those that ran when the level began

} // namespace

PerFeature collected{};
PerTask done{};

void beginAttempt() {
    collected = {};
    done = {};
    endAttempt();
    std::ranges::copy_if(inUse(), std::back_inserter(ofAttempt), [](const Feature* each) { return each->left() > 0; });
}

void endAttempt() {
    ofAttempt.clear();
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

const CountedItem* countedBy(GameItem item) {
    return counterOf(item).second;
}

namespace {

/// Of what the player has, so many were paid for.
StoredNumber paid(GameItem item) {
    return StoredNumber("paid_item" + std::to_string(item));
}

} // namespace

bool isPlayed(const Feature& feature) {
    const auto open = played().find(&feature);
    return open != played().end() && !open->second.expired();
}
std::shared_ptr<void> play(const Feature& feature) {
    auto held = played()[&feature].lock();
    if (!held) played()[&feature] = held = std::make_shared<int>();
    return held;
}

namespace {
/// An event counts it, and doesn't run just now.
bool isOver(GameItem item) {
    const Feature* event = counterOf(item).first;
    return event && event->run.type != EActivitiesType::none && !event->running();
}
} // namespace

bool isOver(const Product& product) {
    bool sold = false, runs = false;
    for (const Feature* feature : inUse())
        for (const Sale& sale : feature->sales) {
            if (!std::ranges::count(sale.products, product.number, &Product::number)) continue;
            sold = true;
            runs = runs || feature->run.type == EActivitiesType::none || feature->running();
        }
    return (sold && !runs) || std::ranges::any_of(product.goods, [](const Item& one) { return isOver(one.item); });
}

void countAsPaid(Item goods) {
    if (countedBy(goods.item)) paid(goods.item).change(goods.count);
}

void keepIfOver(Item won) {
    const Feature* event = counterOf(won.item).first;
    if (event && event->isTimed() && event->left() < 1) countAsPaid(won);
}

bool keptForNextRun(Item bought) {
    countAsPaid(bought);
    const bool late = isOver(bought.item);
    if (late) countedBy(bought.item)->add(bought.item, bought.count); // nobody can use them before it begins
    return late;
}

std::vector<Item> forNextRun(const Feature& event) {
    std::vector<Item> all;
    for (const auto* counted : event.counts()) {
        const int count = counted->get ? std::min(paid(counted->item).get(), counted->get()) : 0;
        if (count) all.push_back({counted->item, count});
    }
    return all;
}

void beginAnew(const Feature& event, void (*begins)()) {
    countPaid();
    const auto stays = forNextRun(event); // the run begins without it, and then it comes back
    for (const auto& [item, count] : stays) countedBy(item)->add(item, -count);
    if (begins) begins();
    for (const auto& [item, count] : stays) countedBy(item)->add(item, count);
    for (const auto* counted : event.counts())
        if (counted->changed()) engine::events::post(counted->changed());
}

void countPaid() {
    for (const Feature* feature : inUse())
        for (const auto* counted : feature->counts())
            if (counted->get && paid(counted->item).get() > counted->get()) paid(counted->item).set(counted->get());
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

std::vector<const CountedItem*> Feature::counts() const {
    std::vector<const CountedItem*> all;
    if (tickets.item.add) all.push_back(&tickets.item);
    for (const CountedItem& counted : items) all.push_back(&counted);
    return all;
}

bool Feature::running() const {
    return left() > 0 || features::isPlayed(*this) || std::ranges::count(features::ofAttempt, this);
}
