// The bookkeeper of an evening. Trusts nobody: adds up what the player should own, from what happens on the card table
// and from what the player says they are about to do, and looks into the store after every frame.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "Device.h"
#include "Paid.h"
#include "Shared.h"
#include "cards/model/CardTable.h"
#include "engine/core/Node.h"
#include "shell/GameItem.h"

class Books {
public:
    /// By GameItem; lives and the level stand behind the items.
    enum { lives = item::lifeRefill + 1, level, entries };
    using Belongings = std::array<int, entries>;
    struct Change {
        int what, by;
    };
    using Changes = std::vector<Change>;

    /// What a won level has brought beside its coins, or the time: asked after every frame; `won`: with the win in it.
    using Extra = Changes (*)(const Books&, bool won);
    static std::vector<Extra>& extras();

    explicit Books(Device& on) : device(on), kept({}) {}

    /// They begin with what the player owns now. Books that are open go on, also in another game.
    void open();
    void close() { kept->open = false; }

    /// The player is about to do this: the store takes all of it over in one frame, once.
    void expect(const std::string& deal, const Changes&);
    /// The same where chance decides what it is: at most so many of each, and at least something; for this price in
    /// coins.
    void hope(const std::string& deal, const Changes& atMost, int price = 0);
    /// The player has watched a video for it: that comes sooner or later, whatever happens to the game. Only the last
    /// one counts.
    void watch(const std::vector<Item>& goods);
    /// ... or has paid real money.
    void buy(const std::vector<Item>& goods) {
        watch(goods);
        bought.buys(goods);
    }
    /// The player has paid for a lot: it brings one of these sooner or later, at most so many.
    void drawLot(const Changes& atMost);
    /// Adds what they see of a reward.
    void gets(const Item&, Changes&) const;
    /// That didn't work out, and the player knows why.
    void forget() { expected.clear(); }
    bool waits() const { return !expected.empty(); }
    /// By now everything expected must have happened; a Mistake when it hasn't.
    void settle() const;
    /// To be called after each frame. A Mistake says what the store has and the books haven't.
    void compare();

    const Belongings& owned() const { return kept->owned; }
    int won() const { return kept->won; }
    int lost() const { return kept->lost; }

private:
    struct Deal {
        std::string name;
        Changes changes;
        bool atMost = false;
        int price = 0;
    };
    void listen();
    void hear(const Happening&, const CardTable&);
    void win(int coinsOfStock, const CardTable&);
    void enterQuest();
    void lose();
    void enter(const Deal&);
    void enterIfDone(const Belongings& stored);
    bool enterLuck(const Deal&, const Belongings& stored);
    void enterDue(const Belongings& stored);
    void enterReturnedLives(int stored);

    Device& device;
    struct Kept { // as of the last frame that has ended
        bool open;
        Belongings owned;
        double lifeCounts; // time of day since when the next life is on its way; 0: from before the books began
        int freeUntil;     // until then no life is used up
        int won, lost;
        Belongings due; // what hasn't come yet
        Belongings lot; // ... and what may, one of them
    };
    Shared<Kept> kept;
    Paid bought;
    Belongings books{}; // in the frame that runs
    std::vector<Deal> expected;
    engine::NodePtr ears; // hears the table, and when a level is lost
    std::weak_ptr<engine::Node> table;
    bool lifeTaken = false; // for this attempt
    // As of the last frame that has ended
    bool coinsTwice = false;
    size_t questPrizes = 0; // won, and still to be shown
    int questBefore = 0;    // points
};
