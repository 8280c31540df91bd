// A feature's whole numbers, kept together under one key and joined by stars: 3*0*12.
//
//     enum Slot { tickets, round, eggs, lesson = eggs + 10, slots };
//     static StarList eggSmash("egg_smash_config", {
//         {.most = 99'999, .first = 10},  // tickets
//         {.least = 1, .first = 1},       // round
//         {.most = 1, .times = 10},       // which eggs are broken
//         {.most = 5, .stays = true},     // lesson
//     });
//     eggSmash.change(tickets, 5);
//
// Every change is stored at once. The list follows the store: what is written there by other means counts, too. No
// entry ever lies outside its range, whatever the store says.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Young/Settings.h"

/// One entry of a list, or several alike in a row.
struct StarEntry {
    int least = 0, most = Limits{}.most;
    int first = 0;      // where nothing is stored, and after a reset
    int times = 1;      // so many of them
    bool stays = false; // a reset leaves it
};

class StarList {
public:
    StarList(const char* storedUnder, const std::vector<StarEntry>&);
    /// Any numbers, 0 where nothing is stored.
    StarList(const char* storedUnder, int entries)
        : StarList(storedUnder, {{.least = unlimited.least, .most = unlimited.most, .times = entries}}) {}

    /// 0 for an index that the list doesn't have.
    int get(int index) const;
    void set(int index, long long value);
    /// Adds; stops at the ends of the range.
    void change(int index, long long by) { set(index, get(index) + by); }
    /// Begins anew.
    void reset();
    /// More than the list was made with when another version of the game has stored more.
    int size() const { return int(read().size()); }

private:
    const std::vector<int>& read() const;
    void write(const std::vector<int>&);
    int bring(size_t index, long long value) const;

    const char* key;
    std::vector<StarEntry> entries; // one each
    mutable std::string stored;     // the text that `values` were read from
    mutable std::vector<int> values;
};

/// Cuts a text at every character that is one of `separators`. An empty text is one empty piece, or none when empty
/// pieces are skipped.
std::vector<std::string> EulerianString(std::string_view text, std::string_view separators, bool skipEmpty);
