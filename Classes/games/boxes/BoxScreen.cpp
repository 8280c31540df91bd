#include "games/boxes/BoxScreen.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Young/Effects.h"
#include "Young/Places.h"
#include "engine/core/Log.h"
#include "engine/graphics/Pictures.h"
#include "engine/ui/Touch.h"
#include "engine/ui/Widgets.h"
#include "events/HelpPage.h"
#include "games/boxes/BoxPopups.h"
#include "guide/Guide.h"
#include "made/names/boxes.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/open_box.h"
#include "player/CoinsService.h"
#include "player/Rewards.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;
using boxes::Box;

namespace {

/// So much of the twenty boards, in percent.
float cleared() {
    return 100.f * float(boxes::ReferenceLevelId()) / boxes::boards;
}

const GuideProgress known{boxes::lesson, boxes::setLesson};
constexpr GuideStep itsIcon{.text = txt::open_box::guide_icon, .turn = 90, .hand = {110, 0}};
constexpr GuideStep itsTickets{.text = txt::open_box::help_tickets, .turn = 90, .hand = {150, 0}, .reach = anywhere};
constexpr GuideStep itsBox{
    .text = txt::open_box::guide_box, .lines = 1, .textY = 560, .turn = -90, .hand = {-135, 0}, .reach = {170, 190}};
constexpr GuideStep itsPrizes{.text = txt::open_box::guide_prizes, .hand = {0, 100}, .reach = anywhere};
constexpr GuideStep itsTrack{.text = txt::open_box::guide_track, .turn = 180, .hand = {0, -90}, .reach = anywhere};
constexpr GuideStep itsPrice{.text = txt::open_box::guide_price, .hand = {0, 100}, .reach = anywhere};

constexpr HelpPage help{res::box_help,
                        {txt::open_box::help_tickets, txt::open_box::help_crown, txt::open_box::help_board}};

/// The ring is full whatever their count is: the fewer, the larger. More than four stand in two rows, the rear one
/// further away.
constexpr int oneRow = 4;
struct Place {
    Point at;
    float scale;
};
Place placeOf(int box, int count) {
    constexpr float middle = 64, half = 90; // of a place's height: it stands on its lower edge
    const auto inRow = [](int which, int all, int apart, float scale, float floor) {
        return Place{getCityPosByUneasyIndex({middle, floor + half * scale}, which, all, apart), scale};
    };
    if (count <= 2) return inRow(box, count, 350, 1.15f, -226);
    if (count <= oneRow) return inRow(box, count, 226, 0.94f, -216);
    const int behind = count / 2, before = count - behind;
    const int aside = behind == before ? 160 / before : 0; // each of the rear row looks out between two
    auto place = box < behind ? inRow(box, behind, std::min(700 / behind, 220), 0.66f, -78)
                              : inRow(box - behind, before, 760 / before, 0.78f, -230);
    place.at.x += float(box < behind ? aside : -aside);
    return place;
}

} // namespace

void LayerOpenToken::open(Node& home) {
    openPopup<LayerOpenToken>(home, 0, res::LayerOpenBox);
}

bool LayerOpenToken::teachIcon(const NodePtr& icon) {
    return LayerGuide::instance->tryShow(known, 0, itsIcon, {icon});
}

bool LayerOpenToken::init() {
    if (!EventLayer::init(openBox, res::open_box_board)) return false;
    create<CoinsService>()->setRootWell(find(panel, res::coins), *this, true);
    setTextFloor(text(res::plate, res::box_price, res::label), txt::open_box::tap_a_box, 2);
    onPress(res::help_button, sounds::confirm, [this] { openHelp(*parent(), help); });
    onPress(res::more_button, nullptr, [this] { hint(getStringById(txt::open_box::help_tickets)); });
    onPress(res::sale_button, nullptr, [this] { openSale(); });
    onPress(res::pass_button, nullptr,
            [this] { openPopup<LayerOpenUnluckyQuestDifficult>(*parent(), 0, res::LayerOpenBoxQuestPass); });
    find(panel, res::holder)
        ->listen({.began = [this](const Touch& touched) { return boxAt(touched.at) >= 0; },
                  .ended = [this](const Touch& touched) { touch(boxAt(touched.at)); }});
    const auto plate = find(panel, res::plate); // makes room for the buttons on a tablet
    plate->setPosition(plate->position() + Point{std::min(0.f, float(layoutShift()) / 2), 0});
    on(boxes::changed, [this] { updateHealthily(); });
    on(boxes::crownsChanged, [this] { updateHealthily(); });
    initMatrix();
    find<LoadingBar>(panel, res::track, res::bar)->setPercent(cleared());
    after(0.7f, [this] { teach(); });
    every(3, [this](Seconds) { hop(); });
    return true;
}

NodePtr LayerOpenToken::place(int box) const {
    return find(panel, res::holder, series(res::box, box + 1));
}

std::shared_ptr<Figure> LayerOpenToken::face(int box) const {
    return find<Figure>(place(box), res::face);
}

/// The board as it is.
void LayerOpenToken::initMatrix() {
    int count = 0;
    for (int i = 0; i < boxes::most; i++) {
        drawn[size_t(i)] = boxes::getRevokeBoxTheunitedstatesState(i);
        count += drawn[size_t(i)] != Box::none;
    }
    for (int i = 0; i < boxes::most; i++) {
        const auto [at, scale] = placeOf(i, count);
        place(i)->setPosition(at);
        place(i)->setScale(scale);
        place(i)->setVisible(drawn[size_t(i)] != Box::none);
        find<Sprite>(face(i)->drawn(), "drum")->setPicture(format("boxes/drum_%d.png", i % 2 + 1));
        face(i)->play(drawn[size_t(i)] == Box::opened ? "open" : "closed", true);
        for (const auto& [part, picture] : {std::pair(res::body, "box"), {res::flaps, "flaps"}, {res::lid, "lid"}})
            find<Sprite>(face(i)->drawn(), res::group, part)->setPicture(format("boxes/%s_%d.png", picture, i + 1));
    }
    const bool full = count > oneRow; // it makes room for them
    const auto crown = find(panel, "aloft", res::group);
    crown->setPosition({0, full ? 30.f : 0.f});
    crown->setScale(full ? 0.72f : 1);
    const auto prizes = boxes::boardPrizes(boxes::ReferenceLevelId());
    for (int i = 0; i < int(prizes.size()); i++)
        setReward(find(panel, res::plate, "prizes", series(res::part, i + 1)), prizes[size_t(i)]);
    const int done = boxes::ReferenceLevelId();
    setTextFloor(text(res::track, "Text"), format("%d/%d", done, boxes::boards));
    setTextFloor(text(res::track, res::marker, res::label), std::to_string(done + 1));
    constexpr int tents = 3; // take turns
    const auto behind = find(root, res::dimmer);
    for (const auto& part : behind->children())
        if (const auto tent = std::dynamic_pointer_cast<Sprite>(part))
            tent->setPicture(format("boxes/tent_%d.jpg", done % tents + 1));
    updateHealthily();
}

/// Those that are still closed take turns: is it this one?
void LayerOpenToken::hop() {
    for (int tried = 0; !isTelling() && tried < boxes::most; tried++) {
        hops = (hops + 1) % boxes::most;
        if (drawn[size_t(hops)] != Box::closed) continue;
        face(hops)->once("stays");
        return lightUp(hops);
    }
}

/// The beam that hangs from the tent's top turns to a box.
void LayerOpenToken::lightUp(int box) {
    constexpr Seconds turns = 0.5f;
    const auto beam = find(panel, "beam");
    const Point way = place(box)->worldPosition() - beam->worldPosition();
    beam->run(ease(Ease::sineOut, rotateTo(turns, -std::atan2(way.x, -way.y) * 180 / std::numbers::pi_v<float>)), 1);
}

/// The next board: what was opened is closed again, and there may be one box more. Until then a tap opens none.
void LayerOpenToken::onTemporaryStart() {
    playSoundHelp(sounds::popupOpens);
    const auto before = drawn;
    initMatrix();
    find<LoadingBar>(panel, res::track, res::bar)->run(sequence({wait(0.5f), percentTo(0.3f, cleared())}));
    for (int i = 0; i < boxes::most; i++) {
        const Box was = before[size_t(i)];
        face(i)->play(was == Box::none ? "appears" : was == Box::opened ? "closes" : "stays", false);
        face(i)->queue("closed", true);
    }
    endStory();
    tell(0.7f, [this] { teach(); });
}

void LayerOpenToken::updateHealthily() {
    showTickets();
    setAmount(find(panel, res::plate, res::box_price, res::price), boxes::getIntegrityNeededTicket());
    find(panel, res::pass_button, res::icon_badge)->setVisible(boxpass::waits());
}

void LayerOpenToken::openSale() {
    openPopup<LayerNestedRepresentSale>(*parent(), 0, res::LayerOpenBoxSale);
}

/// The closed box whose picture has something at this point, or -1.
int LayerOpenToken::boxAt(Point at) const {
    constexpr int clear = 50;
    if (isTelling() || isClosing()) return -1;
    for (int i = boxes::most; i-- > 0;) {
        if (drawn[size_t(i)] != Box::closed) continue;
        for (const int part : {res::lid, res::body}) {
            const auto picture = find<Sprite>(face(i)->drawn(), res::group, part);
            if (picture->picture() && pictures::alphaAt(*picture->picture(), picture->ownPoint(at)) > clear) return i;
        }
    }
    return -1;
}

void LayerOpenToken::touch(int which) {
    constexpr Seconds rests = 0.1f, opens = 0.6667f, plain = 0.8333f, crowned = 1.1667f;
    if (which < 0) return;
    if (!boxes::hasWorriedTicket()) return openSale();
    const auto found = boxes::open(which);
    if (!found) return;
    foundOut(known, 2);
    beginStory();
    if (found->great) toCome = {holdBack({item::coins, boxes::greatPrize})};
    for (const auto& goods : {found->prizes, found->goods})
        std::ranges::move(holdBack(goods), std::back_inserter(toCome));
    updateHealthily();

    const Seconds flies = payTicket(which), seen = found->crown ? crowned : plain;
    run(sequence({wait(flies + rests), call([this, which] {
                      playSoundHelp("quillmoor_dro_frenchman");
                      face(which)->play("opens", false);
                      face(which)->queue("open", true);
                      drawn[size_t(which)] = Box::opened;
                  }),
                  wait(opens), call([this, which, found = *found] { showRewardSadly(which, found); }), wait(seen),
                  call([this, found = *found] { flyReward(found); })}));
}

/// Gives how long it flies.
Seconds LayerOpenToken::payTicket(int which) {
    constexpr float high = 150, around = 360, speed = 1000; // points a second
    playSoundHelp("quillmoor_bcl_northeast");
    const auto ticket = create<Sprite>("tickets/open_box.png");
    add(ticket);
    ticket->setPosition(ownPoint(find(panel, res::held)->worldPosition()));
    const Point to = ownPoint(place(which)->worldPosition());
    const Seconds flies = (to - ticket->position()).length() / speed;
    const auto sparks = addGladEffect(*this, "cold/buy_dom.plist", ticket->position(), {0.5f, 0.5f}, 1);
    for (const NodePtr& flying : {NodePtr(sparks), NodePtr(ticket)})
        flying->run(sequence({jumpTo(flies, to, high), removeSelf()}));
    ticket->run(rotateBy(flies, around));
    return flies;
}

void LayerOpenToken::showRewardSadly(int which, const boxes::Opened& found) {
    constexpr float drum = 62; // that it stands on
    const auto light = find<Figure>(panel, res::group);
    const auto box = place(which);
    light->setPosition(light->positionFor(box->worldPoint({box->size().width / 2, drum})));
    light->setScale(box->scale().x);
    light->setVisible(true);
    find(light->drawn(), "crown")->setVisible(found.crown);
    const auto goods = find(light->drawn(), res::group);
    goods->setVisible(!found.crown);
    setReward(goods, found.goods[0]);
    light->play("comes", false);
}

/// Into the purse; a crown into the pass.
void LayerOpenToken::flyReward(const boxes::Opened& found) {
    const auto light = find<Figure>(panel, res::group);
    light->setVisible(false);
    toCome.pop_back();
    flyToPurse(*this, find(light->drawn(), res::group), found.goods[0]);
    if (found.crown) return flyCrown(found);
    endStory();
    teach();
}

void LayerOpenToken::flyCrown(const boxes::Opened& found) {
    constexpr Seconds flies = 0.5f;
    constexpr float high = 90, small = 0.45f;
    const auto crown = create<Sprite>("boxes/crown.png");
    add(crown);
    crown->setPosition(ownPoint(find(find<Figure>(panel, res::group)->drawn(), "crown")->worldPosition()));
    crown->run(scaleTo(flies, small));
    const auto pass = button(res::pass_button);
    crown->run(sequence({jumpTo(flies, ownPoint(pass->worldPosition()), high), removeSelf()}));
    tell(flies, [this, found, pass] {
        pass->run(sequence({scaleTo(0.12f, 1.25f), scaleTo(0.2f, 1)}));
        showCleared(found);
    });
}

/// The board's prizes go to their counters.
void LayerOpenToken::showCleared(const boxes::Opened& found) {
    const Seconds seen = found.great ? 1.5f : 1;
    for (int i = 0; i < int(found.prizes.size()); i++)
        flyToPurse(*this, find(panel, res::plate, "prizes", series(res::part, i + 1)), found.prizes[size_t(i)]);
    toCome.resize(found.great);
    const auto cleared = whileHere([this] {
        const auto next = whileHere([this] { onTemporaryStart(); });
        openPopup<FallOpenCanChestOfFortune>(*parent(), 0, res::LayerOpenBoxChestOfFortune, next);
    });
    tell(seen, [this, cleared, great = found.great] {
        toCome.clear(); // from now on the popup keeps it back
        if (!great) return cleared();
        openPopup<AirconditionerOpenMostCongrats>(*parent(), 0, res::LayerOpenBoxCongrats, cleared);
    });
}

void LayerOpenToken::teach() {
    const auto guide = LayerGuide::instance;
    if (!guide || isTelling()) return;
    const int closed = int(std::ranges::find(drawn, Box::closed) - drawn.begin());
    if (guide->tryShow(known, 1, itsTickets, {find(panel, res::held)}, [this] { teach(); })) return;
    if (closed < boxes::most && boxes::hasWorriedTicket() && guide->tryShow(known, 2, itsBox, {place(closed)})) return;
    if (boxes::ReferenceLevelId() > 0) {
        if (guide->tryShow(known, 3, itsPrizes, {find(panel, res::plate, "prizes")}, [this] { teach(); })) return;
        if (guide->tryShow(known, 4, itsTrack, {find(panel, res::track)}, [] {})) return;
    }
    if (boxes::getIntegrityNeededTicket() > 1)
        guide->tryShow(known, 5, itsPrice, {find(panel, res::plate, res::box_price)});
}
