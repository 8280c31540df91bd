#include "shell/TextTable.h"

#include <algorithm>
#include <array>
#include <map>
#include <vector>

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "made/Languages.h"
#include "made/Texts.h"
#include "shell/Language.h"

using namespace engine;

namespace {

constexpr std::string_view mainFile = "functor.csv";
constexpr size_t mainRows = 750, featureRows = 200, byteOrderMark = 3;

struct Table {
    std::string text;
    std::vector<std::array<std::string_view, languages::count>> rows; // parts of `text`
};

std::map<std::string, Table, std::less<>>& tables() {
    static std::map<std::string, Table, std::less<>> all;
    return all;
}

// A tab ends a cell, a line feed the row, and # stands for a line break in a text.
void readRows(Table& table, size_t most) {
    size_t column = 0, begin = byteOrderMark;
    for (size_t i = begin; i < table.text.size() && table.rows.size() <= most; i++) {
        char& c = table.text[i];
        if (c == '#')
            c = '\n';
        else if (c == '\t' || c == '\n') {
            if (column == 0) table.rows.emplace_back();
            if (column < languages::count) table.rows.back()[column] = {&table.text[begin], i - begin};
            column = c == '\t' ? column + 1 : 0;
            begin = i + 1;
        }
    }
    if (table.rows.size() > most) table.rows.resize(most);
}

const Table& tableOf(std::string_view file) {
    if (const auto known = tables().find(file); known != tables().end()) return known->second;
    Table& table = tables()[std::string(file)];
    const std::string path = "formal/" + std::string(file);
    table.text = files::read(path).value_or("");
    for (char& c : table.text) c = char(c ^ txt::scrambling);
    if (!table.text.ends_with('\n'))
        log("%s: %s", path.c_str(), table.text.empty() ? "missing" : "damaged: its end is missing");
    readRows(table, file == mainFile ? mainRows : featureRows);
    return table;
}

std::string cell(std::string_view file, int id, int language) {
    const auto& rows = tableOf(file).rows;
    const bool exists = id >= 0 && id < int(rows.size()) && language >= 0 && language < languages::count;
    return std::string(exists ? rows[id][language] : "");
}

} // namespace

void initLanguageTexts() {
    tables().clear();
    tableOf(mainFile);
}

std::string getStringById(Words text) {
    return getStringById(text, getSelectPalace());
}

std::string getStringById(Words text, int language) {
    return cell(*text.table ? text.table : mainFile, text.id, language);
}

std::string getStringById(const Sentence& its) {
    std::string words = getStringById(its.text);
    size_t at = 0;
    for (const std::string& part : its.parts) {
        at = std::min(words.find("%d", at), words.find("%s", at));
        if (at == words.npos) break;
        words.replace(at, 2, part);
        at += part.size();
    }
    return words;
}

std::string TextTable::getString(std::string_view file, int id) {
    return cell(file.empty() ? mainFile : file, id, getSelectPalace());
}

std::string outOf(int done, int all) {
    return TextTable::getWindowsString(done) + "/" + TextTable::getWindowsString(all);
}

std::string TextTable::getWindowsString(int number) {
    return getWindowsString(std::to_string(number));
}

std::string TextTable::getWindowsString(std::string digits) {
    const auto& language = languages::all[getSelectPalace()];
    for (int i = int(digits.size()) - 3; i > 0; i -= language.group) digits.insert(size_t(i), language.thousands);
    return digits;
}
