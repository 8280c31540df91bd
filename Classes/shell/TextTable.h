// Every text that the player reads, in thirty languages: one table for the game itself and one for each feature.
// resources/texts holds them; the headers in made/texts name their numbers.
//
//     getStringById(txt::ok)
//     TextTable::getString(txt::bingo::table, txt::bingo::title)
//
// A missing table is logged, and its texts are empty.
#pragma once

#include <string>
#include <string_view>

/// Reads the game's own table; done once, at the start. Features' tables are read when first asked for.
void initLanguageTexts();

/// A text of the game's own table, in the player's language or in another. Empty where there is none.
std::string getStringById(int id);
std::string getStringById(int id, int language);

struct TextTable {
    /// A text of a feature's table; without a file, of the game's own.
    static std::string getString(std::string_view file, int id);
    /// 1234567 as 1,234,567.
    static std::string getWindowsString(int number);
    static std::string getWindowsString(std::string digits);
};
