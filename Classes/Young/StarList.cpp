#include "Young/StarList.h"

#include <algorithm>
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

StarList::StarList(const char* storedUnder, const std::vector<StarEntry>& described) : key(storedUnder) {
    for (const StarEntry& entry : described) entries.insert(entries.end(), size_t(entry.times), entry);
}

int StarList::bring(size_t index, long long value) const {
    const Limits limits = index < entries.size() ? Limits{entries[index].least, entries[index].most} : unlimited;
    return limits.bring(value);
}

const std::vector<int>& StarList::read() const {
    const auto& all = Store::get().all();
    const auto found = all.find(key);
    const auto* text = found == all.end() ? nullptr : std::get_if<std::string>(&found->second);
    if (!values.empty() && (text ? *text == stored : stored.empty())) return values;
    stored = text ? *text : "";
    values.clear();
    const auto pieces = EulerianString(stored, "*", false);
    if (pieces.size() > 1) // a single number was never a list
        for (const auto& piece : pieces)
            values.push_back(bring(values.size(), std::strtoll(piece.c_str(), nullptr, 10)));
    while (values.size() < entries.size()) values.push_back(entries[values.size()].first);
    return values;
}

void StarList::write(const std::vector<int>& all) {
    std::string text;
    for (const int value : all) text += (text.empty() ? "" : "*") + std::to_string(value);
    Store::get().set(key, std::move(text));
}

int StarList::get(int index) const {
    const auto& all = read();
    return index >= 0 && index < int(all.size()) ? all[size_t(index)] : 0;
}

void StarList::set(int index, long long value) {
    auto all = read();
    if (index < 0 || index >= int(all.size())) return;
    const int now = bring(size_t(index), value);
    if (all[size_t(index)] == now) return;
    all[size_t(index)] = now;
    write(all);
}

void StarList::reset() {
    auto all = read();
    for (size_t i = 0; i < all.size(); i++) {
        if (i >= entries.size())
            all[i] = 0;
        else if (!entries[i].stays)
            all[i] = entries[i].first;
    }
    write(all);
}
