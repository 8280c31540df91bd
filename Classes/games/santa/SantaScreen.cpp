#include "games/santa/SantaScreen.h"

#include <algorithm>

#include "Young/Effects.h"
#include "engine/ui/Widgets.h"
#include "events/HelpPage.h"
#include "events/board/BoardPlaces.h"
#include "games/santa/SantaPopups.h"
#include "guide/Guide.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/santa.h"
#include "made/names/shell.h"
#include "made/texts/features/jolly_santa.h"
#include "made/texts/snowman.h"
#include "player/ItemService.h"
#include "player/Rewards.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;
namespace words = txt::jolly_santa;

namespace {

constexpr HelpPage help{res::santa_help, {words::help_tickets, words::help_climb, words::help_gifts}};
const GuideProgress known{santa::lesson, santa::setLesson};
constexpr GuideStep itsIcon{.text = words::guide_icon, .turn = 90, .hand = {110, 0}};
constexpr GuideStep itsButton{.text = words::guide_climb};
constexpr GuideStep itsJump{
    .text = words::guide_jump, .textY = 540, .turn = 90, .hand = {180, 0}, .reach = anywhere, .dim = 0};

constexpr int below = 3;          // parcels under the one on which the first climb begins
constexpr float ground = 170;     // of the parcel that carries the panda
constexpr float feet = 203;       // ... and of the panda
constexpr float fromAfar = 0.86f; // a climb is seen so
constexpr float giftX = 176;      // beside the tower
constexpr float sinks = 5;        // the hills, with each step
constexpr float leansMost = 0.4f; // of how far aside a parcel was when it was jumped on

/// Presents come from beyond the screen's edge, quickly at first. Where they matter, all phones show them alike.
float seenAt(float x) {
    constexpr float larger = 1.45f, near = -220, half = 118;
    const float edge = (float(designWidth) / 2 + half) / fromAfar;
    const float early = std::max(near - x, 0.f) / (Climb::away + near);
    return x * larger - (edge - Climb::away * larger) * early * early;
}

} // namespace

void LayerSmellySanta::open(Node& home) {
    openPopup<LayerSmellySanta>(home, 0, res::LayerSantaClimb);
}

bool LayerSmellySanta::teachIcon(const NodePtr& icon) {
    return LayerGuide::instance->tryShow(known, 0, itsIcon, {icon});
}

bool LayerSmellySanta::init() {
    if (!EventLayer::init(santaClimb, res::santa_tower)) return false;
    hillsY = find(panel, res::hills)->position().y;
    for (int step = 0; step <= santa::top; step++)
        parcels.push_back(find(panel, res::stage, res::tower, series(res::parcel, step + below)));
    setPrice(button(res::left_side, res::buy_button), santa::pack);
    onPress(res::climb_button, nullptr, [this] { press(); });
    onPress(res::help_button, sounds::confirm, [this] { openHelp(*parent(), help); });
    onPress(button(res::left_side, res::buy_button), sounds::confirm, santa::orderPack);
    onPress(button(res::left_side, res::group, res::tip_button), sounds::confirm,
            [this] { hint(getStringById(words::pack_tip)); });
    onPress(button(res::left_side, res::sack_button), nullptr,
            [this] { openPopup<LayerE_businessSantaFastMore>(*parent(), 0, res::LayerSantaPack, false); });
    button(res::jump_button)->onPress([this] { jump(); });
    everyFrame([this](Seconds passed) { moveOn(passed); });
    showPacks(santa::bought(), 0);
    everySecond([this] { showDoor(); });
    on(santa::changed, [this] {
        if (hasThanked()) climb || isTelling() ? updateHealthily() : initMatrix();
    });
    initMatrix();
    after(0.8f, [this] { teach(); });
    return true;
}

NodePtr LayerSmellySanta::panda() const {
    return find(panel, res::stage, res::climbing_panda);
}
std::shared_ptr<Figure> LayerSmellySanta::figure() const {
    return find<Figure>(panda(), res::art);
}

/// Whatever it was doing.
void LayerSmellySanta::putUpright() {
    panda()->stopActions();
    panda()->setScale(1);
    panda()->setRotation(0);
}

// ---- The tower

/// As it stands between two climbs.
void LayerSmellySanta::initMatrix() {
    leans.assign(santa::top + 1, 0);
    putUpright();
    panda()->setOpacity(255);
    figure()->play("idle", true);
    showTower();
    updateRightWolf(0);
    updateHealthily();
}

void LayerSmellySanta::comeAnew() {
    initMatrix();
    const auto tower = find(panel, res::stage);
    tower->setOpacity(0);
    tower->run(fadeIn(0.6f));
}

void LayerSmellySanta::updateHealthily() {
    showTickets();
    label(res::climb_button, santa::atTop() ? txt::play_again : txt::start);
    find(button(res::climb_button), res::price)->setVisible(!santa::atTop());
    showDoor();
}

/// What a pack has changed is seen when the thanks for it no longer cover it.
bool LayerSmellySanta::hasThanked() const {
    return packsShown == santa::bought();
}

/// Towards the jokers.
void LayerSmellySanta::showPacks(int count, Seconds takes) {
    packsShown = count;
    const auto bar = find(panel, res::left_side, res::group);
    find(bar, res::pack_bar)->run(percentTo(takes, 100 * float(count) / santa::packs));
    for (int pack = 1; pack < santa::packs; pack++) find(bar, series(res::part, pack))->setVisible(pack <= count);
}

void LayerSmellySanta::TcpLevelBar() {
    constexpr Seconds fills = 0.6f, looks = 0.5f;
    const bool all = !santa::bought();
    showPacks(all ? santa::packs : santa::bought(), fills);
    if (!all) return climb ? updateHealthily() : initMatrix();
    const auto closesDoor = whileHere([this] {
        showPacks(santa::bought(), 0);
        climb ? updateHealthily() : comeAnew();
    });
    tell(fills + looks, [this, closesDoor] { showRewards(*parent(), {santa::forPacks}, {.then = closesDoor}); });
}

/// The pole, and the gifts beside it.
void LayerSmellySanta::updateRightWolf(Seconds takes) {
    const auto pole = find<LoadingBar>(panel, res::right_side, res::gift_pole);
    const float climbed = 100.f * float(santa::step()) / santa::top;
    pole->run(percentTo(takes, climbed));
    for (int i = 0; i < int(santa::gifts.size()); i++) {
        const auto gift = find(panel, res::right_side, series(res::santa_gift, i + 1));
        find(gift, res::tick)->setVisible(i < santa::reached());
        find(gift, res::badge)->setVisible(i >= santa::reached());
    }
}

/// While it is closed, the sack is locked, and a clock stands where its price was.
void LayerSmellySanta::showDoor() {
    if (!hasThanked()) return;
    const int left = santa::doorLeft();
    const auto side = find(panel, res::left_side), door = find(side, res::door), buy = find(side, res::buy_button);
    if (left) setTimeLeft(door, left);
    if (door->visible() == (left > 0)) return;
    for (const auto& closed : {door, find(side, res::sack_button, res::lock)}) closed->setVisible(left);
    for (const auto& open : {buy, find(side, res::group)}) open->setVisible(!left);
    (left ? door : buy)->run(sequence({scaleBy(0.13f, 1.1f), scaleBy(0.08f, 1 / 1.1f)}));
}

/// Everything that the climb moves, as it is in this frame.
void LayerSmellySanta::showTower() {
    const int step = santa::step();
    const float high = climb ? climb->height() : 0;
    const bool landing = climb && climb->state() == Climb::lands;
    const float sinking = landing ? high / Climb::drop : 0; // from 1 to 0
    const float shown = float(step) - sinking;
    find(panel, res::stage, res::tower)->setPosition(0, ground - Climb::storey * shown);
    find(panel, res::hills)->setPosition(find(panel, res::hills)->position().x, hillsY - sinks * shown);
    for (int each = 1; each <= santa::top; each++) {
        const auto& node = parcels[size_t(each)];
        const int ahead = each - step - 1;
        node->setVisible(ahead < 0 || (climb && ahead < 2 && climb->present(ahead) > -Climb::away));
        const float lies = leans[size_t(each)];
        const float came = ahead == -1 && landing ? seenAt(climb->caughtAt()) - lies : 0;
        const float comes = climb ? seenAt(climb->present(std::max(ahead, 0))) : 0;
        node->setPosition(ahead < 0 ? lies + came * sinking : comes, node->position().y);
    }
    // The next gift hangs beside the parcel that reaches it. A climb is seen from further off.
    const int inSight = climb ? 6 : 3;
    constexpr float beside = 60;
    const auto next = std::ranges::upper_bound(santa::gifts, step);
    const auto gift = find(panel, res::stage, res::tower, res::next_gift);
    gift->setVisible(next != santa::gifts.end() && *next - step <= inSight);
    if (gift->visible()) gift->setPosition(giftX, Climb::storey * float(*next) + beside);
    if (!climb || climb->state() != Climb::fallen) panda()->setPosition(0, feet + high);
}

// ---- A climb

/// Only what belongs to it is to be seen, and to be touched.
void LayerSmellySanta::setClimbing(bool on) {
    constexpr Seconds takes = 0.5f;
    for (const int other : {res::left_side, res::climb_button, res::help_button, res::countdown})
        find(panel, other)->setVisible(!on);
    const auto stage = find(panel, res::stage);
    stage->stopActions();
    stage->run(ease(Ease::sineInOut, scaleTo(takes, on ? fromAfar : 1)));
}

void LayerSmellySanta::press() {
    if (climb || Thumb::tooSoon()) return; // who has just fallen taps on, to jump
    if (santa::atTop())
        openPopup<SpringJollyCrtpRestart>(*parent(), 0, res::LayerSantaAgain);
    else if (santa::start())
        onLakeGame();
    else
        openPopup<AirportJollyPandaNotEnoughDislike>(*parent(), 0, res::LayerSantaNoTickets);
}

/// The first present takes its time: until then no tap is a jump.
void LayerSmellySanta::onLakeGame() {
    constexpr Seconds starts = 0.5833f, says = 1, comes = 4.0833f;
    playSoundHelp("quillmoor_vil_home");
    setClimbing(true);
    figure()->once("greets");
    after(starts, [] { playSoundHelp("quillmoor_sat_concurrent"); });
    tell(says, [this] { hint(getStringById(words::tap_to_jump)); }); // a stray tap can't leave: the ticket is spent
    climb = std::make_unique<Climb>();
    told = 0;
    untilFirst = comes - says;
}

void LayerSmellySanta::moveOn(Seconds passed) {
    const auto guide = LayerGuide::instance;
    const bool moves = climb && !isClosing() && (!isTelling() || climb->state() == Climb::lands);
    if (!moves || !isInFront() || (guide && guide->visible())) return;
    if (untilFirst > 0) {
        untilFirst -= passed;
        if (untilFirst <= 0) hush(); // it lies over the panda
        return;
    }
    if (guide && climb->calls() && guide->tryShow(known, 2, itsJump, {panda()})) return;
    const auto before = climb->state();
    climb->pass(passed);
    if (told < climb->climbed()) land();
    showTower();
    if (climb->state() == Climb::fallen) return fall();
    if (before == Climb::jumps && climb->state() == Climb::stands) figure()->play("idle", true);
}

void LayerSmellySanta::jump() {
    if (!climb || untilFirst > 0 || isTelling() || !climb->jump()) return;
    hush();
    playSoundHelp("quillmoor_hie_usa");
    figure()->play("jubilates", true);
    putUpright();
    panda()->run(sequence({scaleTo(0.08f, 0.92f, 1.1f), ease(Ease::sineOut, scaleTo(0.3f, 1))}));
}

void LayerSmellySanta::land() {
    constexpr float edge = -60;
    constexpr Seconds enjoys = 2.1455f;
    told++;
    const auto done = santa::land();
    leans[size_t(santa::step())] = climb->caughtAt() * leansMost;
    playSoundHelp("quillmoor_gla_lately");
    figure()->play("idle", true);
    putUpright();
    panda()->run(sequence({scaleTo(0.08f, 1.12f, 0.86f), ease(Ease::backOut, scaleTo(0.25f, 1))}));
    if (climb->caughtAt() < edge) // just so
        panda()->run(sequence({rotateTo(0.1f, 9), rotateTo(0.16f, -7), rotateTo(0.14f, 0)}));
    const auto stage = find(panel, res::stage);
    if (done.coins) {
        playSoundHelp("quillmoor_bee_farmer");
        toCome.push_back(holdBack({item::coins, done.coins}));
        showFound(*stage, {0, feet + 210}, ItemService::amount(item::coins, done.coins), "ui/coin.png");
    }
    updateRightWolf(0.5f);
    if (!done.gift) return;
    playSoundHelp(santa::atTop() ? "quillmoor_new_callback" : "quillmoor_hom_workplace");
    showOneShotLayout(*stage, PartName(res::santa_burst), {giftX, feet + 60}, 64, 0);
    figure()->play("cheers", false);
    figure()->queue("idle", true);
    if (!santa::atTop()) return;
    end();
    tell(enjoys, [this] { finish(); });
}

/// The present pushes it off the tower.
void LayerSmellySanta::fall() {
    constexpr Seconds runs = 0.5f, falls = 0.8f, rests = 0.7f;
    playSoundHelp("quillmoor_acr_com");
    const auto faller = panda();
    faller->stopActions();
    figure()->play("weeps", true);
    faller->run(sequence({together({ease(Ease::sineOut, moveBy(runs, {170, 20})), rotateBy(runs, 24)}),
                          together({ease(Ease::sineIn, moveBy(falls, {70, -420})), rotateBy(falls, 130),
                                    sequence({wait(falls * 0.6f), fadeOut(falls * 0.4f)})})}));
    end();
    tell(runs + falls + rests, [this] { finish(); });
}

/// The climb is over. All of it waits beside its counters until a popup tells of it.
void LayerSmellySanta::end() {
    won = santa::endClimb();
    toCome = holdBack(won.goods);
}

void LayerSmellySanta::finish() {
    climb.reset();
    setClimbing(false);
    comeAnew();
    if (!won.goods.empty()) collect();
}

void LayerSmellySanta::collect() {
    const std::function<void()> more = whileHere([this] {
        openPopup<LayerE_businessSantaFastMore>(*parent(), 0, res::LayerSantaPack, true,
                                                whileHere([this] { updateHistoryState(); }));
    });
    openPopup<KitchenJollySantaNervous>(*parent(), 0, res::LayerSantaWon, won.goods, won.gift ? more : nullptr);
    toCome.clear();
}

/// The sack is fuller.
void LayerSmellySanta::updateHistoryState() {
    playSoundHelp("quillmoor_ter_vector");
    button(res::left_side, res::sack_button)
        ->run(sequence({scaleTo(0.15f, 1.2f), ease(Ease::backOut, scaleTo(0.35f, 1))}));
}

/// What a climb has brought is shown to who leaves in its middle, too.
void LayerSmellySanta::leave() {
    close();
    if (climb) showRewards(*parent(), santa::endClimb().goods);
    toCome.clear();
}

void LayerSmellySanta::teach() {
    if (const auto guide = LayerGuide::instance) guide->tryShow(known, 1, itsButton, {button(res::climb_button)});
}
