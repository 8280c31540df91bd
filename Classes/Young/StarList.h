// A feature's whole numbers, kept together under one key and joined by stars: 3*0*12.
//
//     enum Slot { tickets, step, lastDay, slots };
//     static StarList bingo("bingo_config", slots);
//     bingo.change(tickets, 5);
//
// Every change is stored at once. The list follows the store: what is written there by other means counts, too. Entries
// that go into sums get limits, so that nothing odd is ever read:
//
//     static StarList bingo("bingo_config", {{0, 99}, {0, 5}, unlimited});
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Young/Settings.h"

class StarList {
public:
    /// Entries are 0 where nothing is stored.
    StarList(const char* storedUnder, int entries) : StarList(storedUnder, std::vector(size_t(entries), unlimited)) {}
    StarList(const char* storedUnder, std::vector<Limits> ofEach) : key(storedUnder), limits(std::move(ofEach)) {}

    /// 0 for an index that the list doesn't have.
    int get(int index) const;
    void set(int index, long long value);
    void change(int index, long long by) { set(index, get(index) + by); }
    /// All entries back to 0.
    void reset();
    /// More than the list was made with when another version of the game has stored more.
    int size() const { return int(read().size()); }

private:
    const std::vector<int>& read() const;
    void write(const std::vector<int>&);
    int bring(size_t index, long long value) const {
        return (index < limits.size() ? limits[index] : unlimited).bring(value);
    }

    const char* key;
    std::vector<Limits> limits;
    mutable std::string stored; // the text that `values` were read from
    mutable std::vector<int> values;
};

/// Cuts a text at every character that is one of `separators`. An empty text is one empty piece, or none when empty
/// pieces are skipped.
std::vector<std::string> EulerianString(std::string_view text, std::string_view separators, bool skipEmpty);
