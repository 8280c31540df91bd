// Panda bingo: numbered balls are drawn, and mark the cells of a card. A row, a column, a diagonal or the four corners
// win the round; from the ninth round on there are two cards, and both have to be won. Twelve rounds lead to the grand
// prize.
//
// Here are the rules. A ball is drawn, marked and paid for in one step, and so is what a won round brings: the screens
// (BingoPathScreen.h, BingoScreen.h) show it afterwards.
#pragma once

#include <array>
#include <vector>

#include "shell/Feature.h"

extern const Feature pandaBingo;

namespace bingo {

constexpr int rounds = 12, side = 5, cells = side * side, middle = cells / 2, highest = 75, price = 10;
constexpr const char* changed = "panda_bingo_changed"; // tickets

/// A new run.
void begin();
extern const Counter tickets;

int round(); // from 1
int cards(); // of this round
constexpr int cardsOf(int round) {
    return round > 8 ? 2 : 1;
}
const std::vector<Item>& prizes(int round);
const std::vector<Item>& grandPrize();

// ---- The cards of this round. They are dealt when somebody looks at them
int number(int card, int cell); // 0 in the middle, which is free
bool isMarked(int card, int cell);
/// The balls so far, the newest last.
std::vector<int> drawn();
using Lines = std::array<bool, cells>;
/// The cells of all lines that are full; none while the card isn't won.
Lines lines(int card);
bool isWon(int card);
/// The balls that can still be drawn.
std::vector<int> left();

struct Draw {
    int ball = 0;                   // 0: none, for want of tickets
    std::array<int, 2> hit{-1, -1}; // its cell on each card
    std::array<Lines, 2> lines{};   // that are full now, on each card
    bool wins = false;              // the round
    int round = 0;
    std::vector<Item> goods; // that it has brought
    bool champion = false;   // it was the last one: the grand prize is the player's, too

    bool hits() const { return hit[0] >= 0 || hit[1] >= 0; }
};
Draw draw();

// ---- One pack of the shop is sold once a day
constexpr int dayPack = 78;
bool hasDayPack();
void packPaid(const Product&); // any of them

// ---- Five steps of presents, one after the other; the third is bought
constexpr int steps = 5;
constexpr int soldStep = 2; // they count from 0
int step();                 // that can be had now
const std::vector<Item>& inStep(int);
int productOf(int step); // that the phone's shop sells; 0: free
Product stepPack();      // that one
void stepPaid(const Product&);
/// Takes a free one, or asks the phone's shop. Gives what the player has got now.
std::vector<Item> takeStep();

int lesson();
void setLesson(int);

} // namespace bingo
