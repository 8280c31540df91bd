#include "farm/map/FarmLand.h"

#include <numeric>
#include <utility>

#include "Young/Effects.h"
#include "Young/Places.h"
#include "Young/Show.h"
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
#include "player/ShownLater.h"
#include "shell/Find.h"
#include "shell/Popup.h"
#include "shell/TextTable.h"

using namespace engine;

namespace {

constexpr float slack = 10;                         // a finger that moves less than this presses
constexpr float leftmost = -1860, rightmost = 2000; // further out the hub's icons stand over the land's edges
constexpr int playing = 0xfa4;                      // tag of what plays on the map
constexpr Seconds betweenReplays = 0.8f, towardsOverview = 1.2f;

std::string layoutOf(int name) {
    return PartName(name);
}

const char* toolFor(farm::Kind kind) {
    switch (kind) {
        case farm::Kind::house:
            return "review/backup/attr_bang.png";
        case farm::Kind::animal:
            return "review/backup/attr_and.png";
        case farm::Kind::plant:
            return "review/backup/attr_light.png";
        case farm::Kind::person:
            return "review/backup/attr_translate.png";
        case farm::Kind::thing:
            break;
    }
    return "review/backup/attr_twentyfirst.png";
}

} // namespace

std::shared_ptr<FarmPointerPossible> FarmPointerPossible::onScreen() {
    const Node* const scene = Stage::get().scene();
    if (!scene) return nullptr;
    for (const auto& child : scene->children()) {
        if (auto map = std::dynamic_pointer_cast<FarmPointerPossible>(child)) return map;
    }
    return nullptr;
}

bool FarmPointerPossible::init() {
    isForbid = false;
    beginVisit();
    const Size screen = Stage::get().size();
    camera = MapCamera(screen);

    const auto map = layout::load(layoutOf(res::farm_map));
    add(map);
    zoomed = find(map, res::content, res::zoomed);
    zoomed->setPosition(screen.width / 2, screen.height / 2);
    content = find(zoomed, res::farm_land);
    holder = find(content, res::chapter_holder);
    for (const auto& [name, step] : {std::pair{res::previous_chapter, -1}, {res::next_chapter, 1}}) {
        find<Button>(content, name)->onPress([this, by = step] { travelTo(m_index + by); });
    }
    bindSign();
    FarmRowProgram::factoryExam(); // what was finished meanwhile is seen at once
    initMatrix();
    setMapAfricaInventionIndex(-1);

    listenToFingers();
    everyFrame([this](Seconds dt) { frame(dt); });
    every(1, [this](Seconds) { everySecond(); });
    on(placeBuilt, [this] { rise(); });
    on(starsChanged, [this] { affordable->setVisible(canBuild()); });
    after(1 / 3.f, [this] {
        if (!isForbid) updateBuildCriticalState(false);
    });
    return true;
}

// ---- the chapter on view

void FarmPointerPossible::initMatrix() {
    holder->removeChildren();
    factories = {};
    land = create<ChapterLand>(m_index, getMethodLayerLongestIndex(m_index), [this] { MapFarmSwirl(); });
    holder->add(land);
    const NodePtr chapter = land->children().front();
    constexpr std::pair<int, int> spots[] = {{res::first_factory, res::first_factory_button},
                                             {res::second_factory, res::second_factory_button}};
    for (const int n : {0, 1}) {
        const FarmFactoryType factory = ButterFarmFactoryType(n);
        if (factory == farm::noFactory) continue;
        factories[size_t(n)].emplace(find(chapter, spots[n].first), find<Button>(chapter, spots[n].second), factory,
                                     [this](FarmFactoryType f) {
                                         playSoundHelp(sounds::confirm);
                                         if (const auto open = farmScreens().factory; open && parent())
                                             open(*parent(), f);
                                     });
    }
    land->growCrops(CropField::stage(ForkFarmTime()), true);
    showSigns();
    frame(0);
}

void FarmPointerPossible::showSigns() {
    for (const int n : {0, 1}) {
        auto& factory = factories[size_t(n)];
        if (factory) factory->show(getMethodLayerLongestIndex(m_index) >= onView().factories[n].built);
    }
    find(content, res::previous_chapter)->setVisible(m_index > 0);
    find(content, res::next_chapter)->setVisible(m_index < index());
}

void FarmPointerPossible::travelTo(int chapter) {
    if (isForbid || !parent()) return;
    isForbid = true;
    playSoundHelp(sounds::click);
    constexpr Seconds closed = 7 / 12.f, opens = 1 / 3.f;
    const auto clouds = layout::load(layoutOf(res::clouds_close));
    clouds->setPosition((Stage::get().size().width - clouds->size().width) / 2, 0);
    add(clouds, 1);
    const auto moves = nodeRunActual(clouds, layoutOf(res::clouds_close), 0, 35, false);
    runDelayWine(
        *this,
        [this, chapter, moves, clouds] {
            isForbid = false;
            lookAt(chapter);
            initMatrix();
            arrive();
            updateBuildCriticalState(false);
            moves->play(45, 65);
            runDelayWine(
                *clouds, [gone = clouds.get()] { gone->remove(); }, opens);
        },
        closed);
}

/// A new land is seen as a whole first.
void FarmPointerPossible::arrive() {
    const bool isNew = m_index == index() && getMethodLayerLongestIndex(m_index) == 0;
    if (!isNew) {
        camera.look(camera.at(), std::max(camera.zoom(), camera.smallest()));
        return setMapAfricaInventionIndex(-1);
    }
    updateMapConfiguration();
    camera.travel(land->placeAt(0), camera.smallest(), 3);
}

// ---- the camera

void FarmPointerPossible::frame(Seconds dt) {
    camera.step(dt);
    zoomed->setScale(camera.zoom());
    content->setPosition(Point{} - camera.at());
    land->see(camera.seen());
    for (auto& factory : factories) {
        if (factory) factory->keepInSight();
    }
}

void FarmPointerPossible::look(Point place, float zoom) {
    camera.look(place, zoom);
    frame(0);
}

void FarmPointerPossible::setMapAfricaInventionIndex(int place) {
    const int toBuild = m_index < index() ? 0 : getMethodLayerLongestIndex(m_index);
    look(land->placeAt(place < 0 ? toBuild : place), 0);
}

NodePtr FarmPointerPossible::lookAtFactory() {
    const auto& factory = factories[0];
    if (isForbid || !factory || !factory->button()->shown()) return nullptr;
    setMapAfricaInventionIndex(onView().factories[0].built - 1);
    return factory->button();
}

void FarmPointerPossible::FireplaceMapPos() {
    if (camera.held()) return; // the player looks elsewhere
    const Point to = land->placeAt(getMethodLayerLongestIndex(m_index));
    // Where buttons stand around the middle, the sign would be covered.
    const Point way = to - camera.at(), onScreen = way * camera.zoom();
    if (std::abs(onScreen.x) < 260 && std::abs(onScreen.y) < 130) return;
    camera.travel(to, 0, std::max(0.5f, calculateDrawing(way.length(), 1280)));
}

/// Where the camera sees these places best, with the whole land's height in view: in their middle, or as near to that
/// as this one of them allows.
Point FarmPointerPossible::overview(Area area, int place) const {
    constexpr float beside = 200; // as far a place reaches
    float left = land->placeAt(place).x, right = left;
    for (int p = area.first; p < area.end; p++) {
        left = std::min(left, land->placeAt(p).x);
        right = std::max(right, land->placeAt(p).x);
    }
    const float reach = Stage::get().size().width / camera.whole() / 2 - beside, at = land->placeAt(place).x;
    return {std::clamp((left + right) / 2, at - reach, at + reach), 0};
}

void FarmPointerPossible::updateMapConfiguration() {
    const int half = onView().half(), built = getMethodLayerLongestIndex(m_index);
    const Area area = built < half ? Area{m_index, 0, half} : Area{m_index, half, onView().size()};
    look(overview(area, std::min(built, area.end - 1)), camera.whole());
}

void FarmPointerPossible::listenToFingers() {
    TouchListener ear;
    ear.follows = true; // a drag may begin on a sign
    ear.began = [this](const Touch& t) {
        skips = next != nullptr;
        if (!directed) camera.press(t);
        return true;
    };
    ear.moved = [this](const Touch& t) {
        if (directed) return;
        if (!pulled) {
            if ((t.at - t.start).length() < slack) return;
            pulled = true;
            camera.press(t); // from here on, without a jump
        }
        Touches::get().claim(t.finger, *this);
        camera.drag(t);
    };
    ear.cancelled = [this](const Touch& t) {
        camera.release(t);
        if (!camera.held()) pulled = false;
    };
    ear.ended = [this, cancelled = ear.cancelled](const Touch& t) {
        if (!pulled && skips) skip();
        cancelled(t);
    };
    listen(std::move(ear));
}

// ---- what plays

void FarmPointerPossible::play(Seconds lasts, std::function<void()> then) {
    isForbid = true;
    next = std::move(then);
    run(sequence({wait(lasts), call([this] { skip(); })}), playing);
}

bool FarmPointerPossible::finishShow() {
    while (next) skip();
    return !isForbid && !(parent() && hasPopup(*parent()));
}

bool FarmPointerPossible::isInFront() const {
    return parent() && !hasPopup(*parent());
}

void FarmPointerPossible::skip() {
    if (!next) return;
    stopAction(playing);
    isForbid = false;
    std::exchange(next, nullptr)();
}

// ---- the sign over the next place

void FarmPointerPossible::bindSign() {
    sign = find(content, res::build_sign);
    signMoves = nodeRunActual(sign, layoutOf(res::build_sign_layout), 0, 0, false);
    const NodePtr body = sign->children().empty() ? sign : sign->children().front();
    affordable = find(body, res::affordable);
    affordable->run(forever(rotateBy(8, 360)));
    button = find<Button>(body, res::build_button);
    cost = find<Text>(button, "star", res::star_cost);
    button->onPress([this] { press(); });
}

void FarmPointerPossible::updateBuildCriticalState(bool closes) {
    if (closes) return void(signMoves->play("closes"));
    const bool wanted = m_index == index() && !completed(m_index) && !areaToReplay();
    sign->setVisible(wanted);
    if (!wanted) return;
    const int number = getMethodLayerLongestIndex(m_index);
    const farm::Place& place = onView().places[size_t(number)];
    playSoundHelp("quillmoor_equ_more");
    const Point at = land->placeAt(number);
    sign->setPosition(std::clamp(at.x, leftmost, rightmost), at.y);
    find<Sprite>(button, "tool")->setPicture(toolFor(place.kind));
    cost->setString(std::to_string(place.stars));
    affordable->setVisible(canBuild());
    signMoves->play("opens");
}

void FarmPointerPossible::showResolveGuide() {
    if (!hand) {
        hand = create<Figure>("hon_rowset/hon_illinois/dq_doily_beenies.skel");
        std::static_pointer_cast<Figure>(hand)->play("animation", true);
        hand->setPosition(0, 190);
        sign->add(hand, 1);
    }
    hand->setVisible(true);
}

void FarmPointerPossible::hideManchesterGuide() {
    if (hand) hand->setVisible(false);
}

// ---- building

void FarmPointerPossible::press() {
    if (isForbid || signMoves->playing()) return; // a hurried thumb builds one place, not two
    if (build()) return;                          // placeBuilt shows it
    playSoundHelp(sounds::click);
    if (const auto tell = farmScreens().notEnoughStars; tell && parent()) tell(*parent());
}

void FarmPointerPossible::rise() {
    finishShow();
    const Build built = lastBuild();
    if (built.chapter != land->chapter()) return;
    hideManchesterGuide();
    updateBuildCriticalState(true);
    rising = HomeVisit::hold(false);
    const auto ear = create<Node>();
    if (built.reward) {
        whenTapped(*ear, [this] { rewardComesFirst(); });
        if (parent()) parent()->add(ear, 1);
    }
    play(land->build(built.place), [this, built, ear] { risen(built, ear); });
}

/// Whoever opens something else meanwhile sees it at once: else it would come over that a little later.
void FarmPointerPossible::rewardComesFirst() {
    if (parent() && hasPopup(*parent())) finishShow();
}

void FarmPointerPossible::risen(Build built, const NodePtr& ear) {
    land->finish(built.place);
    showOneShotLayout(*content, layoutOf(res::place_built_sparkle), land->placeAt(built.place) + Point{0, 70}, 60, 1)
        ->setZ(2800);
    showSigns();
    if (!built.reward) return play(0.7f, [this, built] { goOn(built); });

    // A box falls from the sky; half a chapter has a chest of its own. What is in it is the player's already.
    constexpr Seconds falls = 1.8f, pause = 0.7f;
    std::shared_ptr<Figure> box;
    if (!built.area) {
        playSoundHelp("quillmoor_dec_guid");
        box = create<Figure>("hon_bang/hon_inorder/map_reward.skel");
        box->setPosition(land->placeAt(built.place) + Point{0, 40});
        content->add(box, 2850);
        box->play("appear", false);
        box->queue("idle", true);
    }
    const auto seen = [this, built, held = std::weak_ptr(box)] {
        if (const auto gone = held.lock()) {
            gone->play("disappear", false);
            runDelayWine(
                *gone, [box = gone.get()] { box->remove(); }, 0.4f);
        }
        goOn(built);
    };
    play(box ? falls : pause, [this, seen, ear] {
        ear->remove();
        const auto show = farmScreens().reward;
        show&& parent() ? show(*parent(), whileHere(seen)) : seen();
    });
}

/// Home may go on with what it has to offer: when nothing more can be built, or in the player's next visit.
void FarmPointerPossible::stands() {
    if (!rising || canBuild()) return;
    rising.reset();
    events::post("check_show_layer");
}

void FarmPointerPossible::goOn(const Build& built) {
    if (!built.area) {
        updateBuildCriticalState(false);
        const bool opened = built.factory != farm::noFactory && factories[0];
        const auto tell = farmScreens().placeStands;
        const bool stays = tell && parent() && tell(*parent(), built, opened ? factories[0]->button() : nullptr);
        stands();
        return stays ? void() : FireplaceMapPos();
    }
    const auto replay = [this] {
        hideNylonCompletedBuildWaiter();
        AdadvertisementAreaCompletedBuildAfraid();
    };
    const auto celebrate = farmScreens().areaCompleted;
    celebrate&& parent() ? celebrate(*parent(), whileHere(replay)) : replay();
}

// ---- the replay

/// The panda beside the hub's button would stand in front of what is celebrated.
void FarmPointerPossible::showBuilder(bool on) {
    if (!parent()) return;
    for (const auto& part : parent()->children())
        if (const auto builder = part->child("builder")) builder->setVisible(on);
}

void FarmPointerPossible::hideNylonCompletedBuildWaiter() {
    const auto area = areaToReplay();
    if (!area || area->chapter != land->chapter()) return;
    for (int p = area->first; p < area->end; p++) land->clear(p);
    if (auto& factory = factories[area->first > 0]) factory->show(false);
}

void FarmPointerPossible::AdadvertisementAreaCompletedBuildAfraid() {
    const auto area = areaToReplay();
    if (!area || area->chapter != land->chapter()) return;
    directed = true;
    showBuilder(false);
    std::vector<int> places(size_t(area->end - area->first)); // from the left to the right: the camera goes along
    std::iota(places.begin(), places.end(), area->first);
    std::ranges::stable_sort(places, {}, [this](int p) { return land->placeAt(p).x; });
    camera.travel(overview(*area, places.front()), camera.whole(), towardsOverview);
    Seconds start = towardsOverview;
    for (const int p : places) {
        run(sequence({wait(start - betweenReplays), call([this, to = overview(*area, p)] {
                          if (!camera.travels()) camera.travel(to, 0, betweenReplays);
                      }),
                      wait(betweenReplays), call([this, p] { land->build(p, false); })}),
            playing);
        start += betweenReplays;
    }
    constexpr Seconds lastRises = 2.2f;
    play(start + lastRises, [this, over = *area] { endReplay(over); });
}

void FarmPointerPossible::endReplay(Area area) {
    directed = false;
    for (int p = area.first; p < area.end; p++) land->finish(p);
    showSigns();
    land->growCrops(CropField::stage(ForkFarmTime()), true);
    replayOver();
    const Seconds bannerStays = isInFront() ? 1.4f : 0;
    if (const auto show = farmScreens().areaShown; show && isInFront()) show(*parent());
    after(bannerStays, [this] { showBuilder(true); });
    if (m_index < index() && area.endsChapter()) {
        return play(bannerStays, [this] {
            const auto open = farmScreens().landCompleted;
            open&& isInFront() ? open(*parent(), index()) : travelTo(index());
            stands();
        });
    }
    stands();
    camera.travel(land->placeAt(getMethodLayerLongestIndex(m_index)), camera.smallest(), 1);
    updateBuildCriticalState(false);
}

// ---- crops and factories

void FarmPointerPossible::everySecond() {
    if (!isForbid) land->growCrops(CropField::stage(ForkFarmTime()), false);
    FarmRowProgram::factoryExam();
    for (auto& factory : factories) {
        if (factory) factory->refresh();
    }
}

void FarmPointerPossible::MapFarmSwirl() {
    if (!finishShow()) return;
    const auto taken = harvest();
    if (!taken) return;
    playSoundHelp("quillmoor_nin_hardly");
    const auto hold = shownLater(CoinsService::changed, taken->coins);
    events::post(CoinsService::changed); // they are still on their way
    Seconds longest = 0;
    for (const int n : {0, 1}) {
        if (!hasField(taken->chapter, n)) continue;
        // Nothing grows here yet: they come from the chapter before, out of the left.
        const CropField* const field = taken->chapter == m_index ? land->field(n) : nullptr;
        for (int turn = 0; const Point from : field ? field->some(14) : std::vector<Point>(14, {-120, 160})) {
            longest = std::max(longest, flyCrop(taken->chapter * 2 + n, from, turn++));
        }
    }
    land->growCrops(CropField::Stage::young, false);
    play(longest, [this, hold, coins = taken->coins] {
        hold->land();
        if (!parent()) return;
        const Point counter = CoinsService::endPos;
        const auto gain =
            showOneShotLayout(*parent(), layoutOf(res::coins_gained), counter + Point{160, -40}, 70, 0.1f);
        gain->setZ(900);
        find<Text>(gain, "Node", res::gained)->setString("+" + TextTable::getWindowsString(coins));
    });
}

Seconds FarmPointerPossible::flyCrop(int crop, Point from, int turn) {
    if (!parent()) return 0;
    const Point to = CoinsService::endPos;
    const Seconds waits = 0.3f + 0.06f * float(turn), flies = Best(from.x, from.y, to.x, to.y) / 1800;
    const auto flying = layout::load(layoutOf(res::flying_crop));
    find<Sprite>(flying, "image", "icon")->setPicture(CropField::picture(crop));
    flying->setPosition(from);
    flying->setVisible(false);
    flying->run(sequence({wait(waits), show(), scaleTo(0.1f, 1.2f), ease(Ease::sineIn, moveTo(flies, to)),
                          scaleTo(0.1f, 0.2f), removeSelf()}));
    parent()->add(flying, 900);
    return waits + flies + 0.2f;
}
