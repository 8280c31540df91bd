// A feature's whole numbers, kept together under one key and joined by stars: 3*0*12. Each is told in one line: its
// name, and what it may be. They are stored in the order of these lines.
//
//     StarList state("egg_smash_config");
//     const StarNumber tickets(state, {.most = 99'999, .first = 10});
//     const StarNumber roundNumber(state, {.least = 1, .first = 1});
//     const StarNumber broken(state, {.most = 1, .times = 10}); // which eggs are
//     const StarNumber lesson(state, {.most = 5, .stays = true});
//
//     tickets.change(5);
//     broken.set(3, 1);
//
// Lists of records, as many as there are, have a key of their own:
//
//     struct Order { int type, level, count; };
//     const StarRecords<Order> orders("merge_order_datas", {{.most = 29}, {.most = 16}, {}});
//     auto all = orders.get();
//     all.push_back({4, 1, 2});
//     orders.set(all);
//
// Every change is stored at once, and costs a write of the whole list: what changes together is set together. Lists
// follow the store: what is written there by other means counts, too. No number ever lies outside its range, whatever
// the store says.
#pragma once

#include <algorithm>
#include <array>
#include <bit>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "Young/Settings.h"

/// One entry of a list, or several alike in a row.
struct StarEntry {
    int least = 0, most = Limits{}.most;
    int first = 0;      // where nothing is stored, and after a reset
    int times = 1;      // so many of them
    bool stays = false; // a reset leaves it
    int at = -1;        // its place, where others before it have gone out of use
};

class StarList {
public:
    explicit StarList(const char* storedUnder, const std::vector<StarEntry>& = {});
    /// Any numbers, 0 where nothing is stored.
    StarList(const char* storedUnder, int entries)
        : StarList(storedUnder, {{.least = unlimited.least, .most = unlimited.most, .times = entries}}) {}
    /// One more, behind the others. Gives its place.
    int add(const StarEntry&);

    /// 0 for an index that the list doesn't have.
    int get(int index) const;
    void set(int index, long long value);
    /// Adds; stops at the ends of the range.
    void change(int index, long long by) { set(index, get(index) + by); }
    /// Several in a row, in one write.
    std::vector<int> row(int index, int count) const;
    void setRow(int index, std::span<const int>);
    /// Begins anew.
    void reset();
    /// Only these do, also those that stay otherwise.
    void reset(int index, int count);
    /// More than the list was made with when another version of the game has stored more.
    int size() const { return int(read().size()); }

private:
    std::vector<int>& read() const;
    void write();
    int bring(size_t index, long long value) const;

    std::string_view key;
    std::vector<StarEntry> entries; // one each
    mutable std::string stored;     // the text that `values` were read from
    mutable std::vector<int> values;
};

/// A number of a list, or a row of them.
class StarNumber {
public:
    StarNumber(StarList& in, const StarEntry& what) : list(in), place(in.add(what)), times(what.times) {}

    int get() const { return list.get(place); }
    void set(long long value) const { list.set(place, value); }
    void change(long long by) const { list.change(place, by); }
    /// Begins anew, all of a row.
    void reset() const { list.reset(place, times); }

    // ---- of a row
    int get(int which) const { return has(which) ? list.get(place + which) : 0; }
    void set(int which, long long value) const {
        if (has(which)) list.set(place + which, value);
    }
    void change(int which, long long by) const { set(which, get(which) + by); }
    std::vector<int> all() const { return list.row(place, times); }
    /// In one write. Those that it doesn't tell stay.
    void setAll(std::span<const int> row) const { list.setRow(place, row.first(std::min(row.size(), size_t(times)))); }

private:
    bool has(int which) const { return which >= 0 && which < times; }

    StarList& list;
    int place, times;
};

/// What StarRecords are made of: whole numbers in rows of the same length.
class StarTable {
public:
    StarTable(const char* storedUnder, std::vector<StarEntry> itsColumns, Limits itsRows)
        : key(storedUnder), columns(std::move(itsColumns)), rows(itsRows) {}
    std::vector<int> read() const;
    void write(std::span<const int>) const;

private:
    std::string_view key;
    std::vector<StarEntry> columns;
    Limits rows;
};

/// A list of records, each of nothing but ints. With `rows` of {63, 63} there are always as many, new ones as their
/// columns begin.
template <class Record>
class StarRecords {
    static_assert(std::is_trivially_copyable_v<Record> && alignof(Record) == alignof(int));
    static constexpr size_t width = sizeof(Record) / sizeof(int);
    using Row = std::array<int, width>;

public:
    StarRecords(const char* storedUnder, const StarEntry (&columns)[width], Limits rows = {0, 1000})
        : table(storedUnder, {columns, columns + width}, rows) {}

    std::vector<Record> get() const {
        const std::vector<int> numbers = table.read();
        std::vector<Record> all(numbers.size() / width);
        for (size_t i = 0; i < all.size(); i++) {
            Row row;
            std::copy_n(numbers.begin() + std::ptrdiff_t(i * width), width, row.begin());
            all[i] = std::bit_cast<Record>(row);
        }
        return all;
    }
    void set(const std::vector<Record>& all) const {
        std::vector<int> numbers;
        numbers.reserve(all.size() * width);
        for (const Record& each : all)
            for (const int number : std::bit_cast<Row>(each)) numbers.push_back(number);
        table.write(numbers);
    }

private:
    StarTable table;
};

/// Cuts a text at every character that is one of `separators`. An empty text is one empty piece, or none when empty
/// pieces are skipped.
std::vector<std::string> EulerianString(std::string_view text, std::string_view separators, bool skipEmpty);
