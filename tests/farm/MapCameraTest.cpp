#include "farm/map/MapCamera.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

constexpr Seconds frame = 1 / 60.f;

struct MapCameraTest : testing::Test {
    MapCamera camera{{1280, 720}};

    void finger(int number, void (MapCamera::*does)(const Touch&), Point at) { (camera.*does)({number, at, at, at}); }
    /// One finger goes this far in each frame.
    void dragBy(Point step, int frames) {
        Point at{640, 360};
        finger(0, &MapCamera::press, at);
        for (int i = 0; i < frames; i++) {
            finger(0, &MapCamera::drag, at += step);
            camera.step(frame);
        }
    }
};

TEST_F(MapCameraTest, NeverShowsWhatLiesBeyondTheLand) {
    for (MapCamera any : {camera, MapCamera{{1080, 720}, 45}}) {
        for (const Point corner : {Point{9000, 9000}, {-9000, 9000}, {9000, -9000}, {-9000, -9000}}) {
            for (const float zoom : {any.whole(), any.smallest(), MapCamera::largest}) {
                any.look(corner, zoom);
                const Rect seen = any.seen();
                EXPECT_GE(seen.x, -MapCamera::land.width / 2 - 0.1f);
                EXPECT_GE(seen.y, -MapCamera::land.height / 2 - 0.1f);
                EXPECT_LE(seen.x + seen.width, MapCamera::land.width / 2 + 0.1f);
                EXPECT_LE(seen.y + seen.height, MapCamera::land.height / 2 + 0.1f);
            }
        }
    }
}

TEST_F(MapCameraTest, AFlingGlidesToAStop) {
    dragBy({-20, 0}, 20);
    const float dragged = camera.at().x;
    finger(0, &MapCamera::release, {});
    int frames = 0;
    while (camera.step(frame)) frames++;
    EXPECT_NEAR(frames, 104, 6); // 20 points of the screen are 24 of the land
    EXPECT_NEAR(camera.at().x - dragged, 20 / camera.zoom() * 20, 30);
}

TEST_F(MapCameraTest, AFingerThatRestsBeforeItLetsGoFlingsNothing) {
    dragBy({-20, 0}, 20);
    for (int i = 0; i < 12; i++) camera.step(frame);
    finger(0, &MapCamera::release, {});
    const Point there = camera.at();
    for (int i = 0; i < 60; i++) camera.step(frame);
    EXPECT_NEAR(camera.at().x, there.x, 1);
}

TEST_F(MapCameraTest, TheLandStaysUnderTwoFingers) {
    const auto landAt = [&](Point p) { return camera.at() + (p - Point{640, 360}) * (1 / camera.zoom()); };
    const Point held = landAt({500, 360});
    finger(0, &MapCamera::press, {400, 360});
    finger(1, &MapCamera::press, {600, 360});
    finger(0, &MapCamera::drag, {390, 360});
    finger(1, &MapCamera::drag, {630, 360});
    EXPECT_NEAR(camera.zoom(), camera.smallest() * 1.2f, 0.01f);
    EXPECT_NEAR(landAt({510, 360}).x, held.x, 1);
    for (int i = 0; i < 30; i++) finger(1, &MapCamera::drag, {630 + 20.f * float(i), 360});
    EXPECT_FLOAT_EQ(camera.zoom(), MapCamera::largest);
}

TEST_F(MapCameraTest, WhicheverFingerEndsTheOtherOneGoesOn) {
    finger(3, &MapCamera::press, {400, 360});
    finger(7, &MapCamera::press, {600, 360});
    finger(3, &MapCamera::release, {400, 360});
    EXPECT_TRUE(camera.held());
    finger(7, &MapCamera::drag, {500, 360});
    EXPECT_NEAR(camera.at().x, 100 / camera.zoom(), 1);
    finger(7, &MapCamera::release, {500, 360});
    finger(7, &MapCamera::release, {500, 360});
    EXPECT_FALSE(camera.held());
}

TEST_F(MapCameraTest, AJourneyArrivesUnlessAFingerEndsIt) {
    camera.travel({500, 0}, 1, 1);
    for (int i = 0; i < 70; i++) camera.step(frame);
    EXPECT_NEAR(camera.at().x, 500, 1);
    EXPECT_FLOAT_EQ(camera.zoom(), 1);
    camera.travel({-500, 0}, 0, 1);
    camera.step(frame);
    finger(0, &MapCamera::press, {400, 360});
    for (int i = 0; i < 70; i++) camera.step(frame);
    EXPECT_FALSE(camera.travels());
    EXPECT_GT(camera.at().x, 400);
}

} // namespace
