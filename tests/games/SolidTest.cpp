#include "events/board/Solid.h"

#include <gtest/gtest.h>

namespace {

TEST(SolidTest, TheNumberThatWasDrawnLiesOnTopAndUpright) {
    for (const int faces : {6, 8}) {
        const Solid& die = Solid::with(faces);
        ASSERT_EQ(int(die.faces.size()), faces);
        EXPECT_EQ(int(die.edges.size()), 12);
        for (int face = 1; face <= faces; face++) {
            const Turn turned = die.toTop(face, 0);
            const auto& top = die.faces[size_t(face - 1)];
            const auto& below = die.faces[size_t(faces - face)];
            EXPECT_NEAR(turned(top.out).y, 1, 1e-5f) << face;
            EXPECT_NEAR(turned(below.out).y, -1, 1e-5f) << face;
            EXPECT_NEAR(turned(top.up).z, -1, 1e-5f) << face;     // away from the player
            EXPECT_NEAR(turned(top.right()).x, 1, 1e-5f) << face; // not mirrored
        }
    }
}

} // namespace
