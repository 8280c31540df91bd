// The card table: all rules of a level, and no picture. A screen hands it taps and time, and shows what it tells.
//
//     CardTable table(*LevelData::readLevelSubset(1), 1);
//     table.startLevel();
//     table.settle();                          // or advance(dt), frame by frame
//     while (const Card* card = table.findPlayableCard()) { table.tap(card->id); table.settle(); }
//
// The table is a value: copy it to try something out.
#pragma once

#include <deque>
#include <functional>
#include <vector>

#include "cards/LevelData.h"
#include "cards/model/Card.h"
#include "cards/model/Happening.h"
#include "cards/model/Luck.h"
#include "cards/model/Outside.h"

namespace rules {
struct Cover;
}

enum class Outcome { playing, won, lost };

class CardTable {
public:
    using Seconds = engine::Seconds;

    /// `outside` must outlive the table; without one it plays for itself.
    CardTable(LevelData, int levelNumber, Outside* = nullptr, unsigned seed = 1);

    // ---- What the player does

    /// Deals the first table, also to begin again.
    void startLevel();
    /// A tap on a card. One tap that comes while a card turns over from the stock waits until it lies.
    void tap(int card);
    /// Only what lies still can be taken back, and nothing from before the last deal.
    bool canUndo() const;
    void undo();
    /// New cards at the end of the stock: bought, or for a video.
    void addStockCards(int count, Seconds delay = 0);
    /// The player ends the level: it is lost.
    void giveUp();

    // ---- Time

    void advance(Seconds);
    /// Finishes at once whatever still happens by itself.
    void settle();
    /// All since the last call, in order.
    std::vector<Happening> happenings();
    /// Nobody watches: tells nothing, and is faster.
    void unwatched() { watched = false; }

    // ---- What can be seen

    const Card& card(int id) const { return all[id]; }
    const std::deque<Card>& cards() const { return all; }
    /// The next card to be drawn is the first.
    const std::vector<int>& stockCards() const { return stock; }
    /// The top card is the last.
    const std::vector<int>& wasteCards() const { return waste; }
    /// The cards on the table that take taps, in dealing order.
    std::vector<int> tableCards() const;
    bool covered(const Card&) const;
    bool free(const Card& c) const { return c.phase == Phase::table && !covered(c); }

    /// One apart, king and ace being neighbours.
    static bool isRankAdjacent(int a, int b);
    bool canPlayToWaste(const Card&) const;
    /// The free cards that a hint could point at.
    std::vector<int> playableCards() const;
    /// The card that a hint points at, or none.
    const Card* findPlayableCard() const;

    Outcome outcome() const { return result; }
    /// Taps are ignored: something happens that must not be disturbed, or the level is over.
    bool isForbid() const;
    const LevelData& data() const { return level; }
    int levelNumber() const { return number; }
    /// Seconds after the start of a deal at which this card flies in.
    static Seconds dealDelay(const Card&);

    int tableIndex = 0;       // which table of the level
    int comboCount = 0;       // cards played since the last draw
    int playedCount = 0;      // ... in this attempt, less those taken back
    int keyCardCount = 0;     // keys that are still on the table
    int attemptCount = 0;     // starts of this level
    int streakCoinsCount = 0; // earned with combos
    int startTime = 0;        // by the game clock
    bool hasPlayed = false;

    // ---- For the rules (see Rules.h)

    using Step = std::function<void(CardTable&)>;
    enum class Taps { goOn, wait };
    /// Does this later. Until then the table doesn't count as cleared; with Taps::wait it takes no taps either.
    void after(Seconds, Step, Taps = Taps::goOn);
    /// The same for what nobody has to wait for.
    void meanwhile(Seconds, Step);

    Card& card(int id) { return all[id]; }
    void tell(const Happening&);
    /// Off the table: whatever it alone covered turns up.
    void leave(Card&, Phase to);
    void playTableCardToWaste(Card&);
    void drawStockCard(bool automatic);

    Luck luck;

private:
    struct Owed {
        double at;
        bool aside;
        bool locks;
        Step step;
    };

    void touch(Card&);
    void feed(Card&, const rules::Cover&);
    void payCombo(const Card&);
    void land(Card&);
    void undoTableMove(Card&);
    void undoStockDraw(Card&);
    void dealTable();
    Card& newCard(Card, Phase, Pile);
    void checkTableCleared();
    void win();
    void owe(Owed);
    void runNext();
    void lookAround();

    LevelData level;
    int number;
    Outside* outside;
    std::deque<Card> all;
    int firstOfTable = 0, endOfTable = 0; // the cards of the table that is being played
    std::vector<int> stock, waste;
    std::vector<Owed> agenda; // the next one last
    std::vector<Happening> told;
    double now = 0;
    double idleTime = 0;
    int waitingTap = noCard;
    bool watched = true;
    Outcome result = Outcome::playing;
};
