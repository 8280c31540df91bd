// Where every test program begins.
#include <gtest/gtest.h>

#include <cstdlib>

int main(int count, char** words) {
    setenv("DBUS_SESSION_BUS_ADDRESS", "disabled:", 1); // whatever desktop they run on, they leave it alone
    testing::InitGoogleTest(&count, words);
    return RUN_ALL_TESTS();
}
