#include "shell/Names.h"

namespace {

constexpr int names = 7300, longest = 64;

// As tools/make/names.js has enciphered it; readable from the first use on.
unsigned char table[names * longest] = {
#include "made/NameTable.inc"
};

const char* plainTable() {
    static const char* plain = [] {
        for (int i = 0; i < names * longest; i++) table[i] ^= (i * 73 + i / longest * 31 + 0x5a) & 0xff;
        return reinterpret_cast<const char*>(table);
    }();
    return plain;
}

} // namespace

std::string PrecedenceEncStringEatId(int number) {
    return number >= 0 && number < names ? plainTable() + number * longest : "";
}
