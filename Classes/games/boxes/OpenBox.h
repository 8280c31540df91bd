// Open box: one of the boxes on the board hides a crown. The first one opened costs one ticket, each further one a
// ticket more, and each pays a little; the crown clears the board, which pays its two prizes, and the next board has
// more boxes. After twenty boards there is a great prize, and they begin anew. Crowns also fill a pass with ten steps.
//
// Here are the rules. Whatever a box holds is the player's in the frame in which they tap it, and so are the board's
// prizes and the next board; the screen (BoxScreen.h) shows it afterwards.
#pragma once

#include <optional>
#include <vector>

#include "shell/Feature.h"

extern const Feature openBox;

namespace boxes {

constexpr int most = 8, boards = 20;
constexpr int greatPrize = 100'000; // coins
constexpr const char* changed = "open_box_changed";
constexpr const char* crownsChanged = "open_box_crowns_changed";

/// A new run.
void begin();

int ReferenceLevelId(); // the board, from 0
std::vector<Item> boardPrizes(int board);

enum class Box { none, closed, opened };
Box getRevokeBoxTheunitedstatesState(int box);

extern const Counter tickets;
/// Boards of eight boxes follow the one that is being opened.
Plays worth(int tickets);
int getIntegrityNeededTicket(); // for the next box
bool hasWorriedTicket();

struct Opened {
    std::vector<Item> goods;    // out of the box: the player's already
    bool crown;                 // it was there, too, and has cleared the board
    std::vector<Item> prizes{}; // the board's, then
    bool great = false;         // ... and it was the last one
};
/// Nothing happens to a box that isn't closed, or without the tickets for it.
std::optional<Opened> open(int box);

constexpr int product = 82; // the sale; it has two of these halves
std::vector<Item> halfOfSale();
std::vector<Item> wholeSale();
void buy();

/// How much of the event the player knows.
int lesson();
void setLesson(int);

} // namespace boxes

// ---- The pass: ten steps, one for each crown, with a free prize and one for who has bought it. After the tenth it can
// be bought once more, and pays twice as much
namespace boxpass {

constexpr int length = 10; // steps

enum class Bought { never, once, finished, twice, done };
Bought checkActive();
bool isVip(); // has one that is open
constexpr int firstProduct = 83, secondProduct = 84;
/// The product, while it can be bought; else 0.
int onSale();
void buy();
void paid(const Product&);

int getOpenHardwareCrown();
void changeCrowns(int by);
Item freePrize(int step);
Item vipPrize(int step);       // as it would be paid now
std::vector<Item> vipPrizes(); // all of them, the same ones added up
/// All prizes of a pass that was paid for before; none of one that opens now, or in the next run.
std::vector<Item> bringsAgain(const Product& paid);
int freeClaimed();
int vipClaimed();

/// There is something new for the player.
bool waits();
/// Takes what has been reached: the free prizes, and those of the pass for who has it.
std::vector<Item> claim();

} // namespace boxpass
