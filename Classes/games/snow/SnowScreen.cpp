#include "games/snow/SnowScreen.h"

#include <algorithm>
#include <cmath>

#include "Young/Effects.h"
#include "engine/audio/Audio.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Touch.h"
#include "engine/ui/Widgets.h"
#include "events/HelpPage.h"
#include "games/snow/SnowPopups.h"
#include "guide/Guide.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/names/snow.h"
#include "made/texts/home.h"
#include "made/texts/snowman.h"
#include "player/Rewards.h"
#include "shell/HomeVisit.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

constexpr HelpPage help{res::snow_help, {txt::snowman_help_tickets, txt::snowman_help_ride, txt::snowman_help_haul}};

enum Lesson { icon, startButton, up, down, itsHaul, all };
const GuideProgress known{snow::lesson, snow::setLesson};
constexpr GuideStep lessons[]{
    {.text = txt::guide_snowman, .textY = 480, .turn = 90, .hand = {110, 0}},
    {.text = txt::guide_snowman_start, .lines = 1, .textY = 400},
    {.text = txt::guide_snowman_up, .lines = 1, .textY = 120, .turn = 180, .hand = {0, -80}, .dim = 0, .playsOn = true},
    {.text = txt::guide_snowman_down, .lines = 1, .textY = 120, .hand = {0, 80}, .dim = 0, .playsOn = true},
    {.text = txt::guide_snowman_haul, .textY = 560, .dim = 0, .playsOn = true},
};
constexpr const char* arrows[]{"swipe_up", "swipe_down"};
/// The panda slides so long before each of them.
constexpr Seconds untilLesson[]{0, 0, 0.8f, 1, 2.5f};

// Points above the middle lane: where the sled stands, and what lies there.
constexpr float sledAt[]{-106, 0, 112}, treatsAt[]{-182, -68, 40};

float heightOf(const float (&lanes)[3], float lane) {
    const float upper = std::floor(std::min(lane + 1, 1.f));
    return std::lerp(lanes[int(upper)], lanes[int(upper) + 1], lane + 1 - upper);
}

} // namespace

void LayerSnowmanIsland::open(Node& home) {
    openPopup<LayerSnowmanIsland>(home, 0, res::LayerSnowmanIsland);
}

bool LayerSnowmanIsland::teachIcon(const NodePtr& icon) {
    return LayerGuide::instance->tryShow(known, Lesson::icon, lessons[Lesson::icon], {icon});
}

bool LayerSnowmanIsland::init() {
    snow::giveBack();
    if (!EventLayer::init(snowmanIsland, res::snow_board)) return false;
    setTextFloor(text(res::haul, "Text"), txt::haul, 2);
    setTextFloor(text(res::message, "Text"), txt::snowman_no_tickets, 2);
    label(res::start_button, txt::start);
    label(res::next_button, txt::play_again);
    rider = find<Figure>(panel, "rider");
    stands = rider->position();

    const auto playLevel = [] { HomeVisit::showEast(ELayers::playLevel); };
    const auto levels = button(res::message, res::play_button);
    setTextFloor(find<Text>(levels, "Text"), txt::play_levels);
    onPress(levels, sounds::confirm, playLevel);
    onPress(res::more_button, playLevel);
    onPress(res::close_button, [this] { leaveRide(); });
    onPress(res::help_button, sounds::confirm, [this] {
        if (!taught) openHelp(*parent(), help);
    });
    const auto buys = button(res::haul, res::buy_button);
    setTextFloor(find<Text>(buys, "Text"), txt::buy);
    onPress(buys, nullptr, [this] { HomeVillageRiderShop::open(*parent()); });
    onPress(res::start_button, nullptr, [this] { start(); });
    onPress(res::next_button, sounds::confirm, [this] { onTemporaryStart(); });

    TouchListener finger;
    finger.began = [this](const Touch& touched) {
        swipedFrom = touched.at.y;
        touch();
        return state == slides;
    };
    finger.moved = [this](const Touch& touched) { swipe(touched.at.y); };
    find(panel, "treats")->listen(std::move(finger));
    everyFrame([this](Seconds dt) { pass(dt); });
    on(snow::changed, [this] { updateHealthily(); });
    initMatrix();
    after(0.8f, [this] {
        const auto starts = button(res::start_button);
        if (starts->enabled() && starts->visible() && LayerGuide::instance)
            LayerGuide::instance->tryShow(known, startButton, lessons[startButton], {starts});
    });
    return true;
}

bool LayerSnowmanIsland::isUnderWay() const {
    return state != waits || parent()->child(PartName(res::LayerSnowmanRiderShop));
}

void LayerSnowmanIsland::onExit() {
    setSounding(false);
    EventLayer::onExit();
}

// ---- What stands on the screen

/// The next track; or the end of the last one, while its haul lies there.
void LayerSnowmanIsland::initMatrix() {
    const bool ready = snow::isReady();
    ride = SnowRide(ready ? std::vector<Treat>() : SnowRide::track(snow::ride()));
    if (ready) ride.pass(SnowRide::lasts);
    find(panel, "treats")->removeChildren();
    things.clear();
    next = 0;
    state = waits;
    rider->play(ready ? "end" : "start", true);
    showHaul(ready ? snow::haul() : ride.haul());
    updateHealthily();
    show();
}

void LayerSnowmanIsland::updateHealthily() {
    showTickets();
    const bool ready = snow::isReady() && state == waits, begins = !snow::isReady() && state == waits;
    const bool pays = snow::hasWorriedTicket();
    const auto starts = button(res::start_button);
    starts->setVisible(begins || state == getsReady);
    starts->setUsable(begins && pays);
    setAmount(find(starts, res::price), snow::price());
    button(res::next_button)->setVisible(ready);
    const bool sells = ready && !snow::isBought();
    button(res::haul, res::buy_button)->setVisible(sells);
    text(res::haul, "Text")->setVisible(!sells);
    find(panel, res::message)->setVisible(begins && !pays);
    button(res::more_button)->setVisible(state == waits); // nobody wants to leave a ride by mistake
    for (const char* arrow : arrows) find(panel, arrow)->setVisible(begins && pays);
}

void LayerSnowmanIsland::showHaul(const std::vector<Item>& haul) {
    for (int i = 0; i < SnowRide::boosters; i++) {
        const auto place = find(panel, res::haul, series(res::part, i + 1));
        const bool taken = i + 1 < int(haul.size());
        find(place, res::badge)->setVisible(taken);
        if (taken)
            setReward(place, haul[size_t(i)]);
        else
            find(place, res::holder)->removeChildren();
    }
    setReward(find(panel, res::haul, series(res::part, SnowRide::boosters + 1)), haul.back());
}

void LayerSnowmanIsland::show() {
    constexpr float wide = 1279, farther = 0.12f, fullBar = 400, goesOn = 360, behind = 190;
    const float way = ride.way();
    const auto scroll = [&](const PartName& land, float by) {
        find(panel, land)->setPosition(panel->size().width / 2 - std::fmod(by, wide), panel->size().height / 2);
    };
    scroll(res::lanes, way);
    scroll("hills", way * farther);
    rider->setPosition(stands + Point{goesOn * ride.finish(), heightOf(sledAt, ride.lane())});
    const auto bar = find<LoadingBar>(panel, res::track, res::bar);
    const auto marker = find(panel, res::track, res::marker);
    bar->setPercent(100 * ride.share());
    marker->setPosition(bar->position().x + fullBar * (ride.share() - 0.5f), marker->position().y);

    const float shift = stands.x - SnowRide::start - way;
    const auto gate = find(panel, "gate");
    gate->setPosition(shift + SnowRide::start + SnowRide::length + goesOn - behind, gate->position().y);
    gate->setVisible(ride.share() > 0.5f);
    find(panel, "treats")->setPosition(shift, panel->size().height / 2);
    showThings();
}

/// They come when the screen reaches them, and go when it has left them behind.
void LayerSnowmanIsland::showThings() {
    constexpr float early = 120;
    const auto all = find(panel, "treats");
    const float half = float(designWidth) / 2 + early, middle = panel->size().width / 2 - all->position().x;
    const auto& treats = ride.lying();
    for (; next < int(treats.size()) && treats[size_t(next)].place < middle + half; next++) {
        const Treat& treat = treats[size_t(next)];
        const auto thing = layout::load(PartName(res::snow_treat));
        thing->setPosition(treat.place, treatsAt[treat.lane + 1]);
        setReward(thing, treat.what);
        all->add(thing);
        things.emplace_back(next, thing);
    }
    std::erase_if(things, [&](const auto& each) {
        const bool behind = each.second->position().x < middle - half;
        if (behind) each.second->remove();
        return behind;
    });
}

// ---- A ride

void LayerSnowmanIsland::start() {
    constexpr Seconds drums = 2, whistles = 0.7f;
    if (state != waits || Thumb::tooSoon() || !snow::start()) return;
    state = getsReady;
    takeTurn(known, startButton); // whoever finds it by themselves
    playSoundHelp("quillmoor_ite_interoperability");
    updateHealthily();
    after(drums, [this] {
        playSoundHelp("quillmoor_vow_in_place");
        rider->play("jump", false);
    });
    tell(drums + whistles, [this] {
        playSoundHelp("quillmoor_bec_singer");
        rider->play("run", true);
        state = slides;
        untilTaught = untilLesson[std::min(snow::lesson(), int(itsHaul))];
        updateHealthily();
    });
}

void LayerSnowmanIsland::onTemporaryStart() {
    snow::next();
    initMatrix();
}

void LayerSnowmanIsland::pass(Seconds dt) {
    const bool moves = state == slides && !taught && isInFront();
    setSounding(moves);
    if (!moves || teach()) return;
    untilTaught -= dt;
    const bool was = ride.isFull();
    for (const int treat : ride.pass(dt)) collectPole(treat);
    if (!was && ride.isFull()) snow::finish(ride);
    show();
    if (ride.isOver()) arrive();
}

/// It flies into the haul.
void LayerSnowmanIsland::collectPole(int treat) {
    constexpr Seconds flies = 0.45f;
    constexpr float high = 200;
    constexpr int inFront = 1, shines = 24;
    const auto caught = std::ranges::find(things, treat, &std::pair<int, NodePtr>::first);
    const auto thing = caught->second;
    things.erase(caught);
    const bool coins = isCoins(ride.lying()[size_t(treat)].what.item);
    playSoundHelp(coins ? "quillmoor_alm_process" : "quillmoor_rub_secret");

    const int place = coins ? SnowRide::boosters + 1 : int(ride.haul().size()) - 1;
    const auto lands = find(panel, res::haul, series(res::part, place)), holder = find(lands, res::holder);
    thing->changeParent(*panel, inFront);
    thing->run(sequence({jumpTo(flies, thing->positionFor(holder->worldPosition()), high), call([=, this] {
                             showHaul(ride.haul());
                             showOneShotLayout(*lands, PartName(res::snow_caught), {}, shines, 0);
                             holder->run(sequence({scaleTo(0.08f, 1.25f), scaleTo(0.15f, 1)}));
                         }),
                         removeSelf()}));
}

void LayerSnowmanIsland::arrive() {
    constexpr Seconds apart = 0.5f, cheers = 2.7f;
    constexpr int bursts = 72;
    constexpr Point places[]{{-80, 80}, {250, 80}, {50, 150}};
    state = atFinish;
    setSounding(false);
    playSoundHelp("quillmoor_dro_get");
    rider->play("end", true);
    for (int i = 0; i < int(std::size(places)); i++)
        after(apart * float(i),
              [this, place = places[i]] { showOneShotLayout(*rider, PartName(res::snow_burst), place, bursts, 0); });
    tell(cheers, [this] {
        state = waits;
        updateHealthily();
        HomeVillageRiderShop::open(*parent());
    });
}

/// Whoever leaves before the fourth booster has ridden for nothing; but nobody pays for a lesson.
void LayerSnowmanIsland::leaveRide() {
    taught ? snow::giveBack() : snow::giveUp();
    close();
}

void LayerSnowmanIsland::setSounding(bool on) {
    if (on == (runSound >= 0)) return;
    if (!on) audio::stop(std::exchange(runSound, -1));
    if (on && PolygonSoundOn()) runSound = audio::play("sound/effect_piggy_run2_moving.ogg", true);
}

// ---- The finger, and what it has to learn

void LayerSnowmanIsland::swipe(float to) {
    constexpr float least = 20;
    if (ride.isBetween()) swipedFrom = to; // it counts from when the panda is on its lane
    const float by = to - swipedFrom;
    if (state != slides || std::abs(by) < least) return;
    swipedFrom = to;
    const int lesson = taught ? taught + 1 : snow::lesson(); // the next: until then only what the last one taught
    if (lesson == up || (lesson == down && by < 0) || (lesson == itsHaul && by > 0)) return;
    if (!ride.change(by > 0 ? 1 : -1)) return;
    playSoundHelp("quillmoor_pda_practice");
    rider->play("jump", false);
    rider->queue("run", true);
    if (taught) learned();
}

void LayerSnowmanIsland::touch() {
    if (taught == itsHaul) learned();
}

/// When its time has come, the next lesson holds the ride.
bool LayerSnowmanIsland::teach() {
    const int lesson = snow::lesson();
    if (lesson < up || lesson >= all || untilTaught > 0 || !LayerGuide::instance) return false;
    const auto about = lesson == itsHaul ? find(panel, res::haul) : find(panel, arrows[lesson == down]);
    if (lesson != itsHaul) { // an arrow, on the lane that it leads to
        const int leadsTo = int(ride.lane()) + (lesson == up ? 1 : -1);
        about->setPosition(about->position().x, panel->size().height / 2 + treatsAt[leadsTo + 1]);
        about->setVisible(true);
    }
    if (!LayerGuide::instance->tryShow(known, lesson, lessons[lesson], {about})) return false;
    snow::setLesson(taught = lesson); // until the player has done it
    return true;
}

void LayerSnowmanIsland::learned() {
    const int lesson = std::exchange(taught, 0);
    snow::setLesson(lesson + 1);
    for (const char* arrow : arrows) find(panel, arrow)->setVisible(false);
    if (lesson < itsHaul) untilTaught = untilLesson[lesson + 1];
    LayerGuide::instance->HometownSnowmanRiderWorkplaceGuide();
}
