#include "Commands.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <sstream>

Line readLine(const std::string& text) {
    Line line;
    size_t end = text.size();
    // "lang@0#screen1281" is no comment: one begins a line or follows a blank.
    for (size_t i = 0; i < text.size(); i++) {
        if (text[i] == '#' && (i == 0 || isspace(text[i - 1]))) {
            end = i;
            break;
        }
    }
    while (end > 0 && isspace(text[end - 1])) end--;
    std::istringstream words(text.substr(0, end));
    words >> line.command >> std::ws;
    if (words.good()) line.rest = text.substr(size_t(words.tellg()), end - size_t(words.tellg()));
    for (std::string word; words >> word;) line.words.push_back(word);
    return line;
}

double numberIn(const std::string& word) {
    double number = 0;
    const char* begin = word.data() + (word.starts_with('+') ? 1 : 0);
    const auto [end, wrong] = std::from_chars(begin, word.data() + word.size(), number);
    if (wrong != std::errc() || end != word.data() + word.size() || !std::isfinite(number))
        throw Mistake("'" + word + "' is no number");
    return number;
}

namespace {

bool fits(const std::string& values, size_t words) {
    std::istringstream all(values);
    size_t least = 0, most = 0;
    for (std::string value; all >> value; most++) {
        if (!value.starts_with('[')) least++;
        if (value.find("...") != std::string::npos) most = 1000;
    }
    return words >= least && words <= most;
}

} // namespace

const Command* find(const std::vector<Command>& commands, const Line& line) {
    const auto command = std::ranges::find(commands, line.command, &Command::name);
    if (command == commands.end()) return nullptr;
    std::istringstream ways(command->values + "|");
    for (std::string way; std::getline(ways, way, '|');) {
        if (fits(way, line.words.size())) return &*command;
    }
    throw Mistake("write '" + command->name + (command->values.empty() ? "" : " " + command->values) + "'");
}
