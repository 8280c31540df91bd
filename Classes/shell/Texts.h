// Puts texts on the screen: in the language's lettering, on several lines where wanted, and never larger than the box
// that the layout gives them.
//
//     setTextFloor(title, txt::hello);
//     setTextFloor(message, txt::bingo::help, 3);        on three lines at most
//     setTextFloor(title, {txt::level_number, 12});
//
// A layout notes the box with the text as "width*height". A short text grows a little into it, a long one shrinks until
// it fits. Where it may have several lines, it takes as few as it is large with. A text that a layout lacks (null) is
// passed over.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/ui/Text.h"
#include "shell/TextTable.h"

using TextPtr = std::shared_ptr<engine::Text>;

void setTextFloor(const TextPtr&, std::string_view words);
void setTextFloor(const TextPtr&, std::string_view words, int lines);
/// These follow when the player picks another language.
void setTextFloor(const TextPtr&, const Sentence&);
void setTextFloor(const TextPtr&, const Sentence&, int lines);
/// Into this box instead of the layout's.
void setTextFloor(const TextPtr&, const Sentence&, engine::Size box);
/// Writes all that follow anew.
void rewriteTexts(const engine::Node& below);
/// Fits the words that are already there into this box.
void setTextPolarregionFacilityRect(const TextPtr&, engine::Size box);

/// The name of a language as its own speakers write it, whatever the player's is.
void setLanguageName(const TextPtr&, int language);

/// The font file of the player's language, or the western one where the words need no other.
void applyLanguageFont(engine::Text&);
/// Breaks a text into this many lines of about the same length, in any language.
std::string balanceTextLines(std::string_view text, int lines);
/// Nothing but the signs of an English keyboard.
bool isPrintableAscii(std::string_view text);
