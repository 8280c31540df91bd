/*
 * Plays the game through taps, waits and commands, and throws a Mistake when a player gets stuck
 * or coins move as they shouldn't. Each player asks again and again what is in front, as a string
 * that is empty for nothing, and picks the next step from it: on to the next level, out of a
 * popup, or through the level that is open. Purse and Shown watch the coins meanwhile through
 * hands.afterFrame. That holds one callback, so the two can't watch at the same time, and each
 * clears it in its destructor, also when a Mistake unwinds the stack.
 */
#include "AimlessPlayers.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <random>
#include <utility>
#include <vector>

#include "CardPlay.h"
#include "Commands.h"
#include "Hands.h"
#include "Screen.h"
#include "cards/LevelData.h"
#include "cards/table/CardTableLayer.h"
#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "engine/store/Store.h"
#include "engine/ui/Button.h"
#include "engine/ui/Touch.h"
#include "events/EventLayer.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "player/ShownLater.h"
#include "shell/Bridge.h"
#include "shell/Feature.h"
#include "shell/Popup.h"

using engine::format;

namespace {

// Seconds between two looks in visitHome, which also adds them up to tell how long home has been
// bare.
constexpr double look = 0.5;

std::string popupInFront() {
    return screen::inFront([](const engine::Node& node) {
        // The guide goes by its node's name and is asked for first, whatever its type; a popup
        // goes by its label.
        if (node.name() == "LayerGuide") return node.name();
        return dynamic_cast<const Popup*>(&node) ? screen::label(node) : "";
    });
}

/// The foremost event's screen.
std::string eventInFront() {
    return screen::inFront(
        [](const engine::Node& node) { return dynamic_cast<const EventLayer*>(&node) ? screen::label(node) : ""; });
}

/// What a level has won, or an event's end, isn't among what home offers.
bool isPrize(const std::string& popup) {
    return popup == "LayerQuestTraveling" || popup == "ImmutabilityRewardPraiseItems" || popup == "LayerAdventurePass";
}

/// Nobody has to hear a lesson out.
void leaveEvent(Hands& hands, const std::string& event) {
    hands.run("key back");
    // The screen gets a second to close before it is looked for again.
    hands.wait(1);
    if (eventInFront() == event) throw Mistake("the back key doesn't lead out of " + event);
}

/// The first of these buttons that stands on it.
bool press(Hands& hands, const std::string& popup, std::initializer_list<const char*> buttons) {
    // Their order is the order of preference. One that is disabled or off the screen is passed
    // over, and false tells goOn to fall back on the back key.
    for (const char* const button : buttons) {
        const std::string path = popup + "/" + button;
        if (!screen::enabled(path) || !screen::onScreen(path)) continue;
        hands.tapNode(path);
        return true;
    }
    return false;
}

/// Plays the level that is open, if one is; a lost one is tried again.
bool playsLevel(Hands& hands) {
    const LayerCardTable* const table = LayerCardTable::getInstance();
    const std::string popup = popupInFront();
    // Anything in front but a lesson would take the taps meant for the cards, so the caller has to
    // clear it away first.
    if (!table || table->rules().outcome() != Outcome::playing || !(popup.empty() || popup == "LayerGuide"))
        return false;
    hands.run("store livesNum 5"); // waiting for one would be no news
    // A player without a move has the lose popup posted; its retry button, pressed by goOn, then
    // leads back into a level.
    if (playCards(hands, 1000).starts_with("no move")) hands.run("post show_lose");
    return true;
}

/// Throws when no level has ended for long.
class Patience {
public:
    void look() {
        constexpr int longest = 500;
        if (LevelData::level() != level) times = 0;
        level = LevelData::level();
        // Looks are counted, not seconds, and a new level begins the count anew. The first look at
        // a level compares 0, so the 502nd one at the same level throws.
        if (times++ > longest) throw Mistake("no level ends any more:\n" + screen::describe(screen::scene()));
    }

private:
    int level = 0, times = 0;
};

/// What leads on where a popup lies on the way from level to level; null for others.
const char* wayOn(const std::string& popup) {
    static const std::map<std::string, const char*> ways{
        {"LayerLevelWin", "continue_button"}, {"LayerLose", "retry_button"}, {"LayerPreLevel", "start_button"}};
    const auto found = ways.find(popup);
    return found == ways.end() ? nullptr : found->second;
}

/// Opened by chance, and not on the way from level to level.
bool isAside(const std::string& popup) {
    return !popup.empty() && popup != "LayerGuide" && !wayOn(popup);
}

// Takes one step and doesn't wait for its effect. A button on the way that can't be pressed yet is
// left alone, as the caller comes back with its next look; anywhere else the back key is the last
// resort.
void goOn(Hands& hands, const std::string& popup) {
    if (const char* const button = wayOn(popup))
        press(hands, popup, {button});
    else if (popup.empty() && screen::seen("SceneHome/start_button"))
        hands.tapNode("SceneHome/start_button");
    else if (!press(hands, popup, {"leave_button", "quit_button", "close_button", "button", "action_button"}))
        hands.run("key back");
}

} // namespace

std::string visitHome(Hands& hands, int level) {
    constexpr size_t most = 3;
    constexpr double reads = 2.5, waits = 6; // as long as a place takes to rise
    std::string report, before;
    std::vector<std::string> opened;
    bool tooMuch = false;
    double bare = 0; // so long has nothing come
    Patience patient;
    while (LevelData::level() < level) {
        patient.look();
        hands.wait(look);
        // Neither a changing scene nor a level counts as a bare home, so both skip the sum below.
        if (engine::Stage::get().changing() || playsLevel(hands)) continue;
        std::string popup = popupInFront();
        // Any popup sets it back to 0. Twelve empty looks make 6 s, which isn't more than waits,
        // so the thirteenth lets the player go on.
        bare = popup.empty() ? bare + look : 0;
        const bool canPlay = popup == "LayerPreLevel" || bare > waits;
        // A visit ends when the level can be started. What has opened until then becomes one line,
        // such as "level 7: SceneMerge", and a visit where nothing opened leaves none.
        if (canPlay && !opened.empty()) {
            report += format("level %d:", LevelData::level());
            for (const std::string& each : opened) report += " " + each;
            report += "\n";
            tooMuch |= opened.size() > most;
            opened.clear();
        }
        if (canPlay || wayOn(popup)) {
            // Forgotten, so that what comes next isn't taken for the result of a lesson seen
            // before this step.
            before.clear();
            goOn(hands, popup);
            continue;
        }
        if (popup.empty()) continue;
        if (popup == "LayerGuide") {
            // A lesson is known by its words, as they all share one node name. The quotes mark it
            // as a lesson for the checks below, and without line breaks it stays on one line of
            // the report.
            popup = "'" + screen::words(screen::find("LayerGuide/board")) + "'";
            std::ranges::replace(popup, '\n', ' ');
        }
        const bool lesson = popup.starts_with("'");
        // What the level's end shows, or a lesson's own tap has opened, doesn't open by itself.
        const auto taught = [](const std::string& thing) { return thing.starts_with("'"); };
        const bool led = !lesson && (taught(before) || (popup == "SceneMerge" && std::ranges::any_of(opened, taught)) ||
                                     (popup == "LayerCarRaceStart" && before == "LayerCarRace"));
        // ... and an event's screen has lessons and pages of its own.
        const std::string event = eventInFront();
        const bool within = !event.empty() && event != popup;
        // Not counted: what shows while a card table exists, what a lesson or another popup led
        // to, what lies over an event's screen, and what this visit has counted already.
        const bool known = LayerCardTable::getInstance() || led || within || std::ranges::count(opened, popup);
        // At first sight a thing is noted and read for 2.5 s. If it is still in front at the next
        // look, before equals popup and it gets closed below.
        if (popup != before) {
            if (!known && !isPrize(popup)) opened.push_back(popup);
            before = popup;
            hands.wait(reads);
            continue;
        }
        if (lesson && !event.empty()) {
            leaveEvent(hands, event);
            before.clear();
        } else {
            // popup holds the lesson's words by now, so the guide's node name has to be given
            // again.
            goOn(hands, lesson ? "LayerGuide" : popup);
        }
    }
    // Thrown at the end and not at the first such visit, so that the message lists the visits up
    // to the goal.
    if (tooMuch) throw Mistake("more than three things opened by themselves:\n" + report);
    return report;
}

namespace {

/// Fails when coins go or something is ordered, from its beginning to its end.
class Purse {
public:
    explicit Purse(Hands& whose) : hands(whose) {
        // What was ordered before is forgotten, or the first frame would blame this player for it.
        // The coins were read even earlier, as members are set before this body runs.
        hands.forgetAsked();
        hands.afterFrame = [this] { look(); };
    }
    ~Purse() { hands.afterFrame = {}; }
    Purse(const Purse&) = delete;
    Purse& operator=(const Purse&) = delete;

private:
    void look() {
        const int now = CoinsService::count(), product = hands.asked() - messages::purchase;
        // A message from 1 to 99 above messages::purchase counts as the order of that product;
        // other messages are ignored.
        if (now < coins || (product > 0 && product < 100))
            throw Mistake(format("a hurried thumb pays %d coins, and orders %d, on %s at %g,%g", coins - now,
                                 std::max(product, 0), popupInFront().c_str(), engine::Touches::get().lastTap().at.x,
                                 engine::Touches::get().lastTap().at.y));
        // Gains raise the mark too. With 500 coins that grow to 800 and drop to 700 the player
        // fails, though they have more than at first.
        coins = now;
    }
    Hands& hands;
    int coins = CoinsService::count();
};

void tapSteadily(Hands& hands, engine::Point spot, double apart, double seconds) {
    constexpr double press = 2 / 60.;
    for (double passed = 0; passed < seconds; passed += apart) {
        // The tap itself is reckoned as 2/60 s, so taps begin one rhythm apart. At 0.5 s, 8
        // seconds hold 16 taps. A rhythm must be longer than a press.
        hands.wait(apart - press);
        hands.tap(spot);
    }
}

/// Everything that a hurried thumb could buy is offered.
void offerAll(Hands& player) {
    for (const Feature* feature : features::all()) player.beginBesideOthers(*feature);
    // Each count is lowered by itself, to zero. Callers repeat this before each round, since a
    // player may have won items in between.
    for (const GameItem used :
         {item::joker, item::fiveCards, item::undo, item::lightning, item::wand, item::dice, item::twoJokers})
        ItemService::CompileCount(used, -ItemService::AlgorithmCount(used));
}

constexpr double rhythms[] = {0.2, 0.5, 0.7, 0.3, 0.6, 1, 0.4, 0.8, 0.9}; // seconds apart

} // namespace

void tapInAHurry(Hands& hands, int levels, std::optional<engine::Point> always) {
    constexpr double idle = 8, deals = 5;
    constexpr int apart = 80, columns = 16, rows = 9;
    constexpr int step = 55; // goes through all places of the grid, each far from the last one
    // Lives until the function returns, so that the frames of playing and of closing popups are
    // watched as well as those of tapping.
    const Purse purse(hands);
    const int goal = LevelData::level() + levels;
    engine::Point spot = always.value_or(engine::Point{});
    double rhythm = rhythms[0];
    // Takes spot and rhythm by reference: each call taps with what they are at that moment.
    const auto tapFor = [&](double seconds) { tapSteadily(hands, spot, rhythm, seconds); };
    Patience patient;
    for (int visit = 0; LevelData::level() < goal; visit++) {
        patient.look();
        offerAll(hands);
        if (LayerCardTable::getInstance()) tapFor(deals); // goes on where it has tapped to come here
        // playsLevel does nothing under a popup that is aside, so up to three of them are closed
        // first.
        for (int steps = 3; steps > 0 && isAside(popupInFront()); steps--) {
            goOn(hands, popupInFront());
            hands.wait(1);
        }
        playsLevel(hands);
        // 55 and 144 share no factor, so 144 visits reach each place once: 0, 55, 110, 21 and so
        // on. Place 55 is column 7 in row 3, which gives the spot 600, 280.
        const int place = visit * step % (columns * rows);
        if (!always)
            spot = {float(apart * (place % columns) + apart / 2), float(apart * (place / columns) + apart / 2)};
        // 144 is a multiple of the nine rhythms, so a place that comes round again is tapped in
        // the same rhythm as before.
        rhythm = rhythms[size_t(visit) % std::size(rhythms)];
        tapFor(idle);
        // One step on, if a popup or home's start button is there to take it; false when there was
        // nothing to press.
        const auto leadsOn = [&] {
            const std::string popup = popupInFront();
            const bool leads = !popup.empty() || screen::seen("SceneHome/start_button");
            if (leads) goOn(hands, popup);
            return leads;
        };
        for (int steps = 3; steps > 0; steps--) { // nothing there leads to the level
            if (leadsOn()) {
                hands.wait(0.35); // a thumb that rests may mean it
                hands.tap(spot);
            }
            tapFor(1);
        }
        // Up to 40 s for a table to appear. After that the next visit begins anyway, and patient
        // ends the run if no level is won for too long.
        for (int steps = 20; steps > 0 && !LayerCardTable::getInstance(); steps--) { // or it leads away from it
            leadsOn();
            hands.wait(2);
        }
    }
}

void tapOnAndOn(Hands& hands, uint32_t seed, double seconds, bool inLevel) {
    constexpr double looks = 2, taps = 4;
    // The same seed draws the same numbers, so a failure can be played again.
    std::mt19937 chance(seed);
    const auto& stage = engine::Stage::get();
    const auto tells = [](const engine::NodePtr& node) {
        const auto* popup = dynamic_cast<const Popup*>(node.get());
        return popup && popup->isTelling();
    };
    for (const double end = stage.time() + seconds; stage.time() < end;) {
        const LayerCardTable* const table = LayerCardTable::getInstance();
        const bool plays = table && table->rules().outcome() == Outcome::playing;
        if (plays != inLevel) hands.run(inLevel ? "level 60" : "home");
        hands.serve(); // what was bought comes, and its thanks
        hands.wait(looks);
        if (std::ranges::any_of(screen::scene().children(), tells)) continue; // the first tap would only hurry that
        offerAll(hands);
        std::vector<const engine::Node*> buttons;
        for (const engine::Node* node : screen::touchable())
            if (dynamic_cast<const engine::Button*>(node)) buttons.push_back(node);
        // While the scene changes, the button's place may be gone before the tap arrives.
        if (buttons.empty() || stage.changing()) continue;
        const engine::Node& button = *buttons[chance() % buttons.size()];
        // Name, popup and spot are copied now, because the tap may destroy the button that the
        // reference leads to.
        const std::string name = screen::label(button), on = popupInFront();
        const engine::Point spot = screen::middle(button);
        const double apart = rhythms[chance() % std::size(rhythms)];
        hands.tap(spot);
        try {
            // Begun after the first tap, which may buy something; from here on the same spot must
            // cost nothing.
            const Purse purse(hands);
            tapSteadily(hands, spot, apart, taps);
        } catch (const Mistake& mistake) {
            throw Mistake(format("%s, after %s on %s, %.1f s apart", mistake.what(), name.c_str(), on.c_str(), apart));
        }
    }
}

namespace {

/// Fails when the player's coins show before they have been told of them.
class Shown {
public:
    explicit Shown(Hands& whose) : hands(whose) {
        // Set after the members have their values, as the first frame already compares with them.
        hands.afterFrame = [this] { look(); };
    }
    ~Shown() { hands.afterFrame = {}; }
    Shown(const Shown&) = delete;
    Shown& operator=(const Shown&) = delete;
    bool hasGrown = false;

private:
    void look() {
        constexpr int rest = 12; // what twelve coins can't share
        // What the purse shows: the coins owned without those that ShownLater still holds back.
        // With 800 owned and 300 held back it is 500.
        const int owned = CoinsService::count(), now = owned - ShownLater::amount(CoinsService::changed);
        const auto& there = screen::scene().children();
        const bool fly = std::ranges::any_of(
            there, [](const auto& node) { return node->name().find("flying_coin") != std::string::npos; });
        // Shown coins may rise by more than 12 only while a coin flies, or just after. If those
        // 300 are released with none in the air, this throws.
        if (now > shown + rest && !fly && !flew) throw Mistake(format("%d coins come without a word", now - shown));
        // The purse may drop by as much as was spent since the last frame. From 500 to 400 is
        // right when 100 coins were paid, and a Mistake when none were.
        if (now < shown - std::max(coins - owned, 0)) throw Mistake(format("the purse loses %d coins", shown - now));
        hasGrown |= owned > coins;
        coins = owned;
        shown = now;
        flew = fly || (flew && engine::Stage::get().changing()); // they land with the scene that is left
    }
    Hands& hands;
    // The order matters: shown starts from coins.
    int coins = CoinsService::count(), shown = coins;
    bool flew = false;
};

/// Each of its buttons in turn.
void pressOneOf(Hands& hands, const std::string& popup, size_t turn) {
    std::vector<engine::Point> buttons;
    for (const engine::Node* node : screen::touchable())
        if (dynamic_cast<const engine::Button*>(node) && screen::within(*node, screen::find(popup)))
            buttons.push_back(screen::middle(*node));
    // The turn wraps around: with three buttons, turn 4 presses the second. A popup without
    // buttons gets no tap.
    if (!buttons.empty()) hands.tap(buttons[turn % buttons.size()]);
}

/// On the event's screen in front: the way out, or something else.
void pressAny(Hands& hands, bool out, size_t turn) {
    const std::string event = eventInFront();
    out || event.empty() ? void(hands.run("key back")) : pressOneOf(hands, event, turn);
}

/// Closes what stands there. A popup that comes back, or stays, wants to be answered.
void leaveAll(Hands& hands, double comes) {
    constexpr int patience = 60;
    std::map<std::string, size_t> met;
    for (int steps = patience; !popupInFront().empty(); steps--) {
        if (!steps) throw Mistake("there is no way out of " + popupInFront());
        hands.wait(comes);
        const std::string popup = popupInFront();
        // It may have closed during the wait, or its show node is still there; either way the
        // round is used up.
        if (popup.empty() || screen::seen(popup + "/show")) continue;
        const size_t times = met[popup]++;
        // Twice it is simply closed. From the third meeting on its buttons are pressed in turn,
        // beginning with index 2. An event's own screen keeps being left.
        times < 2 || popup == eventInFront() ? goOn(hands, popup) : pressOneOf(hands, popup, times);
    }
}

} // namespace

void interrupt(Hands& hands, const std::string& event, double seconds, const std::vector<std::string>& buttons) {
    constexpr double comes = 1.5, tenth = 0.1;
    auto& store = engine::Store::get();
    const auto before = store.all();
    const auto begin = [&](int luck) {
        // Each turn starts from the same stored values, written back before home opens and reads
        // them.
        for (const auto& [key, value] : before) store.set(key, value);
        hands.run("home");
        hands.run(format("chance %d", luck));
        hands.wait(comes);
    };
    bool won = false;
    for (int turn = 0; turn < int(seconds / tenth) * 2; turn++) {
        // Two turns share each moment: 0 and 1 press after 0.1 s, 2 and 3 after 0.2 s. The even
        // one takes the way out, the odd one something else.
        const double when = tenth * (turn / 2 + 1);
        begin(turn + 1);
        std::string pressed;
        try {
            // Made after begin, since coins that are put back to their old number would look like
            // a loss or an unexplained gain.
            Shown purse(hands);
            hands.run("screen " + event);
            double until = comes;
            for (const std::string& button : buttons) {
                if (std::isdigit(button.front())) {
                    until = std::stod(button);
                    continue;
                }
                // A number holds for the next button only, then the usual 1.5 s return. "a", "4",
                // "b" waits 1.5 s, taps a, waits 4 s and taps b.
                hands.wait(std::exchange(until, comes));
                hands.tapNode(button);
            }
            hands.serve(); // what was bought comes
            hands.wait(when);
            pressed = popupInFront();
            pressAny(hands, turn % 2 == 0, size_t(turn / 2));
            leaveAll(hands, comes);
            // The purse stays under watch for 3 s more, for coins that arrive after the last popup
            // has closed.
            hands.wait(2 * comes);
            won |= purse.hasGrown;
        } catch (const Mistake& mistake) {
            throw Mistake(format("%s, after %s was pressed %.1f s later, on %s", mistake.what(),
                                 turn % 2 ? "something" : "the way out", when, pressed.c_str()));
        }
    }
    // If the coins grew in no turn, the checks above had nothing to judge, so that is a failure
    // too.
    if (!won) throw Mistake("nothing has been won");
}
