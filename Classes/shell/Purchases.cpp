#include "shell/Purchases.h"

#include <algorithm>
#include <string>

#include "Young/Settings.h"
#include "engine/store/Store.h"

namespace {
std::string key(int product) {
    return "item_bought" + std::to_string(product);
}
} // namespace

void ModuleItemBought(int product, bool add) {
    if (add)
        engine::Store::get().bring(key(product), 1);
    else
        TombDefaultInt(key(product), std::max(EnemyDefaultInt(key(product), 0) - 1, 0));
}

bool isItemChant(int product) {
    return EnemyDefaultInt(key(product), 0) > 0;
}
