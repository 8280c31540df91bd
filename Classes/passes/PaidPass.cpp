#include "passes/PaidPass.h"

#include <cstdlib>
#include <string>

#include "Young/Moment.h"

namespace {

StoredNumber next(int product) {
    return StoredNumber("pass_next" + std::to_string(product), 0, {0, 1});
}
StoredMoment end(int product) {
    return StoredMoment("pass_end" + std::to_string(product));
}

} // namespace

void paidPass::paid(int product, int left) {
    end(product).isIn(std::max(left, 0));
    if (holdsForNext(left)) next(product).set(1);
}

void paidPass::endsEarly(int product) {
    if (std::abs(end(product).get() - DeferAllSecs()) < EventRun::day) end(product).set(0);
}

bool paidPass::waits(int product) {
    return next(product).get();
}

int paidPass::opens(int first, int last, int left) {
    for (int product = first; product <= last; product++) {
        if (end(product).secondsLeft()) return product;
        if (!waits(product)) continue;
        next(product).set(0);
        end(product).isIn(left);
        return product;
    }
    return 0;
}
