#include "merge/screens/StorageCrate.h"

#include "merge/rules/Storage.h"
#include "shell/Find.h"

using namespace engine;
using namespace merge;

bool ItemButtonEvidence::init(const NodePtr& itsCrate, std::function<void()> whenFull) {
    crate = itsCrate;
    drawn = crate->scale().x;
    full = std::move(whenFull);
    return true;
}

bool ItemButtonEvidence::isOver(Point world) const {
    return crate->shown() && crate->covers(world);
}

void ItemButtonEvidence::hover(Point world, int) {
    if (isOver(world) == wide) return;
    wide = !wide;
    crate->stopActions();
    // Full, it shakes its head instead of opening up.
    const auto shakes = [] { return sequence({rotateTo(0.06f, 4), rotateTo(0.1f, -4), rotateTo(0.06f, 0)}); };
    crate->run(wide && storage::isFull() ? shakes()
                                         : ease(Ease::backOut, scaleTo(0.15f, wide ? 1.15f * drawn : drawn)));
}

void ItemButtonEvidence::leave() {
    if (wide) hover({-1, -1}, nowhere);
}

bool ItemButtonEvidence::take(Point world, int cell) {
    if (!isOver(world)) return false;
    if (storage::putIn(cell)) return true;
    if (storage::isFull()) full();
    return false;
}
