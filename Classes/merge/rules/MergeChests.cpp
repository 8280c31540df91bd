#include "merge/rules/MergeChests.h"

#include "Young/Random.h"
#include "Young/Settings.h"
#include "engine/core/Events.h"
#include "merge/rules/BuildMap.h"
#include "merge/rules/MergeConfig.h"
#include "merge/rules/MergeState.h"
#include "shell/VideoRequest.h"

namespace merge::chests {

namespace {

constexpr int builders = 3; // the kind with things that give others; only the map of towns pays it
constexpr int first[kinds] = {2, 0, 0, 0};

StoredNumber held(int kind) {
    return StoredNumber("merge_chest_count" + std::to_string(kind), first[kind], {.most = 1'000'000});
}
const StoredNumber ticketsHeld("merge_ticket");

constexpr struct { int things, level; } inside[] = {{6, 3}, {7, 7}, {6, 9}};

MergeItemData anyThing(int most) {
    const int level = 1 + chance::below(most);
    return {anyChain(level), level};
}

std::vector<MergeItemData> contents(int kind) {
    std::vector<MergeItemData> things;
    if (kind != builders) {
        for (int i = 0; i < inside[kind].things; i++) things.push_back(anyThing(inside[kind].level));
    } else if (map::phase() == 1) {
        things = {{toolhouse, 1}, {printer, 1}};
    } else {
        things = {{map::phase() == 2 ? safetybox : toolhouse + chance::below(3), 1}};
    }
    return things;
}

} // namespace

int count(int kind) {
    return held(kind).get();
}

void add(int by, int kind) {
    held(kind).change(by);
    kept::chestsChanged.isNow();
    engine::events::post(changed);
}

int shown() {
    for (int kind = kinds - 1; kind > 0; kind--)
        if (count(kind)) return kind;
    return 0;
}

int room(int kind) {
    if (kind == builders) return map::phase() == 1 ? 2 : 6;
    return inside[kind].things;
}

std::vector<Placed> open(int kind) {
    if (!count(kind) || freeCells() < room(kind)) return {};
    add(-1, kind);
    return place(contents(kind));
}

int tickets() {
    return ticketsHeld.get();
}
void addTickets(int by) {
    ticketsHeld.change(by);
}

bool wasAway() {
    constexpr int days = 2;
    return kept::lastVisit.get() && kept::lastVisit.secondsSince() > days * MergeConfig::day;
}

int exchange() {
    constexpr int welcomeBack = 2;
    const int paid = tickets() / ticketsForOne, chests = paid + (wasAway() ? welcomeBack : 0);
    kept::lastVisit.isNow();
    addTickets(-paid * ticketsForOne);
    if (chests) add(chests, 0);
    return chests;
}

int videos() {
    return kept::chestVideos.get();
}

bool canWatch() {
    constexpr int pause = 20;
    const bool none = shown() == 0 && !count(0);
    return none && VideoRequest::isReady && videos() < videosADay && kept::chestsChanged.secondsSince() > pause;
}

void watch() {
    VideoRequest::Gettogether(VideoRequestType::mergeChest, {{item::mergeChest, 1}});
}

void videoWatched() {
    kept::chestVideos.oneMore();
    engine::events::post(changed);
}

void reset() {
    for (int kind = 0; kind < kinds; kind++) held(kind).set(first[kind]);
    engine::events::post(changed);
}

} // namespace merge::chests
