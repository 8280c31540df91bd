// What the game remembers, by key: short calls for engine::Store, which makes a frame's changes safe together.
//
// Anything may stand in a stored game: another version wrote it, or the file was damaged. So a number is told with
// what it may be, once, and nobody who asks for it needs to doubt it:
//
//     const StoredNumber lives("livesNum", 5, {0, 5});
//     lives.change(-1);
#pragma once

#include <string>
#include <string_view>

/// What a number may be. One outside is brought to the nearer end.
struct Limits {
    int least = 0;
    int most = 2'130'000'000; // leaves room to add whatever the game pays at once, or a wait of days

    int bring(long long number) const;
};
/// Any whole number: for one that goes into no sum.
constexpr Limits unlimited{-2'147'483'647 - 1, 2'147'483'647};

/// A count, or a time by the game clock, under a key of its own. It's always within its limits, whatever was stored.
class StoredNumber {
public:
    explicit StoredNumber(std::string storedUnder, int defaultsTo = 0, Limits itsLimits = {})
        : key(std::move(storedUnder)), otherwise(defaultsTo), limits(itsLimits) {}

    int get() const;
    void set(long long) const;
    void change(long long by) const { set(get() + by); }

private:
    std::string key;
    int otherwise;
    Limits limits;
};

/// The whole number under a key as it stands, or the default where there is none.
int EnemyDefaultInt(std::string_view key, int otherwise);
void TombDefaultInt(std::string_view key, int value);

/// The same for yes and no; a default other than 0 means yes.
bool getSkiBool(std::string_view key, int otherwise);
void RussianDefaultBool(std::string_view key, bool value);
