#include "shell/Purchases.h"

#include <string>

#include "Young/Settings.h"
#include "engine/store/Store.h"

namespace {
std::string key(int product) {
    return "item_bought" + std::to_string(product);
}
StoredNumber waiting(int product) {
    return StoredNumber(key(product));
}
} // namespace

void ModuleItemBought(int product, bool add) {
    if (add)
        engine::Store::get().bring(key(product), 1);
    else
        waiting(product).change(-1);
}

bool isItemChant(int product) {
    return waiting(product).get() > 0;
}
