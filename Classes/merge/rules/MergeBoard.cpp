#include "merge/rules/MergeBoard.h"

#include <algorithm>
#include <string>

#include "Young/Clock.h"
#include "Young/Random.h"
#include "Young/StarList.h"
#include "engine/core/Events.h"
#include "engine/store/Store.h"
#include "merge/rules/Album.h"
#include "merge/rules/MergeConfig.h"
#include "merge/rules/MergeState.h"
#include "player/CoinsService.h"
#include "shell/VideoRequest.h"

namespace merge {

namespace {

constexpr int bubbleLasts = 60, videoLasts = 120;

// ---- As it is stored: what lies on each cell, what is known of things that give others, and bubbles

constexpr const char *plateKeys[] = {"merge_plate", "merge_plate2"}, *givesKey = "merge_plate_birth";
constexpr const char* bubblesKey = "merge_bubbles";

using Items = StarRecords<MergeItemData>;
constexpr StarEntry aKind{.most = kinds - 1}, aLevel{.most = topOfAll}, aColumn{.most = columns - 1},
    aRow{.most = rows - 1};
const Items plates[] = {{plateKeys[0], {aKind, aLevel}, {cells, cells}},
                        {plateKeys[1], {aKind, aLevel}, {cells, cells}}};
const Items queue("merge_add_items", {aKind, aLevel});

struct Gives {
    int column, row, charges, full, closed, putIn[2];
};
const StarRecords<Gives> givesStored(givesKey, {aColumn, aRow, {}, {}, {.most = 1}, {}, {}}, {0, cells});

struct Bubble {
    int column, row, bursts;
};
const StarRecords<Bubble> bubbles(bubblesKey, {aColumn, aRow, {.least = 1}}, {0, cells});

int season() {
    return MergeConfig::season() == 1;
}

int cellAt(int column, int row) {
    const int cell = column + columns * row;
    return column >= 0 && column < columns && usable(cell) ? cell : nowhere;
}

void read(Things& things) {
    const auto plate = plates[season()].get();
    for (int cell = 0; cell < cells; cell++)
        things[size_t(cell)] = usable(cell) ? Thing::fresh(known(plate[size_t(cell)])) : Thing();
    for (const auto& [column, row, charges, full, closed, putIn] : givesStored.get())
        if (const int cell = cellAt(column, row); cell != nowhere)
            things[size_t(cell)].recall(charges, full, closed, {putIn[0], putIn[1]});
    for (const auto& [column, row, bursts] : bubbles.get())
        if (const int cell = cellAt(column, row); cell != nowhere && things[size_t(cell)])
            things[size_t(cell)].bursts = std::min(bursts, DeferAllSecs() + bubbleLasts + videoLasts);
}

/// The board, and the texts that it was read from: it follows the store.
struct {
    Things things;
    std::array<std::string, 3> texts;
} lying;

std::array<const char*, 3> keys() {
    return {plateKeys[season()], givesKey, bubblesKey};
}

bool isAsKept() {
    const auto& all = engine::Store::get().all();
    return std::ranges::equal(keys(), lying.texts, [&](const char* key, const std::string& text) {
        const auto found = all.find(std::string_view(key));
        const auto* now = found == all.end() ? nullptr : std::get_if<std::string>(&found->second);
        return now ? *now == text : text.empty();
    });
}

void remember() {
    std::ranges::transform(keys(), lying.texts.begin(), [](const char* key) { return engine::Store::get().text(key); });
}

Things& board() {
    constexpr size_t shortest = 2 * cells; // the text of a board
    if (isAsKept() && !lying.texts[0].empty()) return lying.things;
    read(lying.things);
    remember();
    if (lying.texts[0].size() < shortest) deal();
    return lying.things;
}

void write() {
    std::vector<MergeItemData> plate;
    std::vector<Gives> giving;
    std::vector<Bubble> floating;
    for (int cell = 0; cell < cells; cell++) {
        const auto& [item, charges, full, closed, putIn, bursts] = lying.things[size_t(cell)];
        const int x = cell % columns, y = cell / columns;
        plate.push_back(item);
        if (generator(item)) giving.push_back({x, y, charges, full, closed, {putIn[0], putIn[1]}});
        if (bursts) floating.push_back({x, y, bursts});
    }
    plates[season()].set(plate);
    givesStored.set(giving);
    bubbles.set(floating);
    remember();
    engine::events::post(changed);
}

// ---- Cells

std::vector<int> cellsWhere(auto is) {
    std::vector<int> found;
    const Things& all = board();
    for (int cell = 0; cell < cells; cell++)
        if (usable(cell) && is(all[size_t(cell)])) found.push_back(cell);
    return found;
}
std::vector<int> freeOnes() {
    return cellsWhere([](const Thing& thing) { return !thing; });
}
std::vector<int> cellsWith(MergeItemData item, bool inBubble = false) {
    return cellsWhere([&](const Thing& thing) { return item && thing.item == item && inBubble == bool(thing.bursts); });
}

/// Stores nothing yet.
int putAnywhere(const Thing& thing) {
    const auto free = freeOnes();
    if (free.empty() || !thing) return nowhere;
    const int cell = free[size_t(chance::below(int(free.size())))];
    board()[size_t(cell)] = thing;
    album::discover(thing.item);
    return cell;
}

} // namespace

// ---- Things

Thing Thing::fresh(MergeItemData item) {
    if (item.type == magicStone && MergeConfig::season() == 0) item = {blueStone, 4}; // these belong to season 1
    const Generator* gives = generator(item);
    if (!gives) return {item};
    return {item, gives->locked ? 0 : gives->charges, gives->locked ? DeferAllSecs() + gives->rests : 0};
}

void Thing::recall(int charged, int fullAt, bool isClosed, std::array<int, 2> inIt) {
    const Generator* gives = generator(item);
    if (!gives) return;
    charges = std::clamp(charged, gives->rests ? 0 : 1, gives->charges);
    full = std::clamp(fullAt, 0, DeferAllSecs() + gives->rests);
    closed = isClosed;
    for (size_t i = 0; i < putIn.size(); i++) putIn[i] = std::clamp(inIt[i], 0, gives->needs[i].count);
}

int Thing::needs(MergeItemData other) const {
    const Generator* gives = generator(item);
    if (!gives || closed || bursts) return 0;
    for (size_t i = 0; i < putIn.size(); i++)
        if (gives->needs[i].item == other) return gives->needs[i].count - putIn[i];
    return 0;
}

bool Thing::hungry() const {
    const Generator* gives = generator(item);
    return gives && putIn[0] + putIn[1] < gives->needed();
}

int Thing::secondsToFull() const {
    return charges || !generator(item) ? 0 : std::max(full - DeferAllSecs(), 0);
}
int Thing::secondsToBurst() const {
    return bursts ? std::clamp(bursts - DeferAllSecs(), 0, bubbleLasts) : 0;
}

// ---- The board

const Things& things() {
    return board();
}
const Thing& at(int cell) {
    static const Thing none;
    return usable(cell) ? board()[size_t(cell)] : none;
}

int freeCells() {
    return int(freeOnes().size());
}

int count(MergeItemData item) {
    return int(cellsWith(item).size());
}

std::vector<std::pair<int, int>> twins() {
    std::vector<std::pair<int, int>> found;
    const Things& all = board();
    const auto mergeable = cellsWhere([](const Thing& thing) { return !thing.bursts && canMerge(thing.item); });
    for (const int one : mergeable)
        for (const int other : mergeable)
            if (one < other && all[size_t(one)].item == all[size_t(other)].item) found.emplace_back(one, other);
    return found;
}

Fit fit(int from, int to) {
    const Thing &held = at(from), &there = at(to);
    if (from == to || !usable(to) || !held) return Fit::no;
    if (!there || held.bursts || there.bursts) return Fit::moves;
    if (held.item == there.item) return canMerge(held.item) ? Fit::merges : Fit::no;
    if (there.needs(held.item) > 0) return Fit::feeds;
    const int upTo = copiesUpTo(held.item);
    const bool copies = upTo && held.item.type != there.item.type && !copiesUpTo(there.item);
    return copies && there.item.level <= upTo ? Fit::copies : Fit::moves;
}

Drop drop(int from, int to) {
    refresh();
    Drop done{fit(from, to)};
    if (done.what == Fit::no) return done;
    Thing &held = board()[size_t(from)], &there = board()[size_t(to)];
    switch (done.what) {
        case Fit::merges:
            done.made = merged(held.item);
            held = {};
            there = Thing::fresh(done.made);
            album::discover(done.made);
            if (comesTwice(done.made)) {
                Thing twin = Thing::fresh(done.made);
                twin.bursts = DeferAllSecs() + bubbleLasts;
                done.twin = putAnywhere(twin);
            }
            break;
        case Fit::copies:
            held = there;
            done.made = there.item;
            break;
        case Fit::feeds: {
            const auto& needs = generator(there.item)->needs;
            there.putIn[needs[0].item == held.item ? 0 : 1]++;
            held = {};
            break;
        }
        default:
            std::swap(held, there);
    }
    write();
    return done;
}

Given use(int cell) {
    refresh();
    if (!at(cell) || at(cell).bursts) return {};
    Thing& thing = board()[size_t(cell)];
    if (thing.item.type == coinHeap) {
        const int coins = coinsIn(thing.item.level);
        thing = {};
        CoinsService::CompileCount(coins);
        write();
        return {.coins = coins};
    }
    if (!thing.gives() || !freeCells()) return {};
    const Generator& gives = *generator(thing.item);
    Given given{.item = gives.draw()};
    given.cell = putAnywhere(Thing::fresh(given.item));
    if (--thing.charges == 0) {
        if (gives.stays)
            thing.full = DeferAllSecs() + gives.rests;
        else
            thing = {};
    }
    write();
    return given;
}

// ---- The bar

int price(int cell) {
    const Thing& thing = at(cell);
    const int type = thing.item.type;
    const bool isForSale = thing && !thing.bursts && !copiesUpTo(thing.item) && type != coinHeap &&
                           !(type >= toolhouse && type <= safetybox) && !thing.secondsToFull();
    return isForSale ? sellPrice(thing.item.level) : 0;
}

int sell(int cell) {
    const int coins = price(cell);
    if (!coins) return 0;
    CoinsService::CompileCount(coins);
    lift(cell);
    return coins;
}

int wakePrice(int cell) {
    const int left = at(cell).secondsToFull();
    if (!left) return 0;
    const Generator& gives = *generator(at(cell).item);
    const int percent = int(100LL * left / gives.rests), tenths = percent * gives.skipPrice / 10;
    return tenths / 10 + (tenths % 10 > 5);
}

bool wake(int cell) {
    if (!at(cell).secondsToFull()) return true;
    if (!MergeConfig::payRubies(wakePrice(cell))) return false;
    board()[size_t(cell)].full = 0;
    refresh();
    return true;
}

bool buyBubble(int cell) {
    refresh();
    if (!at(cell).bursts) return true;
    if (!CoinsService::pay(bubblePrice(at(cell).item.level))) return false;
    board()[size_t(cell)].bursts = 0;
    write();
    return true;
}

int bubbleVideos() {
    return kept::bubbleVideos.get();
}

void watchForBubble(int cell) {
    refresh();
    const auto [type, level] = at(cell).item;
    if (!at(cell).bursts) return;
    kept::videoItem.set(type * 100 + level);
    board()[size_t(cell)].bursts = DeferAllSecs() + bubbleLasts + videoLasts;
    write();
    VideoRequest::Gettogether(VideoRequestType::mergeBubble, {});
}

void bubbleVideoWatched() {
    const int number = kept::videoItem.get();
    const MergeItemData item = known({number / 100, number % 100});
    kept::videoItem.set(0);
    kept::bubbleVideos.oneMore();
    if (const auto found = cellsWith(item, true); !found.empty()) {
        board()[size_t(found[0])].bursts = 0;
        write();
    } else if (item) { // it has burst meanwhile
        await(item);
    }
    engine::events::post(bubbleVideosChanged);
}

void refresh() {
    const int now = DeferAllSecs();
    bool passed = false;
    for (Thing& thing : board()) {
        const Generator* gives = generator(thing.item);
        const bool fills = gives && !thing.charges && thing.full <= now;
        if (thing.bursts && thing.bursts <= now)
            thing = {};
        else if (fills)
            thing.charges = gives->charges, thing.full = 0;
        else
            continue;
        passed = true;
    }
    if (passed) write();
}

// ---- For the other rules

std::vector<Placed> place(const std::vector<MergeItemData>& items) {
    std::vector<Placed> placed;
    for (const MergeItemData& item : items) {
        const int cell = putAnywhere(Thing::fresh(item));
        if (cell == nowhere) break;
        placed.push_back({item, cell});
    }
    if (!placed.empty()) write();
    return placed;
}

bool remove(MergeItemData item) {
    const auto found = cellsWith(item);
    if (found.empty()) return false;
    lift(found[0]);
    return true;
}

Thing lift(int cell) {
    if (!at(cell)) return {};
    const Thing thing = std::exchange(board()[size_t(cell)], {});
    write();
    return thing;
}

int lay(const Thing& thing) {
    const auto free = freeOnes();
    if (free.empty() || !thing) return nowhere;
    board()[size_t(free[0])] = thing;
    write();
    return free[0];
}

void deal() {
    constexpr std::pair<MergeItemType, int> others[] = {{food, 9}, {chair, 7}, {vacation, 7}, {tasty, 6}};
    lying.things = {};
    for (const int cell : {cellAt(7, 1), cellAt(8, 1)}) lying.things[size_t(cell)] = Thing::fresh({flower, 1});
    write();
    album::discover({flower, 1});
    for (const auto& [type, times] : others) place(std::vector(size_t(times), MergeItemData{type, 1}));
}

// ---- The queue

std::vector<MergeItemData> waiting() {
    std::vector<MergeItemData> items;
    for (const MergeItemData& item : queue.get())
        if (known(item)) items.push_back(known(item));
    return items;
}

void await(MergeItemData item) {
    auto items = waiting();
    items.push_back(item);
    queue.set(items);
    engine::events::post(changed);
}

std::vector<Placed> letIn() {
    const auto items = waiting();
    const auto rest = items.begin() + std::min<long>(freeCells(), long(items.size()));
    queue.set({rest, items.end()});
    return place({items.begin(), rest});
}

} // namespace merge
