// Chance, for the whole game: one generator, seeded once, so that a script can play the same evening again.
#pragma once

#include <cstdint>
#include <random>
#include <vector>

namespace chance {

std::mt19937& generator();
void seed(uint32_t);

/// 0 to 2,147,483,647.
int number();
/// 0 to n - 1; 0 when n is below 2.
int below(int n);
/// True `percent` times in a hundred.
bool percent(int percent);

} // namespace chance

/// n different numbers from 1 to m - 1, in any order; all of them when there are fewer.
std::vector<int> GetScheme(int n, int m);
/// The same as chance::number.
inline int ProgressInt() {
    return chance::number();
}
