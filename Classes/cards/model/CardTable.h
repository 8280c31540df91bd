// The card table: all rules of a level, and no picture. A screen hands it taps and time, and shows what it tells.
//
//     CardTable table(*LevelData::readLevelSubset(1), 1);
//     table.startLevel();
//     table.settle();                          // or advance(dt), frame by frame
//     while (const Card* card = table.findPlayableCard()) { table.tap(card->id); table.settle(); }
//
// What takes time on the screen takes time here too, but nothing waits for the screen.
#pragma once

#include <deque>
#include <functional>
#include <vector>

#include "cards/LevelData.h"
#include "cards/model/Card.h"
#include "cards/model/Difficulty.h"
#include "cards/model/Happening.h"
#include "cards/model/Luck.h"
#include "cards/model/Outside.h"
#include "cards/model/StreakRow.h"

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

    /// An attempt begins: deals the first table.
    void startLevel();
    /// A tap on a card. One tap that comes too early, while a card still turns over or flies, waits until it lies; but
    /// nobody draws another card before they have seen this one.
    void tap(int card);
    /// The top card of the waste can be taken back as soon as it lies still. No used joker can, and nothing from before
    /// the last deal.
    bool undoable() const;
    /// Now: one card after another.
    bool canUndo() const;
    /// The card that was taken back is still on its way.
    bool takingBack() const { return cardFliesBack; }
    void undo();
    /// New cards at the end of the stock: bought, or for a video.
    void addStockCards(int count, Seconds delay = 0);
    /// The joker of the joker button jumps onto the waste, and stays there.
    void placeJokerOnWaste();
    /// The player ends the level: it is lost.
    void giveUp();

    // ---- Time

    void advance(Seconds);
    /// Finishes at once whatever still happens by itself.
    void settle();
    bool settled() const { return agenda.empty(); }
    /// All since the last call, in order.
    std::vector<Happening> happenings();
    /// A copy to try something out: it has nothing to do with the player's purse, and tells nothing.
    CardTable rehearsal() const;

    // ---- What can be seen

    const Card& card(int id) const { return all[size_t(id)]; }
    const std::deque<Card>& cards() const { return all; }
    /// The next card to be drawn is the first.
    const std::vector<int>& stockCards() const { return stock; }
    /// The top card is the last; it may still be on its way.
    const std::vector<int>& wasteCards() const { return waste; }
    /// The cards that lie on the table and take taps once they are free, in dealing order.
    std::vector<int> tableCards() const;
    /// How many cards lie on this one.
    int cardsOn(const Card&) const;
    bool free(const Card& c) const { return c.phase == Phase::table && cardsOn(c) == 0; }

    /// One apart; king and ace are neighbours.
    static bool isRankAdjacent(int a, int b);
    bool canPlayToWaste(const Card&) const;
    /// Free cards that a tap would play, and windmills.
    std::vector<int> playableCards() const;
    /// The one that a hint points at, or none.
    const Card* findPlayableCard() const;

    /// Fixed in the frame in which the last card leaves. What still plays then changes nothing.
    Outcome outcome() const { return result; }
    /// Nothing lies on the table any more.
    bool cleared() const;
    /// No taps now: something happens that must not be disturbed, or the table is clear, or the level is over.
    bool isForbid() const;
    /// Somebody holds the table.
    bool locked() const;
    /// What is under way will still change stock or waste, or win the level: free cards, a volcano's rocks, a magnet.
    /// Until then nothing is sold that it could make worthless.
    bool moreToCome() const;
    /// The stock is spent for good: time to offer more cards, or the end of the level.
    bool stockSpent() const;
    const LevelData& data() const { return level; }
    int levelNumber() const { return number; }
    /// How long after the start of a deal this card flies in.
    static Seconds dealDelay(const Card&);

    int tableIndex = 0;       // which table of the level
    int comboCount = 0;       // cards played since the last draw
    int playedCount = 0;      // in this attempt, less those taken back
    int keyCardCount = 0;     // keys still to come
    int attemptCount = 0;     // starts of this level
    int streakCoinsCount = 0; // earned with combos
    int startTime = 0;        // by the game clock
    bool hasPlayed = false;
    StreakRow streak;
    Difficulty difficulty;

    // ---- For the rules (see Rules.h)

    using Step = std::function<void(CardTable&)>;
    enum class Taps { goOn, wait };
    /// Does something later. The next table waits for it; with Taps::wait this one takes no taps until then.
    void after(Seconds, Step, Taps = Taps::goOn);
    /// Something plays for so long. The celebration of a won level waits for it only with Taps::wait.
    void hold(Seconds time, Taps taps = Taps::goOn) { after(time, {}, taps); }
    /// Does something later that nobody waits for.
    void meanwhile(Seconds, Step);

    Card& card(int id) { return all[size_t(id)]; }
    /// Off the table: its key is collected, and what it alone covered turns up.
    void leave(Card&, Phase to);
    void playTableCardToWaste(Card&);
    void drawStockCard(bool automatic);
    Card& newCard(Card, Phase, Pile);
    /// A new card takes this place in the stock.
    void joinStock(Card, int place, Happening how);
    /// An ordinary card joins the stock anywhere; `payer` has `left` more to give.
    void insertStockCard(int payer, int left);
    void spoilStockCard();
    void markStreak(const Card& played);
    /// The level is lost from now on; the screen shows it a little later.
    void lose(Seconds later);

    void tell(const Happening&);
    void teach(Lesson, int card = noCard, int other = noCard);
    void teachAboutTable();
    Outside& outside() { return *around; }

    Luck luck;

private:
    struct Owed {
        double at;
        bool aside; // nobody waits for it
        bool locks;
        Step step; // none: it only plays
    };

    void touch(Card&);
    void feed(Card&, const rules::Cover&);
    void payCombo(const Card&);
    void land(Card&);
    void undoTableMove(Card&);
    void undoStockDraw(Card&);
    void showMissedMoves();
    void showHint();
    void payStreak();

    void startAttempt();
    void dealTable();
    void finishDeal();
    void checkTableCleared();
    void win();
    void celebrate(int cardsLeft);

    void owe(Owed);
    /// Nothing is owed that others wait for.
    bool atRest() const;
    void runNext();
    void lookAround();

    LevelData level;
    int number;
    Outside* around;
    std::deque<Card> all;
    int firstOfTable = 0, endOfTable = 0; // the cards of the table that is being played
    std::vector<int> stock, waste;
    std::vector<Owed> agenda; // the next one last
    std::vector<Happening> told;
    double now = 0;
    Seconds idleTime = 0;
    int waitingTap = noCard;
    bool watched = true;
    bool cardFliesBack = false;
    Outcome result = Outcome::playing;
};
