// What tests/drive can say of the card table.
#include "Young/DriverHooks.h"
#include "cards/model/Describe.h"
#include "cards/table/CardTableLayer.h"

namespace {

const DriverHook table("table", "", "the card level: waste, stock, and what lies on the table", [](const auto&) {
    const LayerCardTable* const layer = LayerCardTable::getInstance();
    if (!layer) throw std::runtime_error("no level is played");
    return describe(layer->rules());
});

} // namespace
