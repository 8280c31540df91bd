#include "games/journey/JourneyScreen.h"

#include <algorithm>
#include <utility>

#include "Young/Effects.h"
#include "events/HelpPage.h"
#include "events/RewardShow.h"
#include "events/board/BoardPlaces.h"
#include "events/board/DiceTickets.h"
#include "games/journey/JourneyBuildingScreen.h"
#include "games/journey/JourneyPopups.h"
#include "guide/Guide.h"
#include "made/names/board.h"
#include "made/names/events.h"
#include "made/names/journey.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/asia_journey.h"
#include "player/Rewards.h"
#include "shell/Amounts.h"
#include "shell/HomeVisit.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

using namespace engine;
using journey::Stone;
namespace words = txt::asia_journey;

namespace {

// ---- The stones
enum Look { plain, passed, coinStone, chestStone, buildingStone };
const std::vector<StoneLook> looks{{"journey/stone_1.png"},
                                   {"journey/stone_5.png"},
                                   {"journey/stone_2.png", "journey/coin.png"},
                                   {"journey/stone_3.png", "journey/chest.png"},
                                   {"journey/stone_4.png"}};

Look lookOf(int stone, bool extraCoins) {
    switch (journey::stoneAt(stone)) {
        case Stone::coins:
            return coinStone;
        case Stone::chest:
            return chestStone;
        case Stone::building:
        case Stone::palace:
            return buildingStone;
        default:
            return extraCoins ? coinStone : plain;
    }
}

const std::vector<std::string> wood{
    "journey/tree_1.png",  "journey/tree_2.png", "journey/tree_3.png", "journey/bush.png",    "journey/flowers.png",
    "journey/sheep.png",   "journey/tree_1.png", "journey/tree_2.png", "journey/hut.png",     "journey/rabbit.png",
    "journey/flowers.png", "journey/ducks.png",  "journey/tree_3.png", "journey/flowers.png", "journey/bush.png"};

// ---- Lessons
const GuideProgress known{[] { return journey::lesson(journey::board); },
                          [](int step) { journey::setLesson(journey::board, step); }};
const GuideProgress knownBalloons{[] { return journey::lesson(journey::balloons); },
                                  [](int step) { journey::setLesson(journey::balloons, step); }};
constexpr Point noHand{-4000, 0};
constexpr GuideStep itsWay{.text = words::guide_journey, .hand = noHand, .reach = anywhere, .dim = 0};
constexpr GuideStep itsTickets{
    .text = words::guide_tickets, .textY = 260, .turn = 180, .hand = {0, -110}, .reach = anywhere};
constexpr GuideStep itsDie{.text = words::guide_throw};
constexpr GuideStep firstBuilding{.text = words::guide_build, .textY = 300};
constexpr GuideStep firstBalloon{.text = words::guide_balloon, .textY = 600, .hand = noHand, .reach = anywhere};

constexpr HelpPage help{
    res::journey_help, {words::help_dice, words::help_way, words::help_palace}, "quillmoor_saf_playground"};

constexpr Seconds enjoys = 1.25f; // what was found

} // namespace

void LayerMaintainJourney::open(Node& home) {
    openPopup<LayerMaintainJourney>(home, 0, res::LayerAsiaJourney);
}

bool LayerMaintainJourney::init() {
    journey::changeTickets();
    if (!EventLayer::init(longJourney, res::journey_board)) return false;
    trail = create<Trail>(journey::stones, looks);
    find(panel, res::land)->add(trail);
    for (int building = 0; building <= journey::palace; building++)
        trail->plant(find(panel, series(res::building, building + 1)), float(journey::stoneOf(building)), {90, 44});
    trail->grow(wood, 80);
    token = find<Figure>(panel, res::token);
    trail->plant(token, float(journey::position()));
    trail->show(float(journey::position()));
    dice.bind(panel);
    golden = journey::extraCoins() > 0;

    label(res::roll_button, words::throw_die);
    label(res::build_button, words::build);
    label(res::play_button, words::play_levels);
    for (const int which : {res::play_button, res::build_button, res::roll_button}) // one of them is seen
        showsWhere(button(which), item::journeyDice);
    onPress(res::roll_button, nullptr, [this] { roll(); });
    onPress(res::build_button, sounds::confirm, [this] { openBuilding(); });
    onPress(res::play_button, sounds::confirm, [] { HomeVisit::showEast(ELayers::playLevel); });
    onPress(res::help_button, sounds::confirm, [this] { openHelp(*parent(), help); });
    onPress(res::task_button, sounds::confirm, [this] { openJourneyTask(*parent()); });
    onPress(res::boost_button, sounds::confirm, [this] { pressBoost(); });
    for (const int more : {res::shop_button, res::more_button}) onPress(more, [this] { openJourneyShop(*parent()); });
    on(journey::diceChanged, [this] { updateHealthily(); });
    on(journey::taskChanged, [this] { updateKeys(); });
    everySecond([this] { updateKeys(); });
    updateHealthily();
    offer(0.7f, [this] {
        if (journey::isComplete()) return goOn();
        if (teach()) return;
        const bool begins = journey::position() == journey::stones && !journey::raised(journey::palace);
        if (begins || journey::canWalk()) hint(getStringById(begins ? words::palace_hint : words::throw_hint));
    });
    return true;
}

void LayerMaintainJourney::updateHealthily() {
    const int here = journey::buildingAt(journey::position());
    const bool builds = here >= 0 && here != journey::palace && !journey::isRaised(here);
    dice.update(!builds || isTelling(), isTelling());
    button(res::build_button)->setVisible(builds && !isTelling());
    setTextFloor(text(res::held, "Text"), diceTickets.tally(journey::tickets()));
    setAmount(find(panel, res::amount), journey::grandPrize() - prizeToCome);
    if (isTelling()) return;
    token->setVisible(here != journey::palace);
    for (int building = 0; building <= journey::palace; building++)
        showRaised(find(trail, series(res::building, building + 1)), building, journey::raised(building));
    const auto tally = find(trail, series(res::building, journey::palace + 1), res::tally);
    tally->setVisible(here == journey::palace);
    setTextFloor(find<Text>(tally, "Text"), outOf(journey::raised(journey::palace), journey::palaceStoreys));
    updateStones();
}

void LayerMaintainJourney::updateStones() {
    const int here = journey::position();
    for (int stone = 1; stone <= journey::stones; stone++)
        trail->setLook(stone, stone < here ? passed : lookOf(stone, golden));
}

/// Coins come onto the plain ones, or go, one after the other.
void LayerMaintainJourney::lightStones() {
    constexpr Seconds apart = 1 / 30.f;
    constexpr int seen = 40;
    const int here = journey::position();
    for (int stone = here + 1; stone <= journey::stones; stone++) {
        const auto shows = [this, stone] { trail->setLook(stone, lookOf(stone, golden)); };
        stone < here + seen ? after(apart * float(stone - here), shows) : shows();
    }
}

/// The task, and what can be bought for half an hour: both in turn, unless one of them runs.
void LayerMaintainJourney::updateKeys() {
    dice.showTask(isTelling());
    const auto boost = button(res::boost_button);
    const int left = std::max(journey::superDice(), journey::extraCoins());
    if (const bool now = left > 0; std::exchange(boosted, now) != now) updateHealthily(); // another die
    const bool pays = journey::extraCoins() > 0;
    if (golden != pays && isInFront() && !isTelling()) {
        golden = pays;
        lightStones();
    }
    find<Sprite>(boost, res::picture)
        ->setPicture(offersSuperDice() ? "journey/boost_dice.png" : "journey/boost_coins.png");
    const auto below = find<Text>(boost, res::plate, "Text");
    if (left)
        setTextFloor(below, getTimeCreationShort(left));
    else
        setTextFloor(below, words::boost);
}

void LayerMaintainJourney::pressBoost() {
    const bool runs = journey::superDice() || journey::extraCoins();
    if (!runs || !journey::dice.get()) return openJourneyShop(*parent());
    hint(getStringById(journey::superDice() ? words::super_dice_run : words::extra_coins_run));
}

void LayerMaintainJourney::openBuilding() {
    const auto next = whileHere([this] { goOn(); });
    openPopup<LayerAsiaDirtySinger>(*parent(), 0, res::LayerAsiaJourneyBuild, next);
}

/// What comes next when a story has been told.
void LayerMaintainJourney::goOn() {
    endStory();
    prizeToCome = 0;
    toCome.clear();
    trail->plant(token, float(journey::position()));
    trail->show(float(journey::position()), 0.5f);
    updateHealthily();
    if (journey::isComplete()) {
        beginStory(); // the palace stands behind its prize, and the new way comes after it
        return showJourneyPrize(*parent(), whileHere([this] { goOn(); }));
    }
    teach();
}

/// After a throw. Who has none left is told where there are more.
void LayerMaintainJourney::endThrow() {
    goOn();
    offer(0.1f, [this] { offerDice(*parent()); });
}

// ---- The story of a throw

void LayerMaintainJourney::roll() {
    if (journey::position() == journey::stones) return raisePalace();
    const auto walked = journey::walk();
    if (walked.face < 0) return endThrow();
    if (known.get() == 2) foundOut(known, 2);
    hush();
    beginStory();
    const Item prize = walked.chest.prize;
    if (prize.item == item::cash) prizeToCome = prize.count;
    toCome = holdBack({{item::coins, walked.coins + walked.coinsAfter}, prize});
    updateHealthily();
    dice.roll([this, walked] { trail->walk(*token, walked.from, walked.to, [this, walked] { arrive(walked); }); });
}

/// One sees where the panda stands before anything lies over it.
void LayerMaintainJourney::arrive(const journey::Walk& walked) {
    constexpr Seconds stands = 1.4667f;
    constexpr int frames = 108, inFront = 2000;
    playSoundHelp("quillmoor_mum_undersea");
    showOneShotLayout(*trail, "journey/arrival.csb", token->position() + Point{0, 20}, frames, 0)->setZ(inFront);
    after(stands, [this, walked] { showStone(walked); });
}

void LayerMaintainJourney::showStone(const journey::Walk& walked) {
    const auto next = whileHere([this] { endThrow(); });
    const Stone stone = journey::stoneAt(walked.to);
    if (walked.coins) {
        showCoins(walked.coins);
        return after(enjoys, next);
    }
    if (walked.chest.prize.count) {
        const bool flies = walked.chest.flies > 0, grows = walked.chest.prize.item == item::cash;
        RewardShow show{.then = next, .known = true, .sound = "quillmoor_nei_ice"};
        if (grows) show.to = find(panel, res::amount)->worldPosition();
        if (flies) {
            show.to = token->worldPosition();
            show.then = whileHere([this, walked] {
                const auto guide = LayerGuide::instance;
                const auto go = [this, walked] { fly(walked); };
                if (!guide || !guide->tryShow(knownBalloons, 0, firstBalloon, {token}, go)) go();
            });
        }
        showRewards(*parent(), {walked.chest.prize}, show);
        toCome.clear();
        return;
    }
    if (stone == Stone::palace) {
        playSoundHelp("quillmoor_can_orange");
        endThrow();
        return hint(getStringById(words::palace_hint));
    }
    if (stone != Stone::building || known.get() == 3) return next();
    goOn();
    openBuilding();
    offerDice(*parent());
}

void LayerMaintainJourney::showCoins(int coins) {
    playSoundHelp("quillmoor_con_suspend");
    showFound(*trail, token->position() + Point{0, 90}, "+" + TextTable::getWindowsString(coins), "ui/coin.png");
    after(enjoys, [this, coins] {
        toCome.clear();
        flyToPurse(*parent(), token, {item::coins, coins});
    });
}

/// A balloon lifts the panda over the stones.
void LayerMaintainJourney::fly(const journey::Walk& walked) {
    constexpr Seconds rises = 0.5f, carries = 1.5f;
    constexpr float high = 150;
    playSoundHelp("quillmoor_ico_twice");
    const auto balloon = create<Sprite>("items/balloon.png");
    balloon->setPosition(0, 170);
    balloon->setScale(0);
    token->add(balloon);
    balloon->run(ease(Ease::backOut, scaleTo(rises, 1.5f)));
    const float from = float(walked.to), way = float(walked.chest.flies);
    run(sequence({wait(rises),
                  follow(carries, 0, 1,
                         [this, from, way](float part) {
                             const float at = from + way * eased(Ease::sineInOut, part);
                             trail->plant(token, at, {0, high * 4 * part * (1 - part)});
                             trail->show(at);
                         }),
                  call([this, balloon, walked] {
                      balloon->run(sequence({moveBy(1, {60, 400}), removeSelf()}));
                      trail->plant(token, float(journey::position()));
                      if (walked.coinsAfter) showCoins(walked.coinsAfter);
                  }),
                  wait(walked.coinsAfter ? enjoys : 0), call([this] { endThrow(); })}));
}

/// At the end of the way every throw makes the palace grow.
void LayerMaintainJourney::raisePalace() {
    constexpr Seconds shines = 0.5f, stands = 1.6833f;
    const auto grown = journey::raise();
    if (grown.face < 0) return endThrow();
    beginStory();
    updateHealthily();
    dice.roll([this, grown] {
        const auto palace = find(trail, series(res::building, journey::palace + 1)), drawn = find(palace, res::holder);
        const Point top = ownPoint(palace->worldPosition()) + Point{0, 60};
        const auto grows = [grown, palace, drawn, full = drawn->scale().x](int i) {
            drawn->run(sequence({scaleTo(0.05f, full * 1.05f), scaleTo(0.05f, full)}));
            showRaised(palace, journey::palace, grown.from + i + 1);
            setTextFloor(find<Text>(palace, res::tally, "Text"), outOf(grown.from + i + 1, journey::palaceStoreys));
        };
        after(sendSparks(*this, ownPoint(dice.place()), top, grown.to - grown.from, grows) + shines, [this, drawn] {
            if (!journey::isComplete()) return endThrow();
            playSoundHelp("quillmoor_riv_initialization");
            addGladEffect(*drawn, "ski/quillmoor_awa_bearborn.plist", {0, 120}, {0.5f, 0.5f}, 1.4f);
            after(stands, [this] { endThrow(); });
        });
    });
}

/// True when there is something to learn just now.
bool LayerMaintainJourney::teach() {
    const auto guide = LayerGuide::instance;
    if (!guide) return false;
    const auto rolls = button(res::roll_button), builds = button(res::build_button);
    const auto next = [this] { teach(); };
    return guide->tryShow(known, 0, itsWay, {token}, next) ||
           guide->tryShow(known, 1, itsTickets, {find(panel, res::held)}, next) ||
           (rolls->visible() && guide->tryShow(known, 2, itsDie, {rolls})) ||
           (builds->visible() && guide->tryShow(known, 3, firstBuilding, {builds}));
}
