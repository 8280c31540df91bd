#include "shell/Texts.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <cstring>
#include <vector>

#include "Young/StarList.h"
#include "engine/core/Log.h"
#include "made/Languages.h"
#include "made/Texts.h"
#include "shell/Language.h"
#include "shell/TextTable.h"

using namespace engine;

namespace {

constexpr int hindi = 29;

/// Hindi letters are small for their height. Numbers between them are set in the western font, and are not.
bool hasSmallLetters(const Text& text) {
    return text.font() == "pinvoke/advice29.ttf";
}

// Largest scale at which words of this size fit into the box. Short ones may grow a little.
void fit(Text& text, Size box, float heightFactor = 1) {
    const Size words = text.size();
    const float most = hasSmallLetters(text) ? 1.3f : 1.05f;
    text.setScale(std::min({most, box.width / words.width, box.height / words.height * heightFactor}));
}

void fitToLayout(Text& text) {
    const auto sides = EulerianString(text.customText, "*", false);
    if (text.customText.size() < 3 || sides.size() < 2) return;
    const Size box{float(std::atoi(sides[0].c_str())), float(std::atoi(sides[1].c_str()))};
    fit(text, box, hasSmallLetters(text) ? 1.3f : 1);
}

// What a line may not part: a word, or a single sign where the language shows no words.
struct Unit {
    std::string text;
    int length = 0;
};

std::vector<Unit> unitsOf(std::string_view text) {
    const bool bordered = text.find(txt::word_border) != text.npos;
    const bool blanks = !bordered && (languageHasSpaces() || text.find(' ') != text.npos);
    std::vector<Unit> units;
    for (size_t i = 0; i < text.size(); i++) {
        const bool beginsSign = (text[i] & 0xc0) != 0x80; // else it is a further byte of one
        const bool beginsUnit = bordered ? text.substr(0, i).ends_with(txt::word_border)
                                : blanks ? i > 0 && text[i - 1] == ' ' && text[i] != ' '
                                         : beginsSign;
        if (units.empty() || beginsUnit) units.emplace_back();
        Unit& unit = units.back();
        unit.text += text[i];
        unit.length = blanks ? 1 : unit.length + beginsSign;
    }
    if (bordered) {
        for (Unit& unit : units) unit.length -= unit.text.ends_with(txt::word_border);
    }
    return units;
}

/// Where a reader pauses anyway.
bool endsPhrase(std::string_view words) {
    const bool bordered = words.ends_with(txt::word_border);
    words.remove_suffix(bordered ? std::strlen(txt::word_border) : words.ends_with(' '));
    return std::ranges::any_of(
               std::array{".", ",", "!", "?", ":", ";", "，", "。", "！", "？", "、", "။", "၊", "។", "।"},
               [&](const char* sign) { return words.ends_with(sign); }) ||
           (bordered && words.ends_with(' '));
}

void replaceAll(std::string& text, std::string_view what, std::string_view by) {
    for (size_t at = 0; (at = text.find(what, at)) != text.npos; at += by.size()) text.replace(at, what.size(), by);
}

// Marks where a line may end stay out, and so do blanks where it does: they would push it aside.
std::string asShown(std::string_view words) {
    std::string shown(words);
    replaceAll(shown, txt::word_border, "");
    replaceAll(shown, " \n", "\n");
    return shown;
}

std::string fontFor(std::string_view words, int language = getSelectPalace()) {
    const bool ownFont = !languages::all[language].blanks || language == hindi;
    return ownFont && !isPrintableAscii(words) ? format("pinvoke/advice%d.ttf", language)
                                               : "pinvoke/adviceall_west.ttf";
}

} // namespace

void setTextFloor(const TextPtr& text, std::string_view words) {
    if (!text) return;
    text->setFont(fontFor(words));
    text->setString(asShown(words));
    fitToLayout(*text);
}

void setTextFloor(const TextPtr& text, std::string_view words, int lines) {
    setTextFloor(text, balanceTextLines(words, lines));
}

void setTextFloor(const TextPtr& text, int id) {
    setTextFloor(text, getStringById(id));
}

void setTextFloor(const TextPtr& text, int id, int lines) {
    setTextFloor(text, getStringById(id), lines);
}

void setTextFloor(const TextPtr& text, int id, Size box) {
    setTextFloor(text, id);
    setTextPolarregionFacilityRect(text, box);
}

void setTextPolarregionFacilityRect(const TextPtr& text, Size box) {
    if (!text) return;
    applyLanguageFont(*text);
    fit(*text, box);
}

void applyLanguageFont(Text& text) {
    text.setFont(fontFor(text.string()));
}

void setLanguageName(const TextPtr& text, int language) {
    const auto name = languages::all[language].name;
    text->setFont(fontFor(name, language));
    text->setString(name);
    fitToLayout(*text);
}

std::string balanceTextLines(std::string_view text, int lines) {
    lines = std::max(lines, 1);
    const auto units = unitsOf(text);
    int total = 0;
    for (const auto& unit : units) total += unit.length;
    std::string balanced;
    size_t next = 0;
    for (int line = 1, written = 0; line <= lines && next < units.size(); line++) {
        // The first lines are the longer ones where it doesn't come out even.
        const int wanted = total / lines * line + std::min(total % lines, line),
                  detour = std::max(1, total / lines / 4);
        size_t end = units.size();
        int least = 2 * (total + detour) + 1;
        for (size_t i = next, length = size_t(written); line < lines && i < units.size(); i++) {
            length += size_t(units[i].length);
            const int away = 2 * std::abs(int(length) - wanted) + (endsPhrase(units[i].text) ? 0 : 2 * detour + 1);
            if (away <= least) end = i + 1, least = away;
        }
        for (; next < end; next++) {
            balanced += units[next].text;
            written += units[next].length;
        }
        if (next < units.size()) balanced += '\n';
    }
    return balanced;
}

bool isPrintableAscii(std::string_view text) {
    return std::ranges::all_of(text, [](char c) { return c >= 32 && c < 127; });
}
