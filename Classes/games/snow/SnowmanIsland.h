// Snowman island: for its tickets the panda rides down a snowy lane (SnowRide) and brings home a haul, four boosters
// and coins. The player may buy it, or leave it and ride again.
//
// Here are the rules. A ride is paid for when it begins, and its haul is safe with the fourth booster; the screen
// (SnowScreen.h) shows the finish afterwards.
#pragma once

#include "games/snow/SnowRide.h"
#include "shell/Feature.h"

extern const Feature snowmanIsland;

namespace snow {

constexpr const char* changed = "snowman_island_changed"; // tickets, or whose the haul is

/// A new run.
void begin();

// ---- Tickets
extern const Counter tickets;
/// Each ride costs at least as much as the one before.
Plays worth(int tickets);
int price();
bool hasWorriedTicket();

// ---- Rides
int ride(); // from 1
/// Pays for it; says whether the player could.
bool start();
/// The player has gone before its end: their tickets are spent.
void giveUp();
/// A game that ended in the middle of a ride has spent nothing, nor has who leaves in a lesson: the tickets come back.
void giveBack();
/// It has four boosters.
void finish(const SnowRide&);
/// The next one may begin. A haul that wasn't bought is lost.
void next();

// ---- The haul
bool isReady();
bool isBought();
std::vector<Item> haul();
void buy();
void paid(const Product&);
constexpr int product = 60;
/// What a purchase brings that was never ordered here.
Product anyHaul();

int lesson();
void setLesson(int);

} // namespace snow
