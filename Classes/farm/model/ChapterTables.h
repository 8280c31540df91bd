// The farm's five chapters: what stands in them, in the order in which it is built, and what it brings.
#pragma once

#include <array>
#include <numeric>
#include <span>

#include "farm/model/FarmTables.h"

namespace farm {

/// The build button shows the tool for it.
enum class Kind { thing, house, animal, plant, person };

// The name is enough only within one chapter: house stands in four of them and tractor in two.
struct Place {
    const char* name; // of its figure and its building sound
    int stars;        // what it costs
    Kind kind;
};

/// A reward on the way. Entries without an item have count 0.
struct Checkpoint {
    // A count, not an index: 2 means that the first two places stand. In each list below the
    // counts rise, one falls on half() and the last on size().
    int built; // places
    std::array<Item, 3> rewards;
};

// The spans own nothing; they point to the constexpr arrays below, which live as long as the
// program. Fields, checkpoints and openings refer to places by number, so putting in or moving a
// place shifts what they mean. With one more place before wheat, field 4 of the meadow would be
// rabbit_play.
struct Chapter {
    std::span<const Place> places;
    std::span<const Checkpoint> checkpoints;
    // Indices from 0, one in each area: the meadow's 4 and 15 are wheat, the fifth place, and
    // carrot, the sixteenth.
    int fields[2]; // the places that are crop fields
    struct Opening {
        FarmFactoryType factory;
        int built;  // opens when so many places are built
    } factories[2]; // the second one may be noFactory

    constexpr int size() const { return int(places.size()); }
    /// A chapter has two areas, each half of its places; the end of each is celebrated.
    constexpr int half() const { return size() / 2; }
    constexpr int stars(int firstPlaces) const {
        int sum = 0;
        // first() must not be asked for more than the span holds, hence the clamp: a negative
        // count gives 0 stars, one that is too large the price of the whole chapter. In the meadow
        // stars(3) is 1 + 2 + 2 = 5.
        for (const Place& place : places.first(size_t(std::clamp(firstPlaces, 0, size())))) sum += place.stars;
        return sum;
    }
    constexpr int stars() const { return stars(size()); }
};
// Fills the second opening of a chapter with one factory. The 0 beside it is reached from the
// start, so the factory must be compared as well as the count.
constexpr FarmFactoryType noFactory = -1;

namespace places {
using enum Kind;

// With 24 places half() is 12. The first area costs 36 stars, the whole chapter 84.
constexpr Place meadow[] = {
    {"house", 1, house},
    {"house_side", 2, house},
    {"tree_swing", 2, plant},
    {"rabbit_play", 3, animal},
    {"wheat", 4, plant},
    {"cow_pen_side", 2, thing},
    {"cow_pen", 3, animal},
    {"cow_shed", 3, house},
    {"cow_shed_side", 5, thing},
    {"wheeled_tractor", 3, thing},
    {"red_car", 4, person},
    {"mini_house", 4, house},
    {"carrot_room", 2, house},
    {"carrot_room_side", 2, house},
    {"tractor", 5, thing},
    {"carrot", 3, plant},
    {"farmer", 3, person},
    {"goat_room_side", 3, house},
    {"goat_room", 6, house},
    {"store_house", 4, house},
    {"shearing", 4, thing},
    {"animals", 8, animal},
    {"water_tower_base", 4, house},
    {"water_tower", 4, house},
};
// Built row by row, left before right: tractor is second, tractor_barrel third. With 26 places
// half() is 13, so the second area begins with tomato. The first costs 65 stars, both together
// 143.
constexpr Place vineyard[] = {
    {"gate", 3, thing},           {"tractor", 3, thing},
    {"tractor_barrel", 4, thing}, {"grape", 4, plant},
    {"grape_factory", 6, house},  {"grape_worker", 4, person},
    {"grape_machine", 5, thing},  {"bridge", 5, thing},
    {"frog", 6, animal},          {"boat", 6, thing},
    {"windmill_base", 8, house},  {"windmill_house", 5, house},
    {"windmill_top", 6, thing},   {"tomato", 3, plant},
    {"balloon_base", 4, thing},   {"balloon", 5, thing},
    {"gate_2", 8, person},        {"balloon_side", 5, person},
    {"mini_bar", 6, thing},       {"tomato_room", 6, house},
    {"vegetables_car", 8, thing}, {"vegetables_car_side", 5, person},
    {"shop", 6, house},           {"shop_side", 7, person},
    {"long_table", 9, thing},     {"long_table_side", 6, person},
};
// The first area ends with windmill, after 98 stars; all 28 places cost 210.
constexpr Place railway[] = {
    {"corn_field", 8, plant},
    {"pickup_truck", 5, thing},
    {"pickup_truck_side", 6, thing},
    {"pickup_npc", 5, person},
    {"food_factory", 10, house},
    {"food_factory_side", 5, house},
    {"roadmap", 6, thing},
    {"mini_roadmap", 6, thing},
    {"house", 10, house},
    {"house_porch", 8, thing},
    {"house_side", 5, thing},
    {"house_owner", 8, person},
    {"windmill_base", 10, thing},
    {"windmill", 6, thing},
    {"pepper_field", 8, plant},
    {"egg_factory", 10, house},
    {"chicken_room", 6, house},
    {"water_tower", 8, house},
    {"pepper_store", 10, house},
    {"pepper_store_side", 6, thing},
    {"pepper_track", 7, thing},
    {"pepper_npc", 8, person},
    {"railway", 8, thing},
    {"railway_fork", 6, thing},
    {"railway_light", 10, thing},
    {"railway_engine", 8, thing},
    {"railway_station", 8, house},
    {"railway_station_side", 9, thing},
};
// The first area ends with dance, after 112 stars; all 28 places cost 264.
constexpr Place seaside[] = {
    {"light_board", 8, thing},
    {"protagonist", 10, person},
    {"sugarcane", 9, plant},
    {"jeep", 6, thing},
    {"house", 10, house},
    {"house_side", 8, thing},
    {"house_tables", 7, thing},
    {"mini_house", 8, house},
    {"fruits_npc", 8, person},
    {"fingerpost", 6, thing},
    {"sugar", 10, house},
    {"sugar_side", 6, thing},
    {"sugar_npc", 8, person},
    {"dance", 8, person},
    {"banana", 12, thing},
    {"fruit_stand", 14, person},
    {"fruit_stand_side", 10, thing},
    {"fruit_stand_guest", 8, person},
    {"bus_station", 15, house},
    {"bus_station_brand", 10, thing},
    {"bus_station_side", 8, thing},
    {"bus", 12, thing},
    {"house2", 10, house},
    {"house_balcony", 15, thing},
    {"house_side2", 8, thing},
    {"church", 8, thing},
    {"church_side", 10, thing},
    {"church_spire", 12, thing},
};
// The first area ends with ship, after 150 stars; the second costs as much again.
constexpr Place harbour[] = {
    {"coffee", 10, plant},
    {"guideboard", 8, thing},
    {"guideboard_side", 10, animal},
    {"house", 15, house},
    {"house_side", 8, thing},
    {"house_botany", 10, thing},
    {"protagonist", 8, person},
    {"car", 12, thing},
    {"coffee_factory", 10, house},
    {"coffee_factory_tool", 15, thing},
    {"coffee_factory_side", 8, thing},
    {"soccer_field", 14, thing},
    {"soccer_field_npc", 10, person},
    {"ship", 12, thing},
    {"soybean", 10, plant},
    {"big_house_base", 8, thing},
    {"big_house", 15, house},
    {"big_house_side", 10, thing},
    {"bucket", 10, thing},
    {"bucket_little", 8, thing},
    {"bucket_side", 12, person},
    {"house2", 15, house},
    {"house2_side", 12, thing},
    {"house2_door", 10, thing},
    {"resident", 8, person},
    {"guideboard2", 10, thing},
    {"tram", 14, thing},
    {"tram_npc", 8, thing},
};
} // namespace places

namespace checkpoints {
using namespace item;

// The first reward comes with house_side, after 1 + 2 = 3 stars, the next with wheat, 9 stars
// later. The checkpoints at 12 and 24 end the areas and bring 2000 coins instead of 1000.
constexpr Checkpoint meadow[] = {
    {2, {{{coins, 1000}, {livesTime, 20}}}},
    {5, {{{coins, 1000}, {lightningTime, 5}, {livesTime, 20}}}},
    {7, {{{coins, 1000}, {lightningTime, 5}, {livesTime, 20}}}},
    {12, {{{coins, 2000}, {wandTime, 10}, {twoJokersTime, 10}}}},
    {15, {{{coins, 1000}, {lightningTime, 5}, {livesTime, 20}}}},
    {19, {{{coins, 1000}, {twoJokersTime, 5}, {livesTime, 20}}}},
    {22, {{{coins, 1000}, {lightningTime, 5}, {livesTime, 20}}}},
    {24, {{{coins, 2000}, {fiveCards, 2}, {wandTime, 10}}}},
};
// The areas end at 13 and 26 here, and there the larger rewards stand, 8000 and 10000 coins.
constexpr Checkpoint vineyard[] = {
    {1, {{{coins, 3000}, {lightningTime, 20}, {livesTime, 20}}}},
    {5, {{{coins, 3000}, {twoJokersTime, 20}, {livesTime, 20}}}},
    {11, {{{coins, 3000}, {lightningTime, 20}, {livesTime, 20}}}},
    {13, {{{coins, 8000}, {fiveCards, 1}, {twoJokersTime, 20}}}},
    {17, {{{coins, 3000}, {lightningTime, 20}, {livesTime, 20}}}},
    {21, {{{coins, 3000}, {twoJokersTime, 20}, {livesTime, 20}}}},
    {25, {{{coins, 3000}, {lightningTime, 20}, {livesTime, 20}}}},
    {26, {{{coins, 10000}, {fiveCards, 1}, {twoJokersTime, 20}}}},
};
// The longest way without a reward is from 18 to 24, six places.
constexpr Checkpoint railway[] = {
    {3, {{{coins, 3000}, {lightningTime, 20}, {livesTime, 20}}}},
    {8, {{{coins, 1000}, {twoJokersTime, 5}, {livesTime, 20}}}},
    {12, {{{coins, 1000}, {lightningTime, 5}, {livesTime, 20}}}},
    {14, {{{coins, 2000}, {fiveCards, 1}, {wandTime, 10}}}},
    {18, {{{coins, 1000}, {lightningTime, 5}, {livesTime, 20}}}},
    {24, {{{coins, 1000}, {twoJokersTime, 5}, {livesTime, 20}}}},
    {27, {{{coins, 1000}, {lightningTime, 5}, {livesTime, 20}}}},
    {28, {{{coins, 2000}, {fiveCards, 1}, {wandTime, 10}}}},
};
// The longest way without a reward is from 2 to 9, seven places.
constexpr Checkpoint seaside[] = {
    {2, {{{coins, 1000}, {lightningTime, 5}, {livesTime, 20}}}},
    {9, {{{coins, 1000}, {twoJokersTime, 5}, {livesTime, 20}}}},
    {13, {{{coins, 1000}, {lightningTime, 5}, {livesTime, 20}}}},
    {14, {{{coins, 2000}, {wandTime, 10}, {twoJokersTime, 10}}}},
    {17, {{{coins, 1000}, {lightningTime, 5}, {livesTime, 20}}}},
    {21, {{{coins, 1000}, {twoJokersTime, 5}, {livesTime, 20}}}},
    {27, {{{coins, 1000}, {lightningTime, 5}, {livesTime, 20}}}},
    {28, {{{coins, 2000}, {fiveCards, 1}, {wandTime, 10}}}},
};
// Rewards are two to five places apart; those at 14 and 28 end the areas.
constexpr Checkpoint harbour[] = {
    {4, {{{coins, 1000}, {lightningTime, 5}, {livesTime, 20}}}},
    {9, {{{coins, 1000}, {twoJokersTime, 5}, {livesTime, 20}}}},
    {12, {{{coins, 1000}, {lightningTime, 5}, {livesTime, 20}}}},
    {14, {{{coins, 2000}, {fiveCards, 1}, {wandTime, 10}}}},
    {18, {{{coins, 1000}, {lightningTime, 5}, {livesTime, 20}}}},
    {22, {{{coins, 1000}, {twoJokersTime, 5}, {livesTime, 20}}}},
    {26, {{{coins, 1000}, {lightningTime, 5}, {livesTime, 20}}}},
    {28, {{{coins, 2000}, {fiveCards, 1}, {wandTime, 10}}}},
};
} // namespace checkpoints

// The position is the chapter's number, by which PaletteIsSetup asks for its progress, so the
// order must stay. Each factory from 0 to 7 stands here once. {0, 9} opens factory 0 when nine
// places of the meadow are built, that is with cow_shed_side; {1, 20} opens factory 1 with
// store_house.
constexpr Chapter chapters[] = {
    {places::meadow, checkpoints::meadow, {4, 15}, {{0, 9}, {1, 20}}},
    {places::vineyard, checkpoints::vineyard, {3, 13}, {{2, 7}, {3, 20}}},
    {places::railway, checkpoints::railway, {0, 14}, {{4, 6}, {5, 17}}},
    {places::seaside, checkpoints::seaside, {2, 14}, {{6, 13}, {noFactory, 0}}},
    {places::harbour, checkpoints::harbour, {0, 14}, {{7, 11}, {noFactory, 0}}},
};
// Follows the table by itself, so loops over the chapters take in a new one.
constexpr int chapterCount = int(std::size(chapters));

} // namespace farm
