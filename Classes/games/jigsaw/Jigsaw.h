// The jigsaw: three pictures of nine, sixteen and twenty-five pieces. Each throw of the die brings a piece or a prize,
// and so many pieces open a chest.
//
// Here are the rules. A throw is decided when the player throws: the piece, the chest that it opens and the next
// picture are stored in the same frame, and the screen (JigsawScreen.h) shows them afterwards.
#pragma once

#include <vector>

#include "events/board/DiceTickets.h"

extern const Feature jigsaw;

namespace puzzle {

constexpr int pictures = 3, chests = 3;
constexpr const char* changed = "jigsaw_changed"; // dice or tickets

constexpr int side(int picture) {
    return 3 + picture;
}
constexpr int pieces(int picture) {
    return side(picture) * side(picture);
}

/// A new run.
void begin();

extern const Counter dice;
int face();    // of the last throw, from 1
int tickets(); // on the way to two more dice
void addTickets(int);
constexpr DiceTickets twoForTen{.price = 10, .dice = 2};
/// Done when the player comes to the board.
void changeTickets();

int picture(); // that is being laid
bool isFound(int piece);
int found();

/// How many pieces open a chest of a picture, and what is in it.
int goal(int picture, int chest);
std::vector<Item> inside(int picture, int chest);

struct Throw {
    int face = 0; // 1 to 6; 0: nothing was thrown
    int picture = 0;
    int piece = -1;       // that was found
    Item goods{};         // ... or what there was instead; none when the count is 0
    int chest = -1;       // that has opened
    bool ends = false;    // the picture is complete
    bool allDone = false; // from now on pieces are coins: told once
};
Throw roll();

int lesson();
void setLesson(int);

} // namespace puzzle
