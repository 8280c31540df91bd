// Where every test program begins.
#include <gtest/gtest.h>

#include <cstdlib>

#include "Young/Random.h"

/// The leak checker misreads what the graphics library keeps for each thread, and crashes. Faults are told with file
/// and line, by a program that comes with every compiler. What is read while the program loads, before its own file has
/// made it, is a fault too: another order of linking would crash there.
extern "C" const char* __asan_default_options() {
    return "intercept_tls_get_addr=0:external_symbolizer_path=/usr/bin/addr2line:"
           "check_initialization_order=1:strict_init_order=1";
}

/// Debian 13's graphics library lets a little go.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libgallium\n";
}

int main(int count, char** words) {
    setenv("DBUS_SESSION_BUS_ADDRESS", "disabled:", 1); // whatever desktop they run on, they leave it alone
    chance::seed(1);                                    // the same each time: what went wrong once goes wrong again
    testing::InitGoogleTest(&count, words);
    return RUN_ALL_TESTS();
}
