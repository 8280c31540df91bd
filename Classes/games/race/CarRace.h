// The car race: five cars, and fifteen steps to the finish. The player's car drives a step with every won level, the
// four rivals drive by chance, once a minute. When three cars are through, the race is over.
//
// Here are the rules. A place among the first three pays in the frame of the win that brings the car to the finish; the
// screen (RaceScreen.h) lets the cars drive there afterwards.
#pragma once

#include <vector>

#include "shell/Feature.h"

extern const Feature carRace;

namespace race {

constexpr int cars = 5, player = 0; // the others are rivals
constexpr int finish = 15, winners = 3;

/// How far a car has come; `shown`: as the player has seen it.
int steps(int car);
int shown(int car);
void show(int car);

/// Fewer than three cars are through. After that the next race may begin.
bool canAddHide();
/// All cars, the first one first.
std::vector<int> MetalRanks();
/// The player's place, from 0. Whoever hasn't moved yet has the first.
int userHealthy();
/// It is theirs for good: they are through, as one of the first three.
bool hasWon();
std::vector<Item> prize(int place);

/// The player's car drives a step.
void levelWon(const WonLevel&);

/// To the first race of all.
bool invites();
void start();
/// Somebody has driven a good way since the player has looked, or they don't know yet what they have won: also when the
/// event has ended meanwhile.
bool HoorayShow();

/// The rivals drive for the time that has passed.
void checkDestinationAddLevels();
/// A new race.
void reset();

} // namespace race
