#include "Stored.h"

#include <cmath>

#include "engine/core/Log.h"

using namespace engine;

namespace stored {

namespace {

Store::Value read(const std::string& word) {
    if (word == "true" || word == "false") return word == "true";
    if (word.size() > 1 && word.front() == '"' && word.back() == '"') return word.substr(1, word.size() - 2);
    const double number = numberIn(word);
    if (word.find('.') != std::string::npos || std::abs(number) > 2147483647) return number;
    return int(number);
}

std::string write(const Store::Value& value) {
    if (const auto* yes = std::get_if<bool>(&value)) return *yes ? "true" : "false";
    if (const auto* text = std::get_if<std::string>(&value)) return '"' + *text + '"';
    if (const auto* real = std::get_if<double>(&value)) return format("%g", *real);
    return std::to_string(std::get<int>(value));
}

} // namespace

void set(Store& store, const Line& line) {
    const std::string& key = line.words.front();
    store.set(key, read(line.rest.substr(line.rest.find_first_not_of(" \t", key.size()))));
}

std::string print(const Store& store, const Line& line) {
    std::string text;
    if (line.words.empty()) {
        for (const auto& [key, value] : store.all()) text += key + " = " + write(value) + "\n";
    }
    for (const auto& key : line.words) {
        const auto found = store.all().find(key);
        text += key + " = " + (found == store.all().end() ? "not there" : write(found->second)) + "\n";
    }
    return text;
}

} // namespace stored
