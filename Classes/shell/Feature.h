// What a feature of the game brings to the screens that all features share: the home screen, the card level and its
// end, the purse, the shop. These screens walk the table of features and know none of them by name. What a feature
// leaves out is skipped.
//
// Classes/games/eggs/EggFeature.cpp shows a whole one; how to make another is told in Classes/README.md.
#pragma once

#include <array>
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/Node.h"
#include "shell/Counter.h"
#include "shell/EventTimetable.h"
#include "shell/FeatureId.h"
#include "shell/GameItem.h"
#include "shell/HomeParts.h"
#include "shell/Purchases.h"
#include "shell/VideoRequest.h"
#include "shell/Words.h"

using PerFeature = std::array<int, size_t(FeatureId::count)>;
using PerTask = std::array<int, size_t(PassTask::count)>;

/// How a level was won.
struct WonLevel {
    int level = 0, stars = 0;
    int streakCoins = 0, levelCoins = 0; // from combos, and for the level itself
    PerFeature tickets{};                // what the player has collected for each feature in it
    PerTask done{};                      // ... and how often they did what the adventure pass may count

    int coins() const { return streakCoins + levelCoins; }
    int collected(FeatureId feature) const { return tickets[size_t(feature)]; }
};

/// What tickets are worth: so many plays are paid for, and so many tickets are left on the way to the next. Where each
/// ticket pays for one, that way is always 1/1.
struct Plays {
    int plays, left, price;
    static Plays at(int price, int tickets) { return {tickets / price, price > 1 ? tickets % price : 1, price}; }
    template <int price>
    static Plays each(int tickets) {
        return at(price, tickets);
    }
};

/// An item that a feature counts itself.
struct CountedItem {
    GameItem item = item::coins;
    void (*add)(GameItem, int count) = nullptr; // takes some when it is negative; never goes below 0
    int (*get)() = nullptr;                     // where others have to know how many there are
    const char* tells = nullptr;                // the event of its counter, which shows the item when it has landed
    const char* (*picture)() = nullptr;         // one that it wears just now instead of its usual one; null for none
    const char* (*ofCounter)() = nullptr;       // ... where a counter tells

    const char* changed() const { return ofCounter ? ofCounter() : tells; }
};
template <const auto& counter>
CountedItem counted(GameItem item, const char* (*picture)() = nullptr) {
    return {.item = item,
            .add = [](GameItem, int by) { counter.change(by); },
            .get = [] { return counter.get(); },
            .picture = picture,
            .ofCounter = [] { return counter.changed; }};
}

/// The tickets of an event. They lie on the cards of its levels; a won level brings what has been collected in it.
struct Tickets {
    int (*count)() = nullptr; // that the player has
    void (*add)(int) = nullptr;
    Plays (*worth)(int tickets) = nullptr;
    int perWin = 0;        // a won level brings so many more, whatever lies on its cards
    CountedItem item = {}; // where they are given and sold, too

    int plays() const { return worth ? worth(count()).plays : 0; }
};
/// Tickets that one number holds. Without an item nobody else gives any.
template <const Counter& counter>
Tickets held(Plays (*worth)(int tickets)) {
    return {[] { return counter.get(); }, [](int by) { counter.change(by); }, worth};
}
template <const Counter& counter>
Tickets held(GameItem item, Plays (*worth)(int tickets)) {
    Tickets tickets = held<counter>(worth);
    tickets.item = counted<counter>(item);
    return tickets;
}

struct Feature {
    Words name = {}; // what players call it, on top of its screen
    /// On its icon, its counter, its rows, and all that is collected for it: "frog" stands for events/frog.png,
    /// tickets/frog.png and cards/token_frog.png.
    const char* sign = "";
    std::string picture(const std::string& of = "events/") const { return of + sign + ".png"; }

    /// How a timed event runs. Whatever else comes and goes tells its seconds itself.
    EventRun run = {};
    int (*secondsLeft)() = nullptr;
    /// Of the running event; below 1 while none runs.
    int left() const { return secondsLeft ? secondsLeft() : run.secondsLeft(); }
    /// Also while the player brings to its end there what they have begun.
    bool running() const;
    bool isTimed() const { return secondsLeft || run.type != EActivitiesType::none; }

    Tickets tickets = {};

    // ---- At home
    std::vector<HomeIcon> icons = {};
    std::vector<HomeScreen> screens = {}; // that others ask for by number
    std::vector<HomeOffer> offers = {};   // what it shows by itself when the player comes home
    engine::NodePtr (*backdrop)() = nullptr;

    // ---- In a level
    /// Its tokens on the cards, for one of the first features in FeatureList.inc: unless told otherwise, 0 to 6 on
    /// five.
    CardTokens tokens = {};
    int quitRow = 0;               // what a player who leaves is about to lose: a layout, if it isn't simply the sign
    int (*wantedSuit)() = nullptr; // whose cards count for the feature; -1 for none
    bool (*suitLeans)() = nullptr; // whether newly turned cards lean towards it
    /// A card from the table lies on the waste; true when it counts for the feature.
    bool (*played)(int suit, int rank) = nullptr;

    std::vector<CountedItem> items = {}; // beside its tickets
    /// All of them.
    std::vector<const CountedItem*> counts() const;

    // ---- What it sells for money
    std::vector<Sale> sales = {};

    /// What a watched video changes besides paying its goods, in the same frame, whatever screen is open.
    struct WatchedVideo {
        VideoRequestType reason;
        void (*paid)();
    };
    std::vector<WatchedVideo> videos = {};

    /// A screen of its own between the last card and the win screen, such as a piggy bank that fills: it stands on the
    /// level until it removes itself, and calls `goOn` once. Null when there is nothing to show this time.
    engine::NodePtr (*afterLastCard)(const WonLevel&, std::function<void()> goOn) = nullptr;

    // ---- The end of a level. `won` pays at once, in the frame of the win; the row only shows it.
    void (*won)(const WonLevel&) = nullptr;
    bool (*hasWinRow)() = nullptr; // unless it is simply while the event runs
    /// A row of its own, where it isn't simply its tickets (events/TicketRow.h). All of it lies left of -134, beside
    /// the board; a spark flies to its picture at -187.
    engine::NodePtr (*winRow)(const WonLevel&) = nullptr;
};

using FeatureTable = std::vector<std::pair<FeatureId, const Feature*>>;
/// The table of contents, from Classes/Features.cpp.
const FeatureTable& featureTable();

namespace features {

/// The feature as it stands in the table, or an empty one.
const Feature& get(FeatureId);
/// As FeatureList.inc calls it.
const char* name(FeatureId);
/// All of them, by their id, the empty ones among them.
const std::array<const Feature*, size_t(FeatureId::count)>& all();
/// For tests: until it is called again without one, this table counts.
void use(const FeatureTable* = nullptr);

/// Who counts this item; null when it is the item service itself.
const CountedItem* countedBy(GameItem);

/// While somebody holds this, the event runs for its player: its screen does (events/EventLayer.h).
std::shared_ptr<void> play(const Feature&);
bool isPlayed(const Feature&);

/// Only events sell it, and none of them runs.
bool isOver(const Product&);
/// What is paid for stays: whatever is left of it when its event ends goes into the next run. What arrives when it has
/// ended already is credited here, and waits for that: then this says true.
bool keptForNextRun(Item);
/// The player has it already, and it stays like that: it came with what was paid for.
void countAsPaid(Item);
/// The same where its event doesn't run just now: whatever is won then waits for the next run, too.
void keepIfOver(Item won);
/// What was paid for in this event, and goes on into its next run.
std::vector<Item> forNextRun(const Feature&);
/// Begins a run: what was won in the last one goes, what was paid for doesn't.
void beginAnew(const Feature&, void (*begins)());
/// The player has used up some of it.
void countPaid();

/// What has been collected in the level that is played, and done in it for the adventure pass. Only a won level hands
/// it over; a new attempt begins with none.
extern PerFeature collected;
extern PerTask done;
void beginAttempt();
/// A level counts for the events that ran when it began: until the player is home again, they run for them.
void endAttempt();
void collect(FeatureId, int tickets);
void countForPass(PassTask, int times);
/// The event that tells a counter that its tickets have changed. Those that still fly to it hold a ShownLater for it.
std::string ticketsChanged(FeatureId);

} // namespace features
