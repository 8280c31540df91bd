#include "Young/Random.h"

namespace chance {

std::mt19937& generator() {
    static std::mt19937 one{std::random_device{}()};
    return one;
}

void seed(uint32_t s) {
    generator().seed(s);
}

int number() {
    return int(generator()() & 0x7fffffff);
}

int below(int n) {
    return n < 2 ? 0 : int(generator()() % uint32_t(n));
}

bool percent(int p) {
    return below(100) < p;
}

} // namespace chance
