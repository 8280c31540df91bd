#include "engine/graphics/Shelves.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(ShelvesTest, BoxesStandApartAndCloseTogether) {
    constexpr int width = 1024, height = 512;
    Shelves page(width, height);
    struct Box {
        int left, top, right, bottom;
    };
    std::vector<Box> boxes;
    int area = 0;
    for (int i = 0; i < 300; i++) {
        const int across = 12 + i * 37 % 190, down = 12 + i * 53 % 140;
        const auto at = page.reserve(across, down);
        if (!at) continue; // a smaller one may still find room
        const Box box{at->x, at->y, at->x + across, at->y + down};
        EXPECT_TRUE(box.left >= 0 && box.top >= 0 && box.right <= width && box.bottom <= height);
        for (const Box& other : boxes) {
            EXPECT_TRUE(box.right <= other.left || other.right <= box.left || box.bottom <= other.top ||
                        other.bottom <= box.top);
        }
        boxes.push_back(box);
        area += across * down;
    }
    EXPECT_GT(area, width * height * 7 / 10);
    EXPECT_FALSE(page.reserve(width + 1, 1));
    page.clear();
    EXPECT_TRUE(page.reserve(width, height));
}
