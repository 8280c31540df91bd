#include "shell/Texts.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <cstring>
#include <functional>
#include <limits>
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
void fit(Text& text, Size box) {
    const bool small = hasSmallLetters(text);
    const Size words = text.size();
    const auto lines = 1 + std::ranges::count(text.string(), '\n');
    const float line = (words.height - 2 * text.outline()) / float(lines);
    const float plain = (small ? 0.98f : 1.2f) * text.fontSize();
    Font::Reach ink{words.height / 2, words.height / 2};
    float height = words.height;
    if (line > plain) {
        // A script that piles up marks has high lines. Above the first and below the last one it only needs what these
        // words have, and at least a plain line.
        text.setLift(0);
        ink = text.reach();
        height = std::min(height, std::max(height - line + plain, small ? 0 : ink.above + ink.below));
    }
    const float scale = std::min({small ? 1.3f : 1.05f, box.width / words.width, box.height / height});
    text.setScale(scale);
    // What hangs out on one side moves to the other; but for a hair, words beside each other stay on one line.
    constexpr float hair = 3;
    const float half = std::max(ink.above + ink.below, box.height / scale) / 2 + hair / scale;
    text.setLift(std::max(ink.below - half, std::min(0.f, half - ink.above)));
}

/// False where the layout gives no box.
bool fitToLayout(Text& text) {
    const auto sides = EulerianString(text.customText, "*", false);
    if (text.customText.size() < 3 || sides.size() < 2) return false;
    const Size box{float(std::atoi(sides[0].c_str())), float(std::atoi(sides[1].c_str()))};
    fit(text, box);
    return true;
}

// What a line may not part: a word, or a single sign where the language shows no words.
struct Unit {
    std::string text;
    int length = 0;
};

/// A French "!" has a blank before it, and stands alone on no line.
bool clings(char sign) {
    return std::string_view(" !?:;%").find(sign) != std::string_view::npos;
}

std::vector<Unit> unitsOf(std::string_view text) {
    const bool bordered = text.find(txt::word_border) != text.npos;
    const bool blanks = !bordered && (languageHasSpaces() || text.find(' ') != text.npos);
    std::vector<Unit> units;
    for (size_t i = 0; i < text.size(); i++) {
        const bool beginsSign = (text[i] & 0xc0) != 0x80; // else it is a further byte of one
        const bool beginsUnit = bordered ? text.substr(0, i).ends_with(txt::word_border)
                                : blanks ? i > 0 && text[i - 1] == ' ' && !clings(text[i])
                                         : beginsSign;
        if (units.empty() || beginsUnit) units.push_back({.length = blanks}); // the blank after it
        Unit& unit = units.back();
        unit.text += text[i];
        unit.length += beginsSign && !(blanks && text[i] == ' ');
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

bool write(Text& text, std::string_view words) {
    text.setFont(fontFor(words));
    text.setString(asShown(words));
    return fitToLayout(text);
}

/// In as few lines as it can be large with: languages have longer and shorter words.
void write(Text& text, std::string_view words, int most) {
    constexpr float worthIt = 1.05f; // or a short word stands alone for little
    int best = 1;
    float largest = 0;
    for (int lines = 1; lines <= std::max(most, 1); lines++) {
        if (!write(text, balanceTextLines(words, lines))) largest = 0; // no box: then as many as there may be
        if (text.scale().y >= worthIt * largest) best = lines, largest = text.scale().y;
    }
    if (best < most) write(text, balanceTextLines(words, best));
}

/// Now, and again in another language.
void keep(Text& text, std::function<void()> how) {
    how();
    text.rewrite = std::move(how);
}

} // namespace

void setTextFloor(const TextPtr& text, std::string_view words) {
    if (!text) return;
    text->rewrite = nullptr;
    write(*text, words);
}

void setTextFloor(const TextPtr& text, std::string_view words, int lines) {
    if (!text) return;
    text->rewrite = nullptr;
    write(*text, words, lines);
}

void setTextFloor(const TextPtr& text, const Sentence& its) {
    if (text) keep(*text, [&its = *text, said = its] { write(its, getStringById(said)); });
}

void setTextFloor(const TextPtr& text, const Sentence& its, int lines) {
    if (text) keep(*text, [&its = *text, said = its, lines] { write(its, getStringById(said), lines); });
}

void setTextFloor(const TextPtr& text, const Sentence& its, Size box) {
    if (!text) return;
    keep(*text, [&its = *text, said = its, box] {
        write(its, getStringById(said));
        fit(its, box);
    });
}

void rewriteTexts(const Node& below) {
    const auto* text = dynamic_cast<const Text*>(&below);
    if (text && text->rewrite) text->rewrite();
    for (const NodePtr& child : below.children()) rewriteTexts(*child);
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
    const auto units = unitsOf(text);
    const size_t rows = std::min(size_t(std::max(lines, 1)), units.size());
    if (!rows) return "";
    int total = 0;
    for (const Unit& unit : units) total += unit.length;
    const int usual = total / int(rows);

    // As even as can be, but a pause is worth half a line. Where it doesn't come out even, the first lines are longer.
    struct Line {
        int cost = std::numeric_limits<int>::max(); // with those below it
        size_t end = 0;
    };
    std::vector<std::vector<Line>> best; // by the lines below it, and by the unit that it begins with
    for (size_t under = 0; under < rows; under++) {
        std::vector<Line> line(units.size());
        for (size_t first = 0; first < units.size(); first++) {
            int length = 0;
            for (size_t end = first + 1; end <= units.size() - under; end++) {
                length += units[end - 1].length;
                if (!under && end < units.size()) continue;
                const int torn = under && !endsPhrase(units[end - 1].text) ? usual * usual : 0;
                const int cost = 4 * length * length + torn + (under ? best.back()[end].cost : 0);
                if (cost <= line[first].cost) line[first] = {cost, end};
            }
        }
        best.push_back(std::move(line));
    }

    std::string balanced;
    for (size_t next = 0, under = rows; under-- > 0;) {
        for (const size_t end = best[under][next].end; next < end; next++) balanced += units[next].text;
        if (under) balanced += '\n';
    }
    return balanced;
}

bool isPrintableAscii(std::string_view text) {
    return std::ranges::all_of(text, [](char c) { return c >= 32 && c < 127; });
}
