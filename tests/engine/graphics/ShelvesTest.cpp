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

    // What has gone leaves room for its like, and in the end the whole page is free.
    for (size_t i = 0; i < boxes.size(); i += 2)
        page.release({boxes[i].left, boxes[i].top}, boxes[i].right - boxes[i].left);
    for (size_t i = 0; i < boxes.size(); i += 2) {
        const int across = boxes[i].right - boxes[i].left;
        const auto at = page.reserve(across, boxes[i].bottom - boxes[i].top);
        ASSERT_TRUE(at) << i;
        boxes[i] = {at->x, at->y, at->x + across, 0};
    }
    for (const Box& box : boxes) page.release({box.left, box.top}, box.right - box.left);
    EXPECT_TRUE(page.reserve(width, height));
}
