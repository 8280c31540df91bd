#include "Young/StarList.h"

#include <cstdlib>

#include "engine/store/Store.h"

using engine::Store;

std::vector<std::string> EulerianString(std::string_view text, std::string_view separators, bool skipEmpty) {
    std::vector<std::string> pieces;
    for (size_t from = 0, to; from != std::string_view::npos; from = to == std::string_view::npos ? to : to + 1) {
        to = text.find_first_of(separators, from);
        const auto piece = text.substr(from, to == std::string_view::npos ? to : to - from);
        if (!piece.empty() || !skipEmpty) pieces.emplace_back(piece);
    }
    return pieces;
}

const std::vector<int>& StarList::read() const {
    auto text = Store::get().text(key);
    if (!values.empty() && text == stored) return values;
    stored = std::move(text);
    values.clear();
    const auto pieces = EulerianString(stored, "*", false);
    if (pieces.size() > 1) { // a single number was never a list
        for (const auto& piece : pieces) values.push_back(std::atoi(piece.c_str()));
    }
    if (int(values.size()) < count) values.resize(count);
    return values;
}

void StarList::write(const std::vector<int>& all) {
    std::string text;
    for (const int value : all) text += (text.empty() ? "" : "*") + std::to_string(value);
    Store::get().set(key, std::move(text));
}

int StarList::get(int index) const {
    const auto& all = read();
    return index >= 0 && index < int(all.size()) ? all[index] : 0;
}

void StarList::set(int index, int value) {
    auto all = read();
    if (index < 0 || index >= int(all.size()) || all[index] == value) return;
    all[index] = value;
    write(all);
}

void StarList::reset() {
    write(std::vector<int>(read().size()));
}
