/*
 * Ties the player's progress to the map on view: it builds the picture of a chapter, moves between
 * chapters and plays the harvest. Progress changes first, and the picture follows; a harvest is
 * taken at once, while its crops and the coin counter catch up in a show. The shared flag isForbid
 * marks such a show or a journey, and keeps a second journey and the growth of crops out of it.
 * Each new picture needs the same steps after it: place the camera, then put up the sign over the
 * next place.
 */
#include "farm/map/FarmLand.h"

#include <utility>

#include "Young/Effects.h"
#include "Young/Places.h"
#include "Young/Random.h"
#include "Young/Sound.h"
#include "engine/core/Events.h"
#include "engine/core/Stage.h"
#include "engine/graphics/Sprite.h"
#include "engine/layout/Layout.h"
#include "farm/map/FarmScreens.h"
#include "farm/model/FarmBusiness.h"
#include "made/names/farm.h"
#include "made/names/farm_map.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "player/ShownLater.h"
#include "shell/Find.h"
#include "shell/TextTable.h"

using namespace engine;

namespace {

/// To the coins, at so many points a second.
Seconds flight(Point from, float pace) {
    return calculateDrawing((CoinsService::endPos - from).length(), pace);
}

} // namespace

std::shared_ptr<FarmPointerPossible> FarmPointerPossible::onScreen() {
    const Node* const scene = Stage::get().scene();
    if (!scene) return nullptr;
    // Looks just at the scene's own children, not deeper.
    for (const auto& child : scene->children()) {
        if (auto map = std::dynamic_pointer_cast<FarmPointerPossible>(child)) return map;
    }
    return nullptr;
}

bool FarmPointerPossible::init() {
    beginVisit();
    // This loads the map and sets content, which the lookups below need.
    LandLayer::init();
    holder = find(content, res::chapter_holder);
    for (const auto& [name, step] : {std::pair{res::previous_chapter, -1}, {res::next_chapter, 1}}) {
        find<Button>(content, name)->onPress([this, by = step] { travelTo(m_index + by); });
    }
    nextPlace.emplace(find(content, res::build_sign), [this] { site.press(); });
    FarmRowProgram::factoryExam(); // what was finished meanwhile is seen at once
    // The land must exist before the camera is placed and before the first frame, since both use
    // it without a check.
    initMatrix();
    setMapAfricaInventionIndex(-1);

    every(1, [this](Seconds) { everySecond(); });
    on(placeBuilt, [this] { site.rise(); });
    on(starsChanged, [this] { nextPlace->light(); });
    after(1 / 3.f, [this] {
        // A show that began within this third of a second keeps the sign away.
        if (!isForbid) updateBuildCriticalState(false);
    });
    return true;
}

// ---- the chapter on view

void FarmPointerPossible::initMatrix() {
    holder->removeChildren();
    const auto openFactory = [this](FarmFactoryType factory) {
        if (parent()) farmScreens::factory(*parent(), factory);
    };
    land = create<ChapterLand>(
        m_index, getMethodLayerLongestIndex(m_index), [this] { MapFarmSwirl(); }, openFactory);
    holder->add(land);
    // At once, because a new picture has no earlier stage to grow from.
    land->growCrops(CropField::stage(ForkFarmTime()), true);
    showSigns();
}

void FarmPointerPossible::showSigns() {
    land->showFactories(getMethodLayerLongestIndex(m_index));
    find(content, res::previous_chapter)->setVisible(m_index > 0);
    find(content, res::next_chapter)->setVisible(m_index < index());
}

void FarmPointerPossible::travelTo(int chapter) {
    // A second tap while the clouds close is dropped here.
    if (isForbid || !parent()) return;
    isForbid = true;
    constexpr Seconds closed = 7 / 12.f, opens = 1 / 3.f;
    const auto clouds = layout::load(PartName(res::clouds_close));
    clouds->setPosition((Stage::get().size().width - clouds->size().width) / 2, 0);
    add(clouds, 1);
    // 35 frames in 7/12 s are 60 a second, so the clouds have just closed when the land is
    // exchanged behind them. Frames 45 to 65 then take the 1/3 s after which they are removed.
    const auto moves = nodeRunActual(clouds, PartName(res::clouds_close), 0, 35, false);
    runDelayWine(
        *this,
        [this, chapter, moves, clouds] {
            // Lifted first, as the rest already belongs to the new chapter.
            isForbid = false;
            lookAt(chapter);
            initMatrix();
            // Keeps the player's zoom, unless it is below the smallest allowed.
            camera.look(camera.at(), std::max(camera.zoom(), camera.smallest()));
            setMapAfricaInventionIndex(-1);
            updateBuildCriticalState(false);
            moves->play(45, 65);
            // The clouds run this action themselves, so it holds a plain pointer: a shared one
            // would make them own themselves.
            runDelayWine(
                *clouds, [gone = clouds.get()] { gone->remove(); }, opens);
        },
        closed);
}

// ---- the camera

void FarmPointerPossible::setMapAfricaInventionIndex(int place) {
    // An earlier chapter is looked at from its first place. In the current one the number of
    // places built is also the index of the next: with 7 built, places 0 to 6 stand and 7 follows.
    const int toBuild = m_index < index() ? 0 : getMethodLayerLongestIndex(m_index);
    look(land->placeAt(place < 0 ? toBuild : place), 0);
}

NodePtr FarmPointerPossible::lookAtFactory() {
    const auto factory = land->factoryButton(0);
    if (isTrousers() || !factory || !factory->shown()) return nullptr;
    // The factory comes with its built-th place, whose index is one less.
    setMapAfricaInventionIndex(onView().factories[0].built - 1);
    return factory;
}

void FarmPointerPossible::FireplaceMapPos() {
    if (camera.held()) return; // the player looks elsewhere
    constexpr float inSight = 300;
    const Point to = land->placeAt(getMethodLayerLongestIndex(m_index));
    const float way = (to - camera.at()).length();
    // A zoom of 0 keeps the present one.
    if (way > inSight) camera.travel(to, 0, calculateDrawing(way, 1280));
}

void FarmPointerPossible::updateMapConfiguration() {
    const int half = onView().half(), built = getMethodLayerLongestIndex(m_index);
    // The half that is being built. Once the last place stands, built is one past the end, hence
    // the min below.
    const Area area = built < half ? Area{m_index, 0, half} : Area{m_index, half, onView().size()};
    look(overview(area, std::min(built, area.end - 1)), camera.whole());
}

// ---- the sign over the next place

void FarmPointerPossible::updateBuildCriticalState(bool closes) {
    if (closes) return nextPlace->close();
    // These checks come before the index below, which would be past the last place when all are
    // built.
    if (m_index != index() || completed(m_index) || areaToReplay()) return nextPlace->hide();
    const int place = getMethodLayerLongestIndex(m_index);
    nextPlace->open(onView().places[size_t(place)], land->placeAt(place));
}

// ---- crops and factories

void FarmPointerPossible::everySecond() {
    // During a show or a journey the crops are left alone, so that the clock doesn't change what
    // is being played.
    if (!isForbid) land->growCrops(CropField::stage(ForkFarmTime()), false);
    FarmRowProgram::factoryExam();
    land->refreshFactories();
}

void FarmPointerPossible::MapFarmSwirl() {
    // Ends what plays first, with its consequences. If a popup has opened by that, this tap
    // harvests nothing.
    if (!finishShow()) return;
    const auto taken = harvest();
    if (!taken) return;
    playSoundHelp("quillmoor_nin_hardly");
    // Holds the gain back from the counter until land is called below, when the crops have
    // arrived.
    const auto hold = shownLater(CoinsService::changed, taken->coins);
    events::post(CoinsService::changed); // they are still on their way
    flock = create<Node>();              // in front of the hub, and behind whatever opens meanwhile
    if (parent()) parent()->add(flock);
    constexpr int leave[][2] = {{14, 14}, {14, 10}, {14, 10}, {14, 6}, {14, 10}}; // so many from each field
    Seconds longest = 0;
    for (const int n : {0, 1}) {
        if (!hasField(m_index, n)) continue;
        for (int turn = 0; const Point from : land->field(n)->some(leave[m_index][n])) {
            // Nearer plants arrive sooner; the longest flight decides when the show ends.
            const Seconds flies = flight(from, 1800);
            const auto way = ease(Ease::sineIn, moveTo(flies, CoinsService::endPos));
            // Each crop leaves 0.1 s after the one before, so the third of a field waits 0.2 s.
            longest = std::max(longest, flyCrop(m_index * 2 + n, from, 0.1f * float(turn++), way, flies));
        }
    }
    longest = std::max(longest, flyOthersCrops());
    land->growCrops(CropField::Stage::young, false);
    // Runs when the time is up or when a tap skips the rest. Either way the coins land once, and
    // crops still in the air go with the flock.
    play(longest, [this, hold, coins = taken->coins] {
        hold->land();
        std::exchange(flock, nullptr)->remove();
        if (!parent()) return;
        const Point counter = CoinsService::endPos;
        const auto gain =
            showOneShotLayout(*parent(), PartName(res::coins_gained), counter + Point{160, -40}, 70, 0.1f);
        find<Text>(gain, "Node", res::gained)->setString("+" + TextTable::getWindowsString(coins));
    });
}

/// All lands ripen together. Whoever looks back at one sees what the others bring; and whoever has no field yet in a
/// new one, what comes from those before.
Seconds FarmPointerPossible::flyOthersCrops() {
    constexpr int fromEachSide = 40, kinds = 10;
    constexpr float turns = -120;
    const Point to = CoinsService::endPos;
    const bool grows = hasField(index(), 0), back = m_index < index();
    Seconds longest = 0;
    for (int i = 0; i < fromEachSide; i++) {
        // From the left come crops of earlier chapters: in chapter 2 the kinds 0 to 3. The check
        // for m_index > 0 also keeps the range of the draw from being empty.
        if (m_index > 0 && (back || !grows)) {
            const Point from{float(-200 - chance::below(1080)), float(chance::below(300))};
            // Drawn anew for each of the two control points, so that the paths differ.
            const auto control = [&] { return ItemService::SilentlyControlPoint(from, to); };
            const Seconds flies = flight(from, 900);
            const auto way = together({bezierTo(flies, control(), control(), to), rotateBy(flies, turns)});
            longest = std::max(longest, flyCrop(chance::below(2 * m_index), from, 0, way, flies));
        }
        // From the right come crops of any kind, but only for one who looks back while the current
        // chapter has a field.
        if (back && grows) {
            const Point from{Stage::get().size().width + float(chance::below(1280)), float(chance::below(720) - 150)};
            const Seconds flies = flight(from, 1600);
            const auto way = together({moveTo(flies, to), rotateBy(flies, turns)});
            longest = std::max(longest, flyCrop(chance::below(kinds), from, 0, way, flies));
        }
    }
    return longest;
}

/// The field is cut first; then one after the other leaves it.
Seconds FarmPointerPossible::flyCrop(int crop, Point from, Seconds turn, const ActionPtr& way, Seconds flies) {
    constexpr Seconds cut = 5 / 6.f, pops = 0.2f, hops = 0.1f;
    const auto flying = layout::load(PartName(res::flying_crop));
    find<Sprite>(flying, "image", "icon")->setPicture(CropField::picture(crop));
    flying->setPosition(from);
    flying->setScale(0);
    // Popping up and waiting take cut + turn together, then come two hops with the flight between
    // them. A turn of 0.2 s and a flight of 0.5 s make about 1.73 s, as returned below. So flies
    // must be the true length of way, or the show would end too early or too late.
    flying->run(sequence(
        {scaleTo(pops, 1), wait(cut - pops + turn), scaleTo(hops, 1.2f), way, scaleTo(hops, 0.2f), removeSelf()}));
    flock->add(flying);
    return cut + turn + flies + 2 * hops;
}
