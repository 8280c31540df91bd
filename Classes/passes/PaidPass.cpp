#include "passes/PaidPass.h"

#include <string>

#include "Young/Settings.h"

namespace {

StoredNumber next(int product) {
    return StoredNumber("pass_next" + std::to_string(product), 0, {0, 1});
}

} // namespace

void paidPass::paid(int product, int left) {
    if (holdsForNext(left)) next(product).set(1);
}

bool paidPass::waits(int product) {
    return next(product).get();
}

int paidPass::opens(int first, int last) {
    for (int product = first; product <= last; product++) {
        if (!waits(product)) continue;
        next(product).set(0);
        return product;
    }
    return 0;
}
