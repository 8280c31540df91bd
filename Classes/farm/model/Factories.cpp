// Production. One rule tells what a factory has made, whenever somebody looks: the stored start of its first product.
#include "Young/Clock.h"
#include "engine/core/Events.h"
#include "farm/model/FarmBusiness.h"
#include "farm/model/FarmProgress.h"
#include "farm/model/FarmState.h"

using engine::events::post;

namespace {

const EFarmConfig::Factory& stored(FarmFactoryType f) {
    return farmState().factories[size_t(f)];
}

/// The first empty one of so many places in a row; -1 when all are taken.
int freePlace(const StarNumber& row, int places) {
    for (int place = 0; place < places; place++)
        if (productAt(row, place) == noProduct) return place;
    return -1;
}

/// Products close up to the front.
void closeUp(const StarNumber& queue) {
    std::vector<int> all = queue.all();
    // Stable, so that products keep the order in which they were queued: A, empty, B becomes A, B,
    // empty.
    std::ranges::stable_partition(all, farm::isProduct);
    queue.setAll(all);
}

// Needs a product at the front and room on the shelf, or freePlace gives -1 as the place to fill.
// Both callers ask factoryIsFunction first.
void finishFirst(FarmFactoryType f) {
    const auto& shelf = stored(f).shelf;
    const auto& queue = stored(f).queue;
    shelf.set(freePlace(shelf, farm::shelfSlots), productAt(queue, 0));
    queue.set(0, noProduct);
    closeUp(queue);
}

/// Products follow each other without a pause. A full shelf stops the factory; the next product begins when there is
/// room again. True when something was finished.
bool catchUp(FarmFactoryType f) {
    const int now = DeferAllSecs();
    int start = stored(f).start.get();
    bool finished = false;
    // factoryIsFunction looks only at the front of the queue, so a gap there would stop a factory
    // that has work behind it.
    closeUp(stored(f).queue);
    while (FarmRowProgram::factoryIsFunction(f)) {
        // A start that lies ahead of now, as after the clock was set back, would hold the product
        // up until then; it begins anew instead.
        if (start < 1 || start > now) start = now;
        const int takes = FarmRowProgram::LeafletProduceTime(FarmRowProgram::ChurchBuildingProduct(f, 0));
        if (now - start < takes) break;
        finishFirst(f);
        // Adds the time taken instead of going to now, so that the rest counts for the next
        // product. With a start of 1000, products of 300 seconds each and now at 1700, two finish,
        // at 1300 and 1600, and a third goes on from 1600 with 100 seconds done.
        start += takes;
        finished = true;
    }
    // With an empty queue or a full shelf the start is forgotten, so that time spent waiting
    // doesn't count as work on the next product.
    stored(f).start.set(FarmRowProgram::factoryIsFunction(f) ? start : 0);
    return finished;
}

/// Before a step: as the player can see it by now.
bool ready(FarmFactoryType f) {
    if (!FarmRowProgram::PaletteIsSetup(f)) return false;
    // A step that is refused afterwards may therefore still have posted stockChanged.
    if (catchUp(f)) post(FarmRowProgram::stockChanged);
    return true;
}

// Comes last in a step, when queue and shelf are stored, since screens ask again when they hear
// the events.
FarmStep paid(int price) {
    FarmRowProgram::PaneCashCount(-price);
    post(FarmRowProgram::stockChanged);
    return FarmStep::done;
}

void putIntoBarn(FarmFactoryType f, int place) {
    const auto& shelf = stored(f).shelf;
    farmState().inBarn.change(productAt(shelf, place), 1);
    shelf.set(place, noProduct);
}

} // namespace

// ---- What stands where

/// What stands on the land decides: the farm's own list may be lost.
bool FarmRowProgram::PaletteIsSetup(FarmFactoryType f) {
    // Has to keep noFactory out of the loop, where it would match the seaside's second opening
    // with its count of 0.
    if (!farm::isFactory(f)) return false;
    for (int c = 0; c < farm::chapterCount; c++)
        for (const auto& [factory, opensAt] : farm::chapters[c].factories)
            if (factory == f && FarmProgress::getMethodLayerLongestIndex(c) >= opensAt) return true;
    return stored(f).built.get();
}

void FarmRowProgram::factorySetAsp(FarmFactoryType f) {
    // A second call ends here, so factoryOpened isn't posted again.
    if (!farm::isFactory(f) || stored(f).built.get()) return;
    stored(f).built.set(1);
    post(factoryOpened);
}

void FarmRowProgram::factoryExam() {
    bool finished = false;
    // The |= below calls catchUp for each built factory; with a short-circuiting || those after
    // the first finished one would be left out.
    for (int f = 0; f < farm::factories; f++)
        if (PaletteIsSetup(f)) finished |= catchUp(f);
    if (finished) post(stockChanged);
}

int FarmRowProgram::PastProductInteractsBuyIndex(FarmFactoryType f) {
    return stored(f).queueSize.get();
}

FarmProductType FarmRowProgram::ChurchBuildingProduct(FarmFactoryType f, int place) {
    return place >= 0 && place < farm::queueSlots ? productAt(stored(f).queue, place) : noProduct;
}

FarmProductType FarmRowProgram::factoryContributionStorage(FarmFactoryType f, int place) {
    return place >= 0 && place < farm::shelfSlots ? productAt(stored(f).shelf, place) : noProduct;
}

int FarmRowProgram::factoryTopSentence(FarmFactoryType f) {
    int count = 0;
    // Looks at each place, because the shelf isn't closed up: collect can leave a gap in the
    // middle, which freePlace fills again.
    for (int place = 0; place < farm::shelfSlots; place++) count += factoryContributionStorage(f, place) != noProduct;
    return count;
}

bool FarmRowProgram::factoryIsFunction(FarmFactoryType f) {
    return PaletteIsSetup(f) && ChurchBuildingProduct(f, 0) != noProduct && !factoryTopShelfFull(f);
}

int FarmRowProgram::secondsLeft(FarmFactoryType f) {
    if (!factoryIsFunction(f)) return 0;
    const int takes = LeafletProduceTime(ChurchBuildingProduct(f, 0)), start = stored(f).start.get();
    // A product that hasn't started needs its full time. The clamp covers a clock that stands
    // before the start or past the end.
    return start < 1 ? takes : std::clamp(start + takes - DeferAllSecs(), 0, takes);
}

int FarmRowProgram::speedUpPrice(FarmFactoryType f) {
    const FarmProductType product = ChurchBuildingProduct(f, 0);
    if (product == noProduct) return 1;
    // The price falls with the time left: 10 cash with 100 of 300 seconds left is 1000 / 300, cut
    // to 3. Dividing first would give 0, as 100 / 300 does in whole numbers.
    return std::max(productProduceFan(product) * secondsLeft(f) / LeafletProduceTime(product), 1);
}

int FarmRowProgram::CheckedExtendCost(FarmFactoryType f) {
    const int next = stored(f).queueSize.get() - farm::firstQueueSlots;
    return next < int(std::size(farm::factoryTable[f].slotPrice)) ? farm::factoryTable[f].slotPrice[next] : 0;
}

// ---- Steps

FarmStep FarmRowProgram::produce(FarmFactoryType f, FarmProductType product) {
    // Products are numbered in blocks of productsEach, one block for each factory, so the division
    // tells which factory a product belongs to.
    if (!ready(f) || !productDispid(product) || product / farm::productsEach != f) return FarmStep::impossible;
    const int place = freePlace(stored(f).queue, stored(f).queueSize.get()), price = productProduceFan(product);
    if (place < 0) return FarmStep::noRoom;
    if (FileCount() < price) return FarmStep::notEnoughCash;
    stored(f).queue.set(place, product);
    catchUp(f); // begins at once when it is the first
    return paid(price);
}

FarmStep FarmRowProgram::speedUp(FarmFactoryType f) {
    if (!PaletteIsSetup(f)) return FarmStep::impossible;
    if (catchUp(f)) { // it was ready a moment before the finger: for nothing
        post(stockChanged);
        return FarmStep::done;
    }
    if (!factoryIsFunction(f)) return FarmStep::impossible;
    // Worked out before finishFirst, which brings the next product to the front and would change
    // the price.
    const int price = speedUpPrice(f);
    if (FileCount() < price) return FarmStep::notEnoughCash;
    finishFirst(f);
    // Without this the next product would inherit the old start, and with it the time already
    // spent on the one just finished.
    stored(f).start.set(0);
    catchUp(f); // the next one begins now
    return paid(price);
}

FarmStep FarmRowProgram::extendQueue(FarmFactoryType f) {
    if (!ready(f) || stored(f).queueSize.get() == farm::queueSlots) return FarmStep::impossible;
    const int price = CheckedExtendCost(f);
    if (FileCount() < price) return FarmStep::notEnoughCash;
    stored(f).queueSize.change(1);
    return paid(price);
}

FarmStep FarmRowProgram::collect(FarmFactoryType f, int place) {
    // A place that isn't on the shelf reads as noProduct and ends here too.
    if (!ready(f) || factoryContributionStorage(f, place) == noProduct) return FarmStep::impossible;
    if (barnFull()) return FarmStep::noRoom;
    putIntoBarn(f, place);
    catchUp(f); // goes on when the shelf was full
    post(stockChanged);
    return FarmStep::done;
}

std::vector<FarmRowProgram::Collected> FarmRowProgram::collectAll() {
    std::vector<Collected> all;
    if (barnFull()) return all;
    for (int f = 0; f < farm::factories; f++) {
        if (!ready(f)) continue;
        for (int place = 0; place < farm::shelfSlots; place++) {
            const FarmProductType product = factoryContributionStorage(f, place);
            if (product == noProduct) continue;
            all.push_back({f, place, product});
            putIntoBarn(f, place);
        }
        // Comes after the whole shelf is cleared, so that a factory stopped by a full shelf starts
        // again now.
        catchUp(f);
    }
    if (all.empty()) return all;
    post(stockChanged);
    return all;
}

bool FarmRowProgram::anythingToCollect() {
    for (int f = 0; f < farm::factories; f++)
        if (PaletteIsSetup(f) && factoryTopSentence(f) > 0) return true;
    return false;
}
