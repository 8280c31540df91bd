#include "merge/rules/BuildTrack.h"

#include <algorithm>
#include <array>

#include "Young/Settings.h"
#include "Young/StarList.h"
#include "engine/core/Events.h"
#include "merge/rules/BuildMap.h"
#include "merge/rules/MergeConfig.h"
#include "merge/rules/Storage.h"
#include "player/CoinsService.h"

namespace merge::track {

namespace {

constexpr MergeItemData beach[] = {{sand, 5},    {sand, 7},   {coconut, 6}, {coconut, 7}, {coconut, 8},
                                   {coconut, 9}, {flower, 6}, {flower, 7},  {flower, 8},  {food, 5},
                                   {food, 6},    {food, 8},   {food, 9}};
constexpr MergeItemData second[] = {{building, 5}, {food, 11},  {building, 8}, {building, 10}, {chair, 5},
                                    {chair, 7},    {chair, 8},  {coconut, 7},  {coconut, 9},   {coconut, 10},
                                    {food, 9},     {flower, 6}, {flower, 10},  {sand, 6},      {sand, 7}};
constexpr MergeItemData third[] = {{building, 9},  {apparel, 8},  {building, 5}, {coconut, 7}, {building, 7},
                                   {building, 11}, {chair, 6},    {chair, 8},    {coconut, 5}, {apparel, 6},
                                   {apparel, 9},   {apparel, 13}, {food, 5},     {food, 7},    {flower, 5},
                                   {flower, 8},    {sand, 6},     {shell, 7},    {shell, 10},  {shell, 9}};
constexpr MergeItemData fourth[] = {
    {building, 7}, {flower, 5}, {building, 9}, {seaside, 10}, {food, 6},    {building, 12}, {chair, 8},   {apparel, 10},
    {coconut, 5},  {chair, 6},  {coconut, 8},  {apparel, 5},  {apparel, 6}, {apparel, 7},   {food, 9},    {seaside, 8},
    {seaside, 14}, {flower, 9}, {sand, 7},     {shell, 8},    {shell, 11},  {swimring, 7},  {swimring, 9}};
constexpr MergeItemData fifth[] = {{treasure, 9}, {treasure, 12}, {adventure, 8},  {adventure, 12}, {adventure, 13},
                                   {building, 7}, {coconut, 5},   {adventure, 14}, {adventure, 16}, {building, 6},
                                   {chair, 7},    {coconut, 8},   {apparel, 8},    {food, 10},      {food, 11},
                                   {seaside, 7},  {seaside, 9},   {seaside, 11},   {treasure, 8},   {flower, 5},
                                   {flower, 9},   {flower, 10},   {sand, 6},       {shell, 11},     {shell, 9},
                                   {swimring, 6}, {treasure, 10}, {treasure, 13},  {treasure, 15}};

struct Picture {
    std::span<const MergeItemData> things;
    int coins, chains; // what it pays; while it is built so many kinds turn up by chance
};
constexpr Picture table[pictures] = {
    {beach, 30'000, 8}, {second, 50'000, 10}, {third, 100'000, 12}, {fourth, 200'000, 14}, {fifth, 1'000'000, 14}};

const StoredNumber current("merge_build_index", 0, {0, pictures - 1}), allDone("merge_build_all", 0, {0, 1});

StarList& flags(int picture) {
    constexpr int most = int(std::size(fifth));
    static const std::vector<StarEntry> each{{.most = 1, .times = most}};
    static std::array<StarList, pictures> all{
        StarList{"merge_build_finished0", each}, StarList{"merge_build_finished1", each},
        StarList{"merge_build_finished2", each}, StarList{"merge_build_finished3", each},
        StarList{"merge_build_finished4", each}};
    return all[size_t(picture)];
}

} // namespace

int index() {
    return current.get();
}
std::span<const MergeItemData> things(int picture) {
    return table[picture].things;
}
bool isBuilt(int picture, int thing) {
    return flags(picture).get(thing);
}
int built(int picture) {
    int all = 0;
    for (int i = 0; i < int(things(picture).size()); i++) all += isBuilt(picture, i);
    return all;
}
int reward(int picture) {
    return table[picture].coins;
}
int openChains() {
    return table[MergeConfig::season() == 1 ? map::phase() : index()].chains;
}

bool wants(MergeItemData item) {
    if (MergeConfig::season() == 1) return map::wants(item);
    const auto all = things(index());
    const auto place = std::ranges::find(all, item);
    return place != all.end() && !isBuilt(index(), int(place - all.begin()));
}

std::vector<int> ready() {
    std::vector<int> places;
    const auto all = things(index());
    for (int i = 0; i < int(all.size()); i++)
        if (!isBuilt(index(), i) && storage::atHand(all[size_t(i)])) places.push_back(i);
    return places;
}

Built build(int thing) {
    const int picture = index();
    if (!std::ranges::count(ready(), thing)) return {};
    storage::use(things(picture)[size_t(thing)]);
    flags(picture).set(thing, 1);
    Built done{.done = true};
    if (built(picture) == int(things(picture).size()) && !allDone.get()) {
        done.coins = reward(picture);
        CoinsService::CompileCount(done.coins);
        picture == pictures - 1 ? allDone.set(1) : current.change(1);
    }
    engine::events::post(changed);
    return done;
}

void reset() {
    current.set(0);
    allDone.set(0);
    for (int picture = 0; picture < pictures; picture++) flags(picture).reset();
    engine::events::post(changed);
}

} // namespace merge::track
