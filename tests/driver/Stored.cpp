#include "Stored.h"

#include <cmath>
#include <random>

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

void spoil(Store& store, uint32_t seed) {
    std::mt19937 chance(seed);
    const char* const odd[] = {"", "-1", "x", "7", "2147483647", "-2147483648", "99999999999999999999"};
    const auto any = [&] { return odd[chance() % std::size(odd)]; };
    const auto spoils = [&] { return chance() % 3 == 0; };
    const auto text = [&](const std::string& stored) {
        std::string now;
        for (size_t from = 0, to = 0; to != stored.npos; from = to + 1) { // some numbers of a list
            to = stored.find('*', from);
            now += (from ? "*" : "") + (spoils() ? any() : stored.substr(from, to - from));
        }
        return chance() % 8 ? now : chance() % 2 ? now + "*" + now : now.substr(0, now.size() / 2);
    };
    for (const auto& [key, value] : std::map(store.all().begin(), store.all().end())) {
        const auto is = [&key](const char* begin) { return key.starts_with(begin); };
        if (is("gold_count") || is("booster_count") || is("item_bought") || is("card_level")) continue;
        if (const auto* words = std::get_if<std::string>(&value))
            store.set(key, text(*words));
        else if (spoils())
            store.set(key, chance() % 4 ? Store::Value(std::strtod(any(), nullptr)) : Store::Value(any()));
    }
}

} // namespace stored
