#include "shell/Promise.h"

#include <algorithm>
#include <charconv>

#include "Young/StarList.h"
#include "engine/store/Store.h"

using engine::Store;

void writeDown(const std::string& key, const Promise& promise) {
    std::string text = std::to_string(promise.note);
    for (const auto& [item, count] : promise.goods)
        text += "*" + std::to_string(int(item)) + "*" + std::to_string(count);
    Store::get().set(key, std::move(text));
}

std::optional<Promise> writtenDown(const std::string& key) {
    std::vector<int> numbers;
    for (const std::string& piece : EulerianString(Store::get().text(key), "*", false)) {
        const char* const end = piece.data() + piece.size();
        if (const auto read = std::from_chars(piece.data(), end, numbers.emplace_back());
            read.ec != std::errc() || read.ptr != end)
            return {};
    }
    if (numbers.size() % 2 == 0) return {};
    Promise promise{numbers[0], {}};
    for (size_t i = 1; i < numbers.size(); i += 2) {
        if (numbers[i] < 0 || numbers[i] >= item::count) return {};
        promise.goods.push_back({GameItem(numbers[i]), std::clamp(numbers[i + 1], 0, Item::most)});
    }
    return promise;
}
