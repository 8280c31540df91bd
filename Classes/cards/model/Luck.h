// The table's own chance: with the same seed and the same taps, a game goes the same way again.
#pragma once

#include <random>
#include <utility>
#include <vector>

class Luck {
public:
    explicit Luck(unsigned seed) : generator(seed) {}

    /// 0 to n - 1; 0 when n is below 2.
    int below(int n) { return n < 2 ? 0 : int(generator() % unsigned(n)); }
    bool percent(int p) { return below(100) < p; }
    void shuffle(std::vector<int>& list) {
        for (size_t n = list.size(); n > 1; n--) std::swap(list[n - 1], list[size_t(below(int(n)))]);
    }

private:
    std::mt19937 generator;
};
