#include "Young/Settings.h"

#include "engine/store/Store.h"

using engine::Store;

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
