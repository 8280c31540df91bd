// A player's whole evening: from level to level by way of every screen between them, in a hurry, spending what they
// have. What they do on a screen stands in habits/:
//
//     void smash(Evening& player) { player.hammer("LayerEggSmash/egg3"); }
//     const Habit eggs{"LayerEggSmash", smash};
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <random>

#include "Books.h"
#include "shell/FeatureId.h"

class Hands;

/// A moment in which an event's player has won something and hasn't got it in their hands yet, or could still lose it:
/// there `ends` lets the event end.
struct Telling {
    FeatureId event;
    std::vector<std::string> stored = {}; // "KEY VALUE", before its screen opens
    std::vector<std::string> comes = {};  // commands that lead to the moment
    std::vector<std::string> takes = {};  // ... and those by which the player takes what waits
    bool inLevel = false;                 // it is in a card level
};

class Evening {
public:
    Evening(Hands&, Device&);

    /// Plays until so many levels are won or lost, and says how it went; or stops after so many seconds in the middle
    /// of everything, and says nothing: then it goes on with the next call, whatever happened to the game.
    std::string play(int levels, double seconds);
    enum Mood {
        plays,
        looksOn, // presses whatever there is, and pays for nothing
        takes    // what waits there; begins nothing, and risks nothing
    };
    /// Stays in one timed event for so long, and keeps no books.
    void visit(const std::string& event, double seconds, Mood);
    Mood mood = plays;

    /// What the player does on a screen, by its name or type.
    using Habits = std::map<std::string, std::function<void(Evening&)>>;
    static Habits& habits();
    /// What the button that a lesson points at may bring: told to the books before it is pressed.
    static std::vector<void (*)(Evening&)>& lessons();
    static std::vector<Telling>& tellings();

    // ---- with the fingers
    static constexpr double look = 0.5; // seconds that a screen takes to come or to go
    bool sometimes(int percent) { return below(100) < percent; }
    int below(int end) { return int(chance() % unsigned(end)); }
    /// One press; a Mistake when something else takes it.
    void tap(const std::string& node) { presses(node); }
    /// As often as a hurried thumb does. Only the first press may count.
    void hammer(const std::string& node);
    /// Looks at a price: what costs something counts only then. False when the button has gone meanwhile.
    bool considers(const std::string& button);
    /// Presses a button that sells these goods for money. They come sooner or later, whatever happens to the game.
    void buy(const std::string& node, const std::vector<Item>& goods);
    /// Watches the video that a button has asked for, and says what it pays.
    std::optional<Item> watchVideo();

    /// The screen, as habits call it.
    std::string inFront() const;

    Hands& hands;
    Device& device;
    Books books;
    /// Where a picture of each screen is kept, as the player finds it; nowhere when empty.
    std::string diary;

private:
    bool presses(const std::string& node); // unless it has gone meanwhile
    void keepPicture(const std::string& screen);
    std::string pictured; // the last screen in the diary

    void phoneRings();
    void travel();
    void act(const std::string& here);
    void afterFrame();
    void pass();

    std::mt19937 chance;
    double left = 0;  // seconds to play
    double quiet = 0; // seconds since a level has ended
    int ended = 0;    // levels, so far
    std::string last; // screen on which the player did something
};

struct Habit {
    Habit(const char* screen, void (*does)(Evening&)) { Evening::habits()[screen] = does; }
};
struct LessonHabit {
    explicit LessonHabit(void (*expects)(Evening&)) { Evening::lessons().push_back(expects); }
};
/// Each timed event has one: `ends` fails without.
struct EndHabit {
    explicit EndHabit(Telling moment) { Evening::tellings().push_back(std::move(moment)); }
};
struct WinHabit {
    explicit WinHabit(Books::Extra brings) { Books::extras().push_back(brings); }
};
