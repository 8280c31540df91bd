#include "Young/Random.h"

#include <algorithm>
#include <numeric>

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

std::vector<int> GetScheme(int n, int m) {
    std::vector<int> numbers(std::max(m - 1, 0));
    std::iota(numbers.begin(), numbers.end(), 1);
    std::shuffle(numbers.begin(), numbers.end(), chance::generator());
    numbers.resize(std::clamp<size_t>(std::max(n, 0), 0, numbers.size()));
    return numbers;
}
