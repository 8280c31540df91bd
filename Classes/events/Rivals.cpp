#include "events/Rivals.h"

#include <array>
#include <string_view>
#include <vector>

#include "Young/Random.h"
#include "Young/StarList.h"
#include "engine/store/Store.h"

namespace {

constexpr const char* namesKey = "tournament_names";

// What a stored name is shown as. Short: they stand beside cars, too.
constexpr std::string_view firstNames[] = {
    "Ada",   "Aiko",  "Alba",  "Alma",  "Amir",   "Ana",   "Anil",  "Anouk", "Arjun", "Asha",  "Astrid",
    "Ayla",  "Bao",   "Ben",   "Bela",  "Bruno",  "Carla", "Cem",   "Chloe", "Clara", "Dana",  "Dario",
    "Diego", "Dina",  "Eero",  "Elif",  "Ella",   "Emil",  "Emma",  "Enzo",  "Esme",  "Eva",   "Farah",
    "Felix", "Finn",  "Fleur", "Gita",  "Greta",  "Hana",  "Hugo",  "Ida",   "Igor",  "Ines",  "Iris",
    "Ivan",  "Jade",  "Jana",  "Jin",   "Jonas",  "Juan",  "Julia", "Kai",   "Kofi",  "Kira",  "Lara",
    "Leila", "Lena",  "Leo",   "Lina",  "Linh",   "Luca",  "Lucy",  "Luna",  "Maja",  "Malik", "Marco",
    "Maya",  "Mei",   "Mila",  "Milo",  "Mina",   "Moana", "Nadia", "Nina",  "Noah",  "Nora",  "Nuri",
    "Olga",  "Oscar", "Otto",  "Paul",  "Pavel",  "Petra", "Pia",   "Priya", "Rafa",  "Ravi",  "Rosa",
    "Ruby",  "Sami",  "Sara",  "Sofia", "Sora",   "Suri",  "Taro",  "Tess",  "Theo",  "Thuy",  "Tilda",
    "Timo",  "Tomas", "Uma",   "Vera",  "Viktor", "Wen",   "Yara",  "Yuki",  "Yusuf", "Zara",  "Zoe"};

/// Each has another one, and keeps it.
std::string_view nameOf(const std::vector<std::string>& stored, int which) {
    constexpr size_t all = std::size(firstNames);
    std::array<bool, all> taken{};
    size_t found = 0;
    for (int i = 0; i <= which; i++) {
        found = 0;
        for (const char letter : stored[size_t(i)]) found = (found * 31 + uint8_t(letter)) % all;
        while (taken[found]) found = (found + 1) % all;
        taken[found] = true;
    }
    return firstNames[found];
}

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
    return std::string(nameOf(stored, rival));
}

void rivals::draw() {
    std::string all = anyName();
    for (int i = 1; i < count; i++) all += "*" + anyName();
    engine::Store::get().set(namesKey, std::move(all));
}
