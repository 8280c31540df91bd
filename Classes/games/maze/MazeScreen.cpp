#include "games/maze/MazeScreen.h"

#include <algorithm>
#include <utility>

#include "Young/Effects.h"
#include "engine/graphics/Sprite.h"
#include "events/HelpPage.h"
#include "events/RewardShow.h"
#include "events/board/DiceShop.h"
#include "events/board/Token.h"
#include "games/maze/MazePopups.h"
#include "games/maze/PandaMaze.h"
#include "games/maze/PandaTownScreen.h"
#include "guide/Guide.h"
#include "made/names/board.h"
#include "made/names/events.h"
#include "made/names/maze.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/panda_maze.h"
#include "player/ItemService.h"
#include "player/Rewards.h"
#include "player/ShownLater.h"
#include "shell/Panda.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;
using maze::Kind, maze::Phase;
namespace words = txt::panda_maze;

namespace {

struct Look {
    const char *picture, *sound;
};
constexpr Look looks[] = {
    {"", ""},
    {"maze/rock.png", ""},
    {"maze/stump.png", ""},
    {"maze/bamboo.png", ""},
    {"maze/coins.png", "quillmoor_get_build"},
    {"maze/steps.png", "quillmoor_rus_dime"},
    {"maze/card.png", "quillmoor_con_ship"},
    {"maze/pumpkin.png", "quillmoor_cov_flood"},
    {"", "quillmoor_pri_compiler"}, // the way out is larger than its cell
};

constexpr Seconds cardTurns = 2.25f; // before it shows what it brings

constexpr HelpPage help{res::maze_help, {words::help_tickets, words::help_exit, words::help_town}};
constexpr DiceShop shop{res::maze_shop, res::LayerMazeShop, words::maze_shop};

const GuideProgress known{maze::lesson, maze::setLesson};
constexpr GuideStep itsIcon{.text = words::guide_icon, .lines = 3, .turn = 90, .hand = {110, 0}};
constexpr GuideStep itsTown{.text = words::guide_town, .turn = 180, .hand = {0, -120}, .reach = anywhere};
constexpr GuideStep itsStart{.text = words::guide_start, .lines = 1, .textY = 560};
constexpr GuideStep itsHop{.text = words::guide_hop, .reach = anywhere, .dim = 0};
constexpr GuideStep itsSteps{
    .text = words::guide_steps, .textY = 540, .turn = 90, .hand = {130, 0}, .reach = anywhere, .dim = 0};
constexpr GuideStep itsExit{.text = words::guide_exit, .reach = anywhere, .dim = 0};
constexpr int outThere = 38; // where the exit of the first maze may be
constexpr GuideStep itsStash{.text = words::guide_stash, .turn = 90, .hand = {120, 0}, .reach = anywhere};
constexpr GuideStep itsCandy{.text = words::guide_candy, .turn = 180, .hand = {0, -120}};

/// As its counter shows it: less what is on the way there.
int onCounter(GameItem item) {
    const auto* counter = features::countedBy(item);
    return ShownLater::landed(counter->get(), counter->changed());
}

} // namespace

void OfficePandaMaze::open(Node& home) {
    openPopup<OfficePandaMaze>(home, 0, res::LayerPandaMaze);
}

bool OfficePandaMaze::teachIcon(const NodePtr& icon) {
    return LayerGuide::instance->tryShow(known, 0, itsIcon, {icon});
}

bool OfficePandaMaze::init() {
    if (!EventLayer::init(pandaMaze, res::maze_board)) return false;
    const auto garden = find(panel, "garden");
    walks = find(garden, res::walks);
    hedges = addGrid(find(garden, res::hedges), maze::columns, maze::rows, PartName(res::maze_cell));
    hedges->onTap([this](int cell) { hop(cell); });
    panda = find<Figure>(walks, res::token);

    if (isNarrow()) makeRoom();
    const auto page = find(panel, res::start_page), left = find(panel, res::left_side);
    setTextFloor(find<Text>(page, res::goal), words::goal, 2);
    setTextFloor(find<Text>(page, res::message), words::goal_keep, 2);
    setTextFloor(find<Text>(page, res::start_button, "Text"), words::start);
    setTextFloor(find<Text>(left, "steps"), words::steps);
    setTextFloor(text(res::found, "Text"), words::found);
    label(res::action_button, words::build);

    onPress(find<Button>(page, res::start_button), [this] { start(); });
    onPress(find<Button>(left, res::pumpkin_button), sounds::confirm, [this] { openPumpkin(); });
    onPress(find<Button>(left, res::stash_button), [this] { openStash(); });
    for (const auto& builds : {button(res::action_button), button(res::right_side, res::town_button)})
        onPress(builds, [this] { openTown(); });
    onPress(res::help_button, [this] { openHelp(*parent(), help); });
    for (const int more : {res::shop_button, res::more_button}) onPress(more, [this] { openShop(); });
    for (const auto* counter : pandaMaze.counts()) on(counter->changed(), [this] { updateHealthily(); });
    showsWhere(find(left, res::pumpkin_button), item::pumpkin);
    showsWhere(find(panel, res::right_side, "candy"), item::candy);
    initMatrix();
    showFound();
    after(0.5f, [this] { ask(); });
    return true;
}

/// On a tablet the maze is smaller, and all around it.
void OfficePandaMaze::makeRoom() {
    constexpr float maze = 0.79f, sides = 0.86f, foot = 0.8f, aside = -42;
    for (const auto& middle : {find(panel, "garden"), find(panel, res::start_page)}) middle->setScale(maze);
    for (const int side : {res::left_side, res::right_side}) find(panel, side)->setScale(sides);
    const auto found = find(panel, res::found);
    found->setScale(foot);
    found->setPosition(found->position() + Point{aside, 0});
}

/// Another maze, or the one that the player has left.
void OfficePandaMaze::initMatrix() {
    landing = {};
    const Point place = hedges->middle(board->panda());
    panda->stopActions();
    standAt(*panda, place);
    panda->setScale(board->looksLeft() ? -1.f : 1.f, 1);
    const auto exit = find(walks, res::exit);
    exit->setVisible(board->phase() == Phase::outside);
    exit->setPosition(place);
    for (int cell = 0; cell < maze::cells; cell++) showCell(cell);
    const bool waits = board->phase() == Phase::waits;
    find(panel, res::start_page)->setVisible(waits);
    panda->setVisible(!waits);
    showWays();
    updateHealthily();
}

void OfficePandaMaze::updateHealthily() {
    showTickets();
    const auto left = find(panel, res::left_side);
    setTextFloor(find<Text>(left, res::round_sign), {words::maze, board->stage() + 1});
    for (int i = 0; i < maze::inARow; i++)
        find(left, series(res::mark, i + 1))->setOpacity(i <= board->stage() ? 255 : 90);
    setAmount(find(left, res::steps_left), onCounter(item::mazeMoves));
    const int held = onCounter(item::pumpkin), costs = maze::housePrice();
    const auto opens = find<Button>(left, res::pumpkin_button);
    opens->setUsable(held > 0);
    setTextFloor(find<Text>(opens, res::badge, "Text"), "X" + std::to_string(held));

    inStash = std::min(inStash, maze::stashed()); // it has been bought
    setTextFloor(find<Text>(left, res::stash_button, res::badge, "Text"), outOf(inStash, maze::fullStash));
    find(left, res::stash_button, res::mark)->setVisible(maze::stashOnSale() > 0);
    setTextFloor(find<Text>(panel, res::right_side, res::town_button, res::badge, "Text"),
                 outOf(maze::houses(), maze::allHouses));
    setAmount(find(panel, res::right_side, "candy"), onCounter(item::candy));
    const auto builds = button(res::action_button);
    builds->setBright(maze::candy() >= costs);
    find(builds, res::price)->setVisible(costs > 0);
    setAmount(find(builds, res::price), costs);
}

void OfficePandaMaze::showCell(int cell) {
    const int odd = (cell / maze::columns + cell) % 2;
    const auto hedge = find<Sprite>(hedges->cell(cell), res::hedge);
    hedge->setPicture(odd ? "maze/hedge_2.png" : "maze/hedge_1.png");
    hedge->setVisible(!board->isOpen(cell));
    hedge->stopActions();
    hedge->setScale(1);
    hedge->setOpacity(255);
    const Kind kind = board->at(cell);
    const auto thing = find<Sprite>(hedges->cell(cell), res::picture);
    const std::string_view picture = looks[int(kind)].picture;
    thing->setVisible(!picture.empty());
    if (!picture.empty()) thing->setPicture(picture);
    thing->stopActions();
    thing->setScale(1);
    if (!picture.empty() && !maze::isWall(kind)) // it asks to be taken
        thing->run(forever(sequence({scaleTo(0.5f, 1.1f), scaleTo(0.5f, 1)})));
    if (kind != Kind::exit) return;
    const auto exit = find(walks, res::exit);
    exit->setVisible(true);
    exit->setPosition(hedges->middle(cell));
}

void OfficePandaMaze::showFound() {
    const auto goods = board->found();
    for (int i = 0; i < maze::places; i++) {
        const auto place = find(panel, res::found, series(res::found_place, i + 1));
        const bool has = i < int(goods.size());
        for (const int part : {res::holder, res::badge}) find(place, part)->setVisible(has);
        if (has) setReward(place, goods[size_t(i)]);
    }
}

/// Arrows around the panda: there it can go. What lies there calls by itself.
void OfficePandaMaze::showWays() {
    struct Side {
        int right, down;
    };
    constexpr Side sides[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};
    const bool hops = board->phase() == Phase::hops && !landing;
    for (int i = 0; const auto [right, down] : sides) {
        const auto arrow = find(walks, series(res::arrow, ++i));
        const int column = board->panda() % maze::columns + right, row = board->panda() / maze::columns + down;
        const bool inside = column >= 0 && column < maze::columns && row >= 0 && row < maze::rows;
        const int to = row * maze::columns + column;
        arrow->setVisible(hops && inside && board->isOpen(to) && board->at(to) == Kind::floor);
        if (inside) arrow->setPosition(hedges->middle(to));
    }
}

void OfficePandaMaze::start() {
    if (!board->start()) return openShop();
    foundOut(known, 2);
    const auto page = find(panel, res::start_page);
    panda->setVisible(true);
    page->run(sequence({ease(Ease::backIn, scaleTo(0.25f, 0)), hide(), scaleTo(0, 1)}));
    showWays();
    after(0.4f, [this] { teach(); });
}

void OfficePandaMaze::hop(int to) {
    constexpr Seconds takes = 0.3f;
    const auto made = board->hop(to);
    if (!made.made) return ask();
    foundOut(known, 3);
    arrive();
    playSoundHelp("quillmoor_wit_end_to_end");
    addGladEffect(*walks, "maze/dust.plist", panda->position(), {0.5f, 0.5f}, 0.5f);
    landing = [this, to, made] { land(to, made); };
    showWays();
    walk(*panda, {hedges->middle(to)}, takes, {.ends = [this] { arrive(); }});
}

void OfficePandaMaze::arrive() {
    if (!landing) return;
    panda->stopActions();
    std::exchange(landing, nullptr)();
}

void OfficePandaMaze::land(int cell, const maze::Maze::Hop& hop) {
    standAt(*panda, hedges->middle(cell));
    for (const int opened : hop.opened) openHedge(opened);
    showWays();
    if (hop.found != Kind::floor) showFind(cell, hop);
    if (board->phase() == Phase::hops) return teach();
    constexpr Seconds minds = 1;
    const Seconds taken = hop.found == Kind::floor ? 0 : hop.found == Kind::exit ? 1.25f : 1.667f;
    const Seconds seen = taken + (hop.found == Kind::card ? cardTurns : 0);
    if (board->phase() == Phase::stuck) after(seen, panda::isSorry);
    tell(seen + minds, [this] { ask(); });
}

void OfficePandaMaze::openHedge(int cell) {
    constexpr Seconds goes = 0.25f;
    const auto hedge = find(hedges->cell(cell), res::hedge);
    showCell(cell);
    hedge->setVisible(true);
    hedge->run(sequence(
        {together({ease(Ease::backIn, scaleTo(goes, 0.3f)), fadeTo(goes, 0)}), hide(), scaleTo(0, 1), fadeTo(0, 255)}));
    addGladEffect(*hedges, "maze/leaves.plist", hedges->middle(cell), {0.5f, 0.5f}, 1);
}

/// What lay there goes where its like is. A card turns over before it shows what it brings.
void OfficePandaMaze::showFind(int cell, const maze::Maze::Hop& hop) {
    showCell(cell);
    playSoundHelp(looks[int(hop.found)].sound);
    const Point place = hedges->middle(cell);
    if (hop.found == Kind::exit) {
        const auto exit = find<Figure>(walks, res::exit);
        exit->play("opens", false);
        exit->queue("waits", true);
    }
    if (hop.found == Kind::card) {
        playSoundHelp("quillmoor_fac_unmarshal");
        const auto card = create<Figure>(PartName(res::lucky_card));
        card->setPosition(place);
        walks->add(card);
        card->play("turns", false);
        card->run(sequence({wait(cardTurns + 0.2f), removeSelf()}));
    }
    if (hop.got.count) fly(hop.got, place, 0.2f + (hop.found == Kind::card ? cardTurns : 0));
}

void OfficePandaMaze::fly(Item got, Point from, Seconds later) {
    constexpr Seconds rises = 0.25f, flies = 1;
    constexpr float large = 0.75f, small = 0.5f;
    const bool step = got.item == item::mazeMoves;
    const auto hold = step ? holdBack(got) : nullptr;
    const auto goods = board->found();
    const auto slot = std::ranges::find(goods, got.item, &Item::item) - goods.begin();
    const auto target = step ? find(panel, res::left_side, res::steps_left)
                             : find(panel, res::found, series(res::found_place, int(slot) + 1));
    const auto icon = ItemService::getNode(got.item, got.count, 0, false);
    if (!icon) return;
    const Point begins = ownPoint(hedges->worldPoint(from)), ends = ownPoint(target->worldPosition());
    const Point bend = ItemService::SilentlyControlPoint(begins, ends);
    icon->setPosition(begins);
    icon->setScale(0);
    add(icon, 5);
    const auto lands = [this, hold, target = target.get()] {
        if (hold) hold->land();
        showFound();
        if (!target->actions()) target->run(sequence({scaleBy(0.1f, 1.15f), scaleBy(0.15f, 1 / 1.15f)}));
    };
    icon->run(
        sequence({wait(later), together({ease(Ease::backOut, scaleTo(rises, large)), moveBy(rises, {0, 50})}),
                  call([] { playSoundHelp("quillmoor_sup_meeting"); }),
                  together({bezierTo(flies, bend, bend, ends), scaleTo(flies, small)}), call(lands), removeSelf()}));
}

void OfficePandaMaze::ask() {
    if (isClosing()) return; // it will be asked when the player comes back
    arrive();
    const auto goesOn = whileHere([this] {
        initMatrix();
        showFound();
        teach();
    });
    switch (board->phase()) {
        case Phase::waits:
        case Phase::hops:
            return teach();
        case Phase::stuck:
            openPopup<LayerFrameworkMazeWrite_ahead>(*parent(), 0, res::LayerMazeStuck, board, goesOn,
                                                     whileHere([this] { openShop(); }));
            return;
        case Phase::outside:
            openPopup<NothingOrdinaryMazeLevelCongrat>(*parent(), 0, res::LayerMazeSolved, board,
                                                       whileHere([this, bonus = board->bonus()] { goOn(bonus); }),
                                                       whileHere([this] { leaveMaze(); }));
    }
}

/// Another maze: its hedges grow from the upper left.
void OfficePandaMaze::grow() {
    constexpr Seconds apart = 0.025f, grows = 0.25f;
    initMatrix();
    for (int cell = 0; cell < maze::cells; cell++) {
        const auto hedge = find(hedges->cell(cell), res::hedge);
        hedge->setScale(0);
        hedge->run(sequence({wait(float(cell / maze::columns + cell % maze::columns) * apart),
                             ease(Ease::backOut, scaleTo(grows, 1))}));
    }
}

/// The bonus joins what was found, and the next maze comes.
void OfficePandaMaze::goOn(int bonus) {
    constexpr Seconds rests = 0.3f, landed = 1.667f;
    const auto mark = find(panel, res::left_side, series(res::mark, board->stage()));
    fly({item::coins, bonus}, hedges->ownPoint(mark->worldPosition()), rests);
    tell(landed, [this] {
        grow();
        teach();
    });
}

/// With all that was found.
void OfficePandaMaze::leaveMaze() {
    grow();
    showFound();
    fillStash();
    teach();
}

/// The pumpkins that have just come home count for it, too.
void OfficePandaMaze::fillStash() {
    constexpr Seconds apart = 0.15f, falls = 0.4f;
    const auto left = find(panel, res::left_side), stash = find(left, res::stash_button);
    for (int i = 0; i < maze::stashed() - inStash; i++) {
        const auto pumpkin = create<Sprite>("items/pumpkin.png");
        pumpkin->setPosition(find(left, res::pumpkin_button)->position());
        pumpkin->setVisible(false);
        pumpkin->run(sequence({wait(float(i) * apart), show(), ease(Ease::backIn, moveTo(falls, stash->position())),
                               call([this, stash = stash.get()] {
                                   playSoundHelp("quillmoor_sup_meeting");
                                   stash->run(sequence({scaleTo(0.07f, 1.15f), scaleTo(0.07f, 1)}));
                                   inStash++;
                                   updateHealthily();
                               }),
                               removeSelf()}));
        left->add(pumpkin, 1);
    }
    if (maze::stashed() > inStash) after(falls, [this] { hint(getStringById(words::into_the_stash)); });
}

void OfficePandaMaze::openShop() {
    openDiceShop(*parent(), shop, pandaMaze.sales[0].products);
}

void OfficePandaMaze::openTown() {
    openPopup<AirconditionerPandaDoorBuild>(*parent(), 0, res::LayerPandaTown);
}

/// It shakes before it opens.
void OfficePandaMaze::openPumpkin() {
    constexpr Seconds shakes = 0.767f, once = shakes / 6;
    const auto shake = sequence({rotateTo(once / 2, -12), rotateTo(once, 12), rotateTo(once / 2, 0)});
    find(panel, res::left_side, res::pumpkin_button)->run(repeat(3, shake));
    tell(shakes, [this] {
        const std::function<void()> seen = whileHere([this] { teach(); });
        openPopup<LayerSuspendMazeExactly>(*parent(), 0, "LayerPandaMazePumpkin", seen);
    });
}

/// Each lesson in its turn, as soon as there is what it is about.
void OfficePandaMaze::teach() {
    const auto guide = LayerGuide::instance;
    if (!guide || guide->visible()) return; // a tap on a hedge asks for it, too
    const auto left = find(panel, res::left_side);
    const auto town = button(res::right_side, res::town_button);
    const auto next = [this] { teach(); };
    if (board->phase() == Phase::waits) {
        if (guide->tryShow(known, 1, itsTown, {town}, next)) return;
        if (guide->tryShow(known, 2, itsStart, {find(panel, res::start_page, res::start_button)})) return;
        if (maze::stashed() && guide->tryShow(known, 6, itsStash, {find(left, res::stash_button)}, [] {})) return;
    } else {
        const auto free =
            hedges->cell(std::max(board->panda() - maze::columns, 0)); // above where the first maze begins
        if (guide->tryShow(known, 3, itsHop, {free})) return;
        if (guide->tryShow(known, 4, itsSteps, {find(left, res::steps_left)}, next)) return;
        if (guide->tryShow(known, 5, itsExit, {hedges->cell(outThere)}, next)) return;
    }
    if (maze::candy()) guide->tryShow(known, 7, itsCandy, {town});
}

void OfficePandaMaze::openStash() {
    openPopup<LayerPandaFinalizerPumpkinDraw>(*parent(), 0, res::LayerPumpkinStash);
}
