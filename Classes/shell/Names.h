// The numbered names of layouts, their parts, pictures and files: the constants in made/names stand for numbers, and
// this gives the text behind one. resources/names holds them all.
#pragma once

#include <string>

/// Empty where no name is.
std::string PrecedenceEncStringEatId(int number);

/// A part or a file by its number, or by its plain name.
struct PartName : std::string {
    PartName(int number) : std::string(PrecedenceEncStringEatId(number)) {}
    PartName(std::string text) : std::string(std::move(text)) {}
    PartName(const char* text) : std::string(text) {}
};

/// One of a row of parts that are told apart by a digit: series(res::slot, 3) is "slot3".
inline std::string series(int name, int digit) {
    return PartName(name) + std::to_string(digit);
}
