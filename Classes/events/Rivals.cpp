#include "events/Rivals.h"

#include <string_view>

#include "Young/Random.h"
#include "Young/StarList.h"
#include "engine/store/Store.h"

namespace {

constexpr const char* namesKey = "tournament_names";

std::string anyName() {
    constexpr std::string_view letters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_#";
    std::string name(9, ' ');
    for (char& letter : name) letter = letters[size_t(chance::below(int(letters.size())))];
    return name;
}

} // namespace

std::string rivals::name(int rival) {
    const auto read = [] { return EulerianString(engine::Store::get().text(namesKey), "*", false); };
    auto stored = read();
    if (stored.size() < count) {
        draw();
        stored = read();
    }
    return stored[size_t(rival)];
}

void rivals::draw() {
    std::string all = anyName();
    for (int i = 1; i < count; i++) all += "*" + anyName();
    engine::Store::get().set(namesKey, std::move(all));
}
