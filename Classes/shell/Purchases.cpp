#include "shell/Purchases.h"

#include <string>

#include "Young/Settings.h"
#include "engine/core/Stage.h"
#include "engine/store/Store.h"
#include "shell/Bridge.h"
#include "shell/Feature.h"
#include "shell/Promise.h"
#include "shell/Thumb.h"

namespace {
std::string key(int product) {
    return "item_bought" + std::to_string(product);
}
StoredNumber waiting(int product) {
    return StoredNumber(key(product));
}

std::string orderKey(int product) {
    return "ordered" + std::to_string(product);
}

void writeOrder(const Product& product) {
    writeDown(orderKey(product.number), {product.note, product.goods});
}

/// The shop of the phone takes a moment to come up.
bool isSecondTap() {
    constexpr double comesUp = 1;
    static double last = -comesUp;
    const double now = engine::Stage::get().time();
    if (now - last < comesUp) return true;
    last = now;
    return false;
}
} // namespace

void order(const Product& product) {
    if (features::isOver(product) || Thumb::tooSoon() || isSecondTap()) return;
    writeOrder(product);
    MacaoMesseageToAndroid(messages::purchase + product.number);
}

// It stays written down: the same order may be reported twice.
Product asOrdered(const Product& row) {
    const auto order = writtenDown(orderKey(row.number));
    if (!order) return row;
    return {row.number, order->goods.empty() ? row.goods : order->goods, order->note};
}

void orderHolds(const Product& product) {
    if (asOrdered({product.number}).note == product.note) writeOrder(product);
}

void ModuleItemBought(int product, bool add) {
    if (add)
        engine::Store::get().bring(key(product), 1);
    else
        waiting(product).change(-1);
}

bool isItemChant(int product) {
    return waiting(product).get() > 0;
}
