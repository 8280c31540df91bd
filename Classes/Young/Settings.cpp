#include "Young/Settings.h"

#include <algorithm>

#include "engine/store/Store.h"

using engine::Store;

int Limits::bring(long long number) const {
    return int(std::clamp<long long>(number, least, most));
}

int StoredNumber::get() const {
    return limits.bring(Store::get().number(key, otherwise));
}

void StoredNumber::set(long long number) const {
    Store::get().set(key, limits.bring(number));
}

int EnemyDefaultInt(std::string_view key, int otherwise) {
    return Store::get().number(key, otherwise);
}

void TombDefaultInt(std::string_view key, int value) {
    Store::get().set(key, value);
}

bool getSkiBool(std::string_view key, int otherwise) {
    return Store::get().yes(key, otherwise != 0);
}

void RussianDefaultBool(std::string_view key, bool value) {
    Store::get().set(key, value);
}
