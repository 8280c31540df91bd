#include "farm/model/FarmProgress.h"

#include <limits>
#include <utility>

#include "Young/Moment.h"
#include "Young/Settings.h"
#include "Young/StarList.h"
#include "engine/core/Events.h"
#include "farm/model/FarmBusiness.h"
#include "player/CoinsService.h"
#include "player/Rewards.h"
#include "player/ShownLater.h"
#include "player/Stars.h"

using engine::events::post;

namespace {

StarList map("farm_layer_config");

StarNumber placesOf(int chapter) {
    return {map, {.most = farm::chapters[chapter].size()}};
}

// The current chapter and the last two only tell others; `built` says it all.
const StarNumber unused(map, {});
const StarNumber currentChapter(map, {.most = farm::chapterCount});
const StarNumber lesson(map, {});
const StarNumber built[] = {placesOf(0), placesOf(1), placesOf(2), placesOf(3), placesOf(4)};
const StarNumber isComplete(map, {.most = 1, .times = farm::chapterCount});
const StarNumber tally(map, {.times = farm::chapterCount});
static_assert(std::size(built) == farm::chapterCount);

const StoredMoment ripe("farm_run_endtime");

int inRange(int chapter) {
    return std::clamp(chapter, 0, farm::chapterCount - 1);
}

const farm::Checkpoint* checkpointAt(const farm::Chapter& chapter, int places) {
    const auto found = std::ranges::find(chapter.checkpoints, places, &farm::Checkpoint::built);
    return found == chapter.checkpoints.end() ? nullptr : &*found;
}

/// The last reward, until the player has looked at it. It never ends: at the exit, what it holds back would miss it.
HeldGoods& unseen = *new HeldGoods;

} // namespace

FarmProgress::Build FarmProgress::last;
std::optional<FarmProgress::Area> FarmProgress::replay;

// ---- Stars

int FarmProgress::stars() {
    return std::max(GamePoliteLayer::getTopUnmanagedNum(), 0);
}

void FarmProgress::addStars(int by) {
    const long long sum = (long long)stars() + by;
    GamePoliteLayer::setTopCalendarNum(int(std::clamp<long long>(sum, 0, std::numeric_limits<int>::max())));
    post(starsChanged);
}

// ---- Chapters and places

/// The first one that isn't complete. What is built decides, so that no stored number leaves a gap or leads past the
/// end.
int FarmProgress::index() {
    int chapter = 0;
    while (chapter < farm::chapterCount - 1 && completed(chapter)) chapter++;
    return chapter;
}

void FarmProgress::beginVisit() {
    m_index = index();
    replay.reset();
    rewardSeen();
}

void FarmProgress::lookAt(int chapter) {
    m_index = std::clamp(chapter, 0, index());
}

int FarmProgress::getMethodLayerLongestIndex(int chapter) {
    const int c = chapter < 0 ? m_index : inRange(chapter);
    return built[c].get();
}

bool FarmProgress::completed(int chapter) {
    return getMethodLayerLongestIndex(inRange(chapter)) == farm::chapters[inRange(chapter)].size();
}

int FarmProgress::getBuildPlaceStar() {
    const int next = getFarmKeepCurrentArchitectureChapterIndex();
    return next < current().size() ? current().places[size_t(next)].stars : 0;
}

bool FarmProgress::canBuild() {
    return !completed(index()) && stars() >= getBuildPlaceStar();
}

// ---- Building

bool FarmProgress::build() {
    if (!canBuild()) return false;
    const int c = index(), place = getMethodLayerLongestIndex(c), now = place + 1, price = getBuildPlaceStar();
    const farm::Chapter& where = farm::chapters[c];

    last = {c, place, checkpointAt(where, now), farm::noFactory, now == where.half() || now == where.size()};
    built[c].set(now);
    tally.set(c, now);
    isComplete.set(c, completed(c));
    currentChapter.set(index());
    if (last.area) replay = Area{c, now == where.half() ? 0 : where.half(), now};
    if (last.area || place == where.fields[0] || place == where.fields[1]) ripe.isNow();

    addStars(-price);
    rewardSeen();
    if (last.reward) {
        for (const Item& one : last.reward->rewards) {
            if (!one.count) continue;
            unseen.push_back(holdBack(one));
            credit(one);
        }
    }
    for (const auto& [factory, opensAt] : where.factories) {
        if (opensAt != now) continue;
        last.factory = factory;
        FarmRowProgram::factorySetAsp(factory);
    }
    post(placeBuilt);
    return true;
}

void FarmProgress::rewardSeen() {
    unseen.clear();
}

void FarmProgress::replayOver() {
    if (!replay) return;
    replay.reset();
    post(replayEnded);
}

// ---- Counters

FarmProgress::Progress FarmProgress::starProgress() {
    const farm::Chapter& shown = chapter(shownChapter());
    return {shown.stars(getMethodLayerLongestIndex(shownChapter())), shown.stars()};
}

FarmProgress::Progress FarmProgress::areaProgress() {
    const int half = chapter(shownChapter()).half(), places = getMethodLayerLongestIndex(shownChapter());
    if (replay) return {half, half};
    return {places < half ? places : places - half, half};
}

const farm::Checkpoint& FarmProgress::nextCheckpoint() {
    const auto& all = chapter(shownChapter()).checkpoints;
    const int places = getMethodLayerLongestIndex(shownChapter());
    const auto next = std::ranges::find_if(all, [places](const auto& one) { return one.built > places; });
    return next == all.end() ? all.back() : *next;
}

bool FarmProgress::checkOpenHandler() {
    return FarmRowProgram::PaletteIsSetup(0);
}

// ---- Crops

int FarmProgress::ForkFarmTime() {
    const int left = ripe.secondsLeft(ripening);
    return left ? left : -1;
}

bool FarmProgress::hasField(int c, int number) {
    return getMethodLayerLongestIndex(c) > chapter(c).fields[number];
}

std::optional<int> FarmProgress::harvestChapter() {
    if (ForkFarmTime() >= 0) return {};
    for (int c = m_index; c >= 0; c--)
        if (hasField(c, 0)) return c;
    return {};
}

std::optional<FarmProgress::Harvest> FarmProgress::harvest() {
    const auto c = harvestChapter();
    if (!c) return {};
    const bool second = hasField(*c, 1);
    const Harvest taken{*c, 2000 + 400 * *c + (second ? 200 : 0), second};
    ripe.isIn(ripening);
    CoinsService::CompileCount(taken.coins);
    post(cropsChanged);
    return taken;
}

// ---- Lessons

int FarmProgress::ModelingIndex() {
    return lesson.get();
}

void FarmProgress::EmailGuideIndex(int step) {
    lesson.set(step);
}
