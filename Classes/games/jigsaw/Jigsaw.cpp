#include "games/jigsaw/Jigsaw.h"

#include <algorithm>

#include "Young/Random.h"
#include "Young/StarList.h"
#include "engine/core/Events.h"
#include "player/Rewards.h"

using namespace item;

namespace {

constexpr Item coinsInstead{coins, 2000};

StarList state("jigsaw_config");
const StarNumber ticketsWon(state, {});
const StarNumber current(state, {.most = puzzle::pictures - 1});

} // namespace

const Counter puzzle::dice{{state, {.first = 2}}, changed};

namespace {

const StarNumber lastFace(state, {.most = 5});
const StarNumber told(state, {.most = 1}); // that all pictures are complete
const StarNumber lessons(state, {.most = 9, .stays = true});
const StarNumber pieceThere(state, {.most = 1, .times = puzzle::pieces(puzzle::pictures - 1)});

// What the faces bring; the last two a piece.
constexpr Item faces[] = {{twoJokers, 1}, coinsInstead, {lightning, 1}, {wand, 1}};

constexpr int goals[puzzle::pictures][puzzle::chests] = {{3, 6, 9}, {4, 9, 16}, {7, 15, 25}};
const std::vector<Item> prizes[puzzle::pictures][puzzle::chests] = {
    {{{fiveCards, 1}}, {{undo, 2}, {joker, 1}}, {{undo, 3}, {dice, 1}}},
    {{{fiveCards, 1}, {undo, 2}}, {{joker, 1}, {undo, 3}}, {{dice, 1}, {joker, 2}, {fiveCards, 2}}},
    {{{fiveCards, 1}, {undo, 2}}, {{joker, 1}, {undo, 3}, {dice, 1}}, {{joker, 2}, {fiveCards, 2}, {dice, 1}}},
};

/// Any one, or the next that is missing; and what comes with it.
void findPiece(puzzle::Throw& thrown) {
    const int all = puzzle::pieces(thrown.picture);
    thrown.piece = chance::below(all);
    while (puzzle::isFound(thrown.piece)) thrown.piece = (thrown.piece + 1) % all;
    pieceThere.set(thrown.piece, 1);
    const auto& reached = goals[thrown.picture];
    const auto goal = std::ranges::find(reached, puzzle::found());
    if (goal == std::end(reached)) return;
    thrown.chest = int(goal - std::begin(reached));
    std::ranges::for_each(puzzle::inside(thrown.picture, thrown.chest), credit);
    thrown.ends = puzzle::found() == all;
    if (!thrown.ends || thrown.picture == puzzle::pictures - 1) return;
    current.change(1);
    pieceThere.reset();
}

} // namespace

namespace puzzle {

void begin() {
    state.reset();
    engine::events::post(changed);
}

int face() {
    return lastFace.get() + 1;
}
int tickets() {
    return ticketsWon.get();
}
void addTickets(int by) {
    ticketsWon.change(by);
}
void changeTickets() {
    twoForTen.exchange(ticketsWon, dice);
}

int picture() {
    return current.get();
}
bool isFound(int piece) {
    return pieceThere.get(piece);
}
int found() {
    int all = 0;
    for (int piece = 0; piece < pieces(picture()); piece++) all += isFound(piece);
    return all;
}

int goal(int picture, int chest) {
    return goals[picture][chest];
}
std::vector<Item> inside(int picture, int chest) {
    return prizes[picture][chest];
}

Throw roll() {
    if (dice.get() < 1) return {};
    const int face = chance::below(6);
    lastFace.set(face);
    Throw thrown{.face = face + 1, .picture = picture()};
    const bool complete = found() == pieces(picture());
    if (face >= int(std::size(faces))) {
        if (complete) {
            thrown.goods = coinsInstead;
            thrown.allDone = !told.get();
            told.set(1);
        } else {
            findPiece(thrown);
        }
    } else {
        thrown.goods = faces[face];
    }
    if (thrown.goods.count) credit(thrown.goods);
    dice.change(-1);
    return thrown;
}

int lesson() {
    return lessons.get();
}
void setLesson(int step) {
    lessons.set(step);
}

} // namespace puzzle
