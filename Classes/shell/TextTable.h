// Every text that the player reads, in thirty languages: one table for the game itself and one for each feature.
// resources/texts holds them; the headers in made/texts name their numbers.
//
//     getStringById(txt::ok)
//     getStringById(txt::bingo::title)
//
// A missing table is logged, and its texts are empty.
#pragma once

#include <string>
#include <string_view>

#include "shell/Words.h"

/// Reads the game's own table; done once, at the start. Features' tables are read when first asked for.
void initLanguageTexts();

/// A text in the player's language or in another. Empty where there is none.
std::string getStringById(Words);
std::string getStringById(Words, int language);

struct TextTable {
    /// A text by its table's file.
    static std::string getString(std::string_view file, int id);
    /// 1234567 as 1,234,567.
    static std::string getWindowsString(int number);
    static std::string getWindowsString(std::string digits);
};
