// The panda's new home: a living room with 21 pieces and a dining room with 14. Each piece lies under the parcels of a
// board; a ticket opens one parcel, and when the piece is free it moves into its room. Chapters and rooms bring prizes;
// after the second room both begin anew.
//
// Here are the rules. An opened parcel, what was found, and all that follows from it are one step, which is stored and
// paid before anything is seen; the screens (ReflectionDecorateHome, DecoratedRoom) tell it as a story.
#pragma once

#include <vector>

#include "shell/Feature.h"

extern const Feature decorateHome;

namespace home {

constexpr int rooms = 2, mostCells = 36;
constexpr const char* changed = "decorate_home_changed"; // tickets, or what is in the shop

int room(); // that is being furnished
int pieces(int room);
int furnished(int room); // pieces that stand in it
constexpr int mostChapters = 4;
int chapters(int room);
int chapter(); // from 0
/// How many pieces of a chapter are there, and how many it has.
int foundOf(int room, int chapter);
int sizeOf(int room, int chapter);
const std::vector<Item>& prizes(int room, int chapter);
const std::vector<Item>& prize(int room);

// ---- The board: cells count from 0, row by row from the lower left
int piece(); // that lies on it, from 0
int side();  // cells
bool isCovered(int cell);
/// The cells that the piece lies on.
std::vector<int> hidden();
/// The cell in the middle of its picture; on the smallest boards the picture has a place of its own, and this is -1.
int middle();

struct Opened {
    bool done = false; // a parcel, for a ticket
    int coins = 0;     // that lay in it
    struct Found {
        int room = 0, piece = 0, coins = 0;
        bool doubled = false;
        int chapter = -1;   // that is complete with it
        bool whole = false; // ... and so is the room
    };
    std::vector<Found> found; // none, or one
};
Opened open(int cell);
/// A piece that lies free already, whatever has kept it from its room. Nothing is found where one is still hidden.
Opened settle();

// ---- The shop: one pack is bought, and two more come along
constexpr int packs = 3;
const std::vector<Item>& pack(int which);
bool isTaken(int pack);
bool isOpen(int pack); // can be had now
std::vector<Item> take(int pack);

/// Steps of the board's lessons, and of the one about the icon.
int lesson();
void setLesson(int);
int iconLesson();
void setIconLesson(int);

} // namespace home
