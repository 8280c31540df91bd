#include "engine/store/Store.h"

namespace engine {

struct Store::File {};
Store::Store() = default;
Store::~Store() = default;
Store& Store::get() {
    static Store one;
    return one;
}
void Store::commit() {}

} // namespace engine
