// Every text that the player reads, in thirty languages: one table for the game itself and one for each feature.
// resources/texts holds them; the headers in made/texts name their numbers.
//
//     getStringById(txt::ok)
//     getStringById(txt::bingo::title)
//     getStringById({txt::level_number, 12})      "Level %d" with its number
//
// A missing table is logged, and its texts are empty.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "shell/Words.h"

/// Reads the game's own table; done once, at the start. Features' tables are read when first asked for.
void initLanguageTexts();

/// A text in the player's language or in another. Empty where there is none.
std::string getStringById(Words);
std::string getStringById(Words, int language);

/// A text and what it leaves open: each part takes the place of a %d or a %s. Amounts that can reach thousands come as
/// getWindowsString writes them.
struct Sentence {
    Words text;
    std::vector<std::string> parts;

    Sentence(Words its) : text(its) {}
    template <class... Parts>
    Sentence(Words its, const Parts&... filled) : text(its), parts{written(filled)...} {}

private:
    static std::string written(int number) { return std::to_string(number); }
    static std::string written(std::string words) { return words; }
};
std::string getStringById(const Sentence&);

/// How far something is, 1,400/2,000, as the player's language writes it.
std::string outOf(int done, int all);

struct TextTable {
    /// A text by its table's file.
    static std::string getString(std::string_view file, int id);
    /// 1234567 as 1,234,567, or as the player's language parts it.
    static std::string getWindowsString(int number);
    static std::string getWindowsString(std::string digits);
};
