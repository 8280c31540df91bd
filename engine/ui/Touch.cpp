#include "engine/ui/Touch.h"

#include "engine/core/Node.h"

namespace engine {

Touches& Touches::get() {
    static Touches one;
    return one;
}
void Touches::cancelAll() {}
void Touches::tell(Node*, bool) {}

} // namespace engine
