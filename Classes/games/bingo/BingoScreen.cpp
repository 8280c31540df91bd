#include "games/bingo/BingoScreen.h"

#include <algorithm>
#include <utility>

#include "Young/Effects.h"
#include "engine/core/Log.h"
#include "engine/graphics/Sprite.h"
#include "engine/layout/Figure.h"
#include "engine/ui/Touch.h"
#include "events/HelpPage.h"
#include "games/bingo/BingoGlass.h"
#include "games/bingo/BingoPathScreen.h"
#include "games/bingo/BingoPopups.h"
#include "guide/Guide.h"
#include "made/names/bingo.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/bingo.h"
#include "player/CoinsService.h"
#include "player/Rewards.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;
namespace words = txt::bingo;

namespace {

constexpr Colour unmarked = Colour::hex(0x3b2a78),
                 edges[] = {Colour::hex(0x1d5fa8), Colour::hex(0xa11f2a), Colour::hex(0x4d259c), Colour::hex(0x0b6b68),
                            Colour::hex(0xb05c0a)};
constexpr int inFrontOfShows = 1001;
constexpr int inRow = 10, inGlass = 12; // balls that are seen at the foot, and in the machine
constexpr float glassRadius = 97;
constexpr Seconds lineShines = 1.6f, cheers = 2.3f; // a full line, and "Bingo!"

constexpr HelpPage help{res::bingo_help, {words::help_tickets, words::help_draw, words::help_card}};
const GuideProgress known{bingo::lesson, bingo::setLesson};
constexpr GuideStep itsCard{
    .text = words::guide_card, .textY = 58, .turn = 90, .hand = {280, 20}, .reach = anywhere, .dim = 0};
constexpr GuideStep itsButton{.text = words::guide_draw, .lines = 1, .textY = 460};

void showMarked(const NodePtr& cell, int number) {
    const auto hit = find<Sprite>(cell, "hit");
    hit->setPicture(format("bingo/hit_%d.png", rangeOf(number) + 1));
    hit->setVisible(true);
    find<Text>(cell, "Text")->setTextColour(white);
    find<Text>(cell, "Text")->setOutline(edges[rangeOf(number)], 4);
}

void pop(const NodePtr& cell) {
    cell->run(sequence({scaleTo(0.08f, 1.25f), scaleTo(0.14f, 1)}));
}

} // namespace

void FarmingCorrectBingoMain::open(Node& home) {
    openPopup<FarmingCorrectBingoMain>(home, 0, res::LayerPandaBingoBoard);
}

bool FarmingCorrectBingoMain::init() {
    if (!EventLayer::init(pandaBingo, res::bingo_board)) return false;
    create<CoinsService>()->setRootWell(find(panel, res::coins), *this, true);
    const bool pair = bingo::cards() > 1;
    for (int card = 0; card < int(grids.size()); card++) {
        const auto node = find(panel, series(res::bingo_card, card));
        node->setVisible(card < bingo::cards());
        if (!node->visible()) continue;
        if (!pair) node->setPosition(panel->size().width / 2, node->position().y);
        grids[size_t(card)] =
            addGrid(find(node, res::bingo_cells), bingo::side, bingo::side, PartName(res::bingo_cell));
        for (int cell = 0; cell < bingo::cells; cell++) showCell(card, cell);
        showLines(card, bingo::lines(card));
        if (bingo::isWon(card)) callBingo(card);
    }
    glass = create<BingoGlass>(glassRadius);
    find(panel, res::left_side, res::machine, "glass")->add(glass);
    fillGlass(bingo::left());
    for (const int ball : bingo::drawn()) addBall(ball, false);

    onPress(res::help_button, sounds::confirm, [this] { openHelp(*parent(), help); });
    onPress(res::more_button, [this] { BossPandaFunnyShop::open(*parent()); });
    const auto draws = button(res::action_button);
    onPress(draws, nullptr, [this] { press(); });
    const auto front = create<Node>(); // of a show, which would take the tap for itself
    front->listen({.began = [this](const Touch& touch) {
        stops = drawsOn && !heldOn && isOnButton(touch.at);
        if (stops) setDrawingOn(false);
        return false;
    }});
    add(front, inFrontOfShows);
    every(0.1f, [this, draws, held = 0.f](Seconds passed) mutable {
        constexpr Seconds meant = 1.4f;
        held = draws->held() ? held + passed : 0;
        if (held > meant && !drawsOn) setDrawingOn(true, true);
        if (heldOn && !draws->held()) setDrawingOn(false); // the finger has left the button
        if (drawsOn && !isInFront()) setDrawingOn(false);
    });
    setTextFloor(text(res::message), words::hold, 2);
    if (isNarrow()) fitToTablet(pair);
    setDrawingOn(false);
    on(bingo::changed, [this] { updateHealthily(); });
    updateHealthily();
    after(0.8f, [this] { teach(); });
    return true;
}

/// Two cards stand between the machine and the edge, and the balls beside the button.
void FarmingCorrectBingoMain::fitToTablet(bool pair) {
    constexpr float middle = 704, apart = 352, small = 0.86f;
    const auto foot = find(panel, res::group);
    foot->setPosition(foot->position() - Point{150, 0});
    if (!pair) return;
    text(res::message)->setOpacity(0); // no room for a hint
    for (int card = 0; card < int(grids.size()); card++) {
        const auto node = find(panel, series(res::bingo_card, card));
        node->setScale(small);
        node->setPosition(middle + apart * (float(card) - 0.5f), node->position().y);
    }
}

void FarmingCorrectBingoMain::updateHealthily() {
    showTickets();
    button(res::action_button)->setBright(!isTelling() || drawsOn);
}

// ---- The cards

void FarmingCorrectBingoMain::showCell(int card, int cell) {
    const auto& node = grids[size_t(card)]->cell(cell);
    const bool middle = cell == bingo::middle;
    const auto number = find<Text>(node, "Text");
    find(node, "free")->setVisible(middle);
    number->setVisible(!middle);
    if (middle) return;
    const int shows = bingo::number(card, cell);
    setTextFloor(number, std::to_string(shows));
    number->setTextColour(unmarked);
    find(node, "hit")->setVisible(false);
    if (bingo::isMarked(card, cell)) showMarked(node, shows);
}

void FarmingCorrectBingoMain::showLines(int card, const bingo::Lines& full) {
    for (int cell = 0; cell < bingo::cells; cell++)
        find(grids[size_t(card)]->cell(cell), res::gold)->setVisible(full[size_t(cell)]);
}

/// It stands on the card from then on.
std::shared_ptr<Figure> FarmingCorrectBingoMain::callBingo(int card) {
    const auto burst = find<Figure>(panel, series(res::bingo_card, card), "burst");
    burst->setVisible(true);
    burst->play("shines", true);
    return burst;
}

void FarmingCorrectBingoMain::addBall(int number, bool rolls) {
    constexpr float apart = 68, large = 0.8f, small = 0.58f;
    constexpr Seconds takes = 0.4f;
    const auto row = find(panel, res::group, res::holder);
    const auto place = [](int i) { return Point{-306.f + apart * float(i), 0}; };
    const auto ball = bingoBall(number);
    row->add(ball);
    balls.insert(balls.begin(), ball);
    for (int i = 0; i < int(balls.size()); i++) {
        const auto& each = balls[size_t(i)];
        if (i == inRow) each->setVisible(false);
        if (i > inRow) break;
        each->stopActions();
        if (rolls && i) {
            each->run(moveTo(takes, place(i)));
            each->run(scaleTo(takes, small));
        } else {
            each->setPosition(place(i));
            each->setScale(i ? small : large);
        }
    }
    if (!rolls) return;
    ball->setScale(0);
    ball->run(ease(Ease::backOut, scaleTo(takes, large)));
}

/// The one that comes out next is seen; the others are a good mixture.
void FarmingCorrectBingoMain::fillGlass(std::vector<int> numbers, int next) {
    const auto turn = [next](int number) { return number == next ? 0 : number * 47 % (bingo::highest + 1); };
    std::ranges::sort(numbers, {}, turn);
    numbers.resize(std::min<size_t>(numbers.size(), inGlass));
    glass->hold(numbers);
}

// ---- A draw

void FarmingCorrectBingoMain::setDrawingOn(bool on, bool held) {
    drawsOn = on;
    heldOn = held;
    label(res::action_button, on ? words::stop : words::draw);
    text(res::message)->setVisible(!on);
}

/// "Stop" stops the drawing, and so does whoever wants to leave or to read the help.
bool FarmingCorrectBingoMain::isOnButton(Point at) const {
    return std::ranges::any_of(std::array{res::action_button, res::close_button, res::help_button, res::more_button},
                               [&](int name) { return button(name)->covers(at); });
}

void FarmingCorrectBingoMain::press() {
    if (std::exchange(stops, false)) return;
    setDrawingOn(drawsOn); // the finger is up
    drawBall();
}

void FarmingCorrectBingoMain::drawBall() {
    constexpr Seconds turns = 2.8f, lies = 0.5f, rolls = 0.5f;
    // As the player knows them: with the draw the next round may begin.
    const auto inside = bingo::left();
    const auto drawn = bingo::draw();
    if (!drawn.round) {
        setDrawingOn(false);
        return BossPandaFunnyShop::open(*parent());
    }
    foundOut(known, 4);
    beginStory();
    toCome = holdBack(drawn.goods);
    if (drawn.champion) std::ranges::copy(holdBack(bingo::grandPrize()), std::back_inserter(toCome));
    updateHealthily();
    playSoundHelp("quillmoor_was_dump");
    fillGlass(inside, drawn.ball);
    glass->blow(true);
    const auto machine = find(panel, res::left_side, res::machine);
    const auto cup = find(panel, res::left_side, res::drawn_ball);
    cup->removeChildren();
    machine->run(repeat(14, sequence({rotateTo(0.1f, 2.5f), rotateTo(0.1f, -2.5f)})));
    after(turns, [this, machine, cup, drawn, rest = inside]() mutable {
        machine->stopActions();
        machine->setRotation(0);
        glass->blow(false);
        std::erase(rest, drawn.ball);
        fillGlass(rest);
        const auto ball = bingoBall(drawn.ball);
        ball->setScale(0);
        ball->run(ease(Ease::backOut, scaleTo(0.3f, 0.86f)));
        cup->add(ball);
    });
    after(turns + lies, [this, ball = drawn.ball] { addBall(ball, true); });
    tell(turns + lies + rolls, [this, drawn] { mark(drawn); });
}

/// The ball flies to its number on each card.
void FarmingCorrectBingoMain::mark(const bingo::Draw& drawn) {
    constexpr Seconds flies = 0.45f, shines = 0.2f;
    bool wins = false;
    for (int card = 0; card < int(drawn.hit.size()); card++) {
        const int cell = drawn.hit[size_t(card)];
        if (cell < 0) continue;
        const auto& full = drawn.lines[size_t(card)];
        const bool won = std::ranges::any_of(full, std::identity());
        wins = wins || won;
        const auto node = grids[size_t(card)]->cell(cell);
        const auto ball = bingoBall(drawn.ball);
        add(ball, 1);
        playSoundHelp("quillmoor_unl_underground");
        ball->setPosition(positionFor(find(panel, res::left_side, res::drawn_ball)->worldPosition()));
        ball->setScale(0.7f);
        ball->run(sequence({together({ease(Ease::sineInOut, jumpTo(flies, positionFor(node->worldPosition()), 70)),
                                      scaleTo(flies, 0.62f)}),
                            removeSelf()}));
        after(flies, [this, card, node, number = drawn.ball, full, won] {
            showMarked(node, number);
            won ? win(card, full) : pop(node);
        });
    }
    if (!drawn.hits()) return goOn(drawn);
    const bool waits = wins && (drawn.wins || !drawsOn); // else the other card goes on meanwhile
    tell(flies + (waits ? lineShines + cheers : shines), [this, drawn] { goOn(drawn); });
}

/// Its full lines light up cell by cell, before "Bingo!" covers them.
void FarmingCorrectBingoMain::win(int card, const bingo::Lines& full) {
    constexpr Seconds all = 0.5f, fanfare = 0.3f;
    after(fanfare, [] { playSoundHelp("quillmoor_sho_multicast"); });
    const Seconds apart = all / float(std::ranges::count(full, true));
    for (int cell = 0, turn = 0; cell < bingo::cells; cell++) {
        if (!full[size_t(cell)]) continue;
        after(apart * float(turn++), [lit = grids[size_t(card)]->cell(cell)] {
            find(lit, res::gold)->setVisible(true);
            pop(lit);
        });
    }
    after(lineShines, [this, card] { callBingo(card)->once("comes"); });
}

void FarmingCorrectBingoMain::goOn(const bingo::Draw& drawn) {
    endStory();
    updateHealthily();
    if (drawn.wins) {
        decide();
        const auto track = parent()->child<FloodPandaBingo>(PartName(res::LayerPandaBingo));
        return close([track, drawn, held = toCome] {
            if (track) track->collect(drawn);
        });
    }
    offer(drawn.hits() ? 1 : 0.5f, [this] {
        if (drawsOn) drawBall();
    });
}

void FarmingCorrectBingoMain::teach() {
    const auto guide = LayerGuide::instance;
    const auto card = find(panel, series(res::bingo_card, 0));
    if (!guide || guide->tryShow(known, 3, itsCard, {card}, [this] { teach(); })) return;
    guide->tryShow(known, 4, itsButton, {button(res::action_button)});
}
