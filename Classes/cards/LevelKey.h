// Level files are scrambled, so that nobody reads ahead in them. tools/make/levels.js takes the key from here.
#pragma once

#include <string>

inline constexpr char levelKey[] = "marigoldUnderTheOldStoneBridge";
static_assert(sizeof levelKey == 30 + 1);

/// There and back.
inline std::string scrambled(std::string bytes) {
    for (size_t i = 0; i < bytes.size(); i++) bytes[i] ^= levelKey[i % 30];
    return bytes;
}
