#include "Young/StarList.h"

#include <cassert>
#include <charconv>
#include <cstdlib>

#include "engine/store/Store.h"

using engine::Store;

namespace {

/// Null where no text is stored.
const std::string* textUnder(std::string_view key) {
    const auto& all = Store::get().all();
    const auto found = all.find(key);
    return found == all.end() ? nullptr : std::get_if<std::string>(&found->second);
}

/// What is no number is 0.
template <class Bring>
std::vector<int> numbersOf(const std::string& text, const Bring& bring) {
    std::vector<int> numbers;
    for (size_t from = 0, star; !text.empty(); from = star + 1) {
        numbers.push_back(bring(numbers.size(), std::strtoll(text.c_str() + from, nullptr, 10)));
        star = text.find('*', from);
        if (star == std::string::npos) break;
    }
    return numbers;
}

std::string textOf(std::span<const int> numbers) {
    constexpr size_t longest = 12; // with its star
    std::string text(numbers.size() * longest, '*');
    char* end = text.data();
    for (const int number : numbers) end = std::to_chars(end, end + longest, number).ptr + 1;
    text.resize(numbers.empty() ? 0 : size_t(end - text.data()) - 1);
    return text;
}

int bringInto(const StarEntry& entry, long long value) {
    return Limits{entry.least, entry.most}.bring(value);
}

} // namespace

std::vector<std::string> EulerianString(std::string_view text, std::string_view separators, bool skipEmpty) {
    std::vector<std::string> pieces;
    for (size_t from = 0, to; from != std::string_view::npos; from = to == std::string_view::npos ? to : to + 1) {
        to = text.find_first_of(separators, from);
        const auto piece = text.substr(from, to == std::string_view::npos ? to : to - from);
        if (!piece.empty() || !skipEmpty) pieces.emplace_back(piece);
    }
    return pieces;
}

// ---- a list

StarList::StarList(const char* storedUnder, const std::vector<StarEntry>& described) : key(storedUnder) {
    for (const StarEntry& entry : described) add(entry);
}

int StarList::add(const StarEntry& entry) {
    assert((entry.at < 0 || size_t(entry.at) >= entries.size()) && "another number stands there");
    if (entry.at > int(entries.size())) entries.resize(size_t(entry.at));
    const size_t place = entries.size();
    entries.insert(entries.end(), size_t(entry.times), entry);
    values.clear();
    return int(place);
}

int StarList::bring(size_t index, long long value) const {
    return index < entries.size() ? bringInto(entries[index], value) : unlimited.bring(value);
}

std::vector<int>& StarList::read() const {
    const std::string* text = textUnder(key);
    if (!values.empty() && (text ? *text == stored : stored.empty())) return values;
    stored = text ? *text : "";
    values = numbersOf(stored, [this](size_t index, long long value) { return bring(index, value); });
    if (values.size() == 1 && entries.size() > 1) values.clear(); // a single number was never a list
    while (values.size() < entries.size()) values.push_back(entries[values.size()].first);
    return values;
}

void StarList::write() {
    stored = textOf(values);
    Store::get().set(key, stored);
}

int StarList::get(int index) const {
    const auto& all = read();
    return index >= 0 && index < int(all.size()) ? all[size_t(index)] : 0;
}

void StarList::set(int index, long long value) {
    const int one = unlimited.bring(value);
    setRow(index, {&one, 1});
}

std::vector<int> StarList::row(int index, int count) const {
    const auto& all = read();
    const auto from = all.begin() + std::clamp<std::ptrdiff_t>(index, 0, all.size());
    return {from, from + std::clamp<std::ptrdiff_t>(count, 0, all.end() - from)};
}

void StarList::setRow(int index, std::span<const int> row) {
    auto& all = read();
    bool changed = false;
    for (size_t i = 0; i < row.size(); i++) {
        const size_t place = size_t(index) + i;
        if (index < 0 || place >= all.size()) break;
        const int now = bring(place, row[i]);
        changed |= all[place] != now;
        all[place] = now;
    }
    if (changed) write();
}

void StarList::reset() {
    auto& all = read();
    for (size_t i = 0; i < all.size(); i++) {
        if (i >= entries.size())
            all[i] = 0;
        else if (!entries[i].stays)
            all[i] = entries[i].first;
    }
    write();
}

void StarList::reset(int index, int count) {
    std::vector<int> anew;
    for (int i = index; i < index + count; i++) anew.push_back(entries[size_t(i)].first);
    setRow(index, anew);
}

// ---- records

std::vector<int> StarTable::read() const {
    const size_t width = columns.size();
    const std::string* text = textUnder(key);
    const auto bring = [&](size_t i, long long value) { return bringInto(columns[i % width], value); };
    auto numbers = text ? numbersOf(*text, bring) : std::vector<int>();
    const size_t stands = numbers.size() / width * width; // half a record is none
    numbers.resize(width * size_t(rows.bring((long long)(stands / width))));
    for (size_t i = stands; i < numbers.size(); i++) numbers[i] = columns[i % width].first;
    return numbers;
}

void StarTable::write(std::span<const int> numbers) const {
    std::vector<int> all(numbers.begin(), numbers.end());
    for (size_t i = 0; i < all.size(); i++) all[i] = bringInto(columns[i % columns.size()], all[i]);
    Store::get().set(key, textOf(all));
}
