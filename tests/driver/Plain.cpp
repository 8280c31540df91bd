#include "Plain.h"

#include <algorithm>
#include <map>
#include <vector>

#include "CardPlay.h"
#include "Commands.h"
#include "Hands.h"
#include "Screen.h"
#include "cards/LevelData.h"
#include "cards/table/LayerCardTable.h"
#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "events/EventLayer.h"
#include "player/CoinsService.h"
#include "shell/Bridge.h"
#include "shell/Popup.h"

using engine::format;

namespace {

constexpr double look = 0.5;

std::string popupInFront() {
    return screen::inFront([](const engine::Node& node) {
        if (node.name() == "LayerGuide") return node.name();
        return dynamic_cast<const Popup*>(&node) ? screen::label(node) : "";
    });
}

/// The foremost event's screen.
std::string eventInFront() {
    return screen::inFront([](const engine::Node& node) {
        return dynamic_cast<const EventLayer*>(&node) ? screen::label(node) : "";
    });
}

/// Nobody has to hear a lesson out.
void leaveEvent(Hands& hands, const std::string& event) {
    hands.run("key back");
    hands.wait(1);
    if (eventInFront() == event) throw Mistake("the back key doesn't lead out of " + event);
}

/// The first of these buttons that stands on it.
bool press(Hands& hands, const std::string& popup, std::initializer_list<const char*> buttons) {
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
    if (!table || table->rules().outcome() != Outcome::playing || !(popup.empty() || popup == "LayerGuide"))
        return false;
    hands.run("store livesNum 5"); // waiting for one would be no news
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

void goOn(Hands& hands, const std::string& popup) {
    if (const char* const button = wayOn(popup))
        press(hands, popup, {button});
    else if (popup.empty() && screen::seen("SceneHome/start_button"))
        hands.tapNode("SceneHome/start_button");
    else if (!press(hands, popup, {"close_button", "button", "action_button"}))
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
        if (engine::Stage::get().changing() || playsLevel(hands)) continue;
        std::string popup = popupInFront();
        bare = popup.empty() ? bare + look : 0;
        const bool canPlay = popup == "LayerPreLevel" || bare > waits;
        if (canPlay && !opened.empty()) {
            report += format("level %d:", LevelData::level());
            for (const std::string& each : opened) report += " " + each;
            report += "\n";
            tooMuch |= opened.size() > most;
            opened.clear();
        }
        if (canPlay || wayOn(popup)) {
            before.clear();
            goOn(hands, popup);
            continue;
        }
        if (popup.empty()) continue;
        if (popup == "LayerGuide") {
            popup = "'" + screen::words(screen::find("LayerGuide/board")) + "'";
            std::ranges::replace(popup, '\n', ' ');
        }
        const bool lesson = popup.starts_with("'");
        // What the level's end shows, or a lesson's own tap has opened, doesn't open by itself.
        const auto taught = [](const std::string& thing) { return thing.starts_with("'"); };
        const bool led = !lesson && (taught(before) || (popup == "SceneMerge" && std::ranges::any_of(opened, taught)));
        const bool known = LayerCardTable::getInstance() || led || std::ranges::count(opened, popup);
        if (popup != before) {
            if (!known) opened.push_back(popup);
            before = popup;
            hands.wait(reads);
            continue;
        }
        if (const std::string event = lesson ? eventInFront() : ""; !event.empty())
            leaveEvent(hands, event);
        else
            goOn(hands, lesson ? "LayerGuide" : popup);
    }
    if (tooMuch) throw Mistake("more than three things opened by themselves:\n" + report);
    return report;
}

void tapInAHurry(Hands& hands, int levels, engine::Point spot) {
    constexpr double apart = 0.2, idle = 8;
    int coins = CoinsService::count();
    hands.forgetAsked();
    hands.afterFrame = [&] {
        const int now = CoinsService::count(), product = hands.asked() - messages::purchase;
        if (now < coins || (product > 0 && product < 100))
            throw Mistake(format("a hurried thumb pays %d coins, and orders %d, on %s", coins - now,
                                 std::max(product, 0), popupInFront().c_str()));
        coins = now;
    };
    const struct Watch {
        Hands& hands;
        ~Watch() { hands.afterFrame = {}; }
    } watch{hands};
    const auto tapFor = [&](double seconds) { // a thumb that rests may mean it
        for (double passed = 0; passed < seconds; passed += apart) {
            hands.tap(spot);
            hands.wait(apart);
        }
    };
    const int goal = LevelData::level() + levels;
    Patience patient;
    while (LevelData::level() < goal) {
        patient.look();
        playsLevel(hands);
        tapFor(idle);
        for (int steps = 3; steps > 0; steps--) { // nothing there leads to the level
            const std::string popup = popupInFront();
            if (!popup.empty() || screen::seen("SceneHome/start_button")) goOn(hands, popup);
            tapFor(1);
        }
    }
}
