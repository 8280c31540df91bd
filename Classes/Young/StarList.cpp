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
    const auto& all = Store::get().all();
    const auto found = all.find(key);
    const auto* text = found == all.end() ? nullptr : std::get_if<std::string>(&found->second);
    if (!values.empty() && (text ? *text == stored : stored.empty())) return values;
    stored = text ? *text : "";
    values.clear();
    const auto pieces = EulerianString(stored, "*", false);
    if (pieces.size() > 1) { // a single number was never a list
        for (const auto& piece : pieces)
            values.push_back(bring(values.size(), std::strtoll(piece.c_str(), nullptr, 10)));
    }
    while (values.size() < limits.size()) values.push_back(bring(values.size(), 0));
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

void StarList::set(int index, long long value) {
    auto all = read();
    if (index < 0 || index >= int(all.size())) return;
    const int now = bring(size_t(index), value);
    if (all[index] == now) return;
    all[index] = now;
    write(all);
}

void StarList::reset() {
    auto all = read();
    for (size_t i = 0; i < all.size(); i++) all[i] = bring(i, 0);
    write(all);
}
