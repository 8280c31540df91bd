// A text of the game, by its number and the table that it stands in: what the constants of made/texts are.
#pragma once

struct Words {
    int id = -1;            // none
    const char* table = ""; // a feature's own; else the game's

    /// For texts in a row: txt::months::january + 3.
    constexpr Words operator+(int further) const { return {id + further, table}; }
    constexpr Words operator-(int back) const { return {id - back, table}; }
    constexpr bool operator==(const Words& other) const { return id == other.id; }
    constexpr explicit operator bool() const { return id >= 0; }
};
