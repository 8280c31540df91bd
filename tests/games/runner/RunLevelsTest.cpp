// The game's own levels.
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/files/Files.h"
#include "games/runner/model/RunPlayer.h"

namespace {

using Panda = Run; // every test has a Run of its own

struct RunLevelsTest : testing::TestWithParam<int> {
    static void SetUpTestSuite() { engine::files::setRoot(std::filesystem::current_path() / "build/resources"); }
    static void TearDownTestSuite() { engine::files::setRoot({}); }
};

TEST_P(RunLevelsTest, SomebodyWhoActsInTimeReachesTheFlag) {
    Panda run(RunLevel::read(GetParam()));
    RunPlayer player({}, 1);
    while (!run.over() && run.time < 100) {
        player.play(run);
        for (int i = 0; i < RunPlayer::stepsAFrame; i++) run.moveOn();
    }
    EXPECT_EQ(run.state, Panda::finished) << "fell at column " << int(run.at()) / 48;
    EXPECT_GT(run.bananas, 100);
}

INSTANTIATE_TEST_SUITE_P(All, RunLevelsTest, testing::Range(1, RunLevel::count + 1));

TEST_F(RunLevelsTest, EveryPhonePlaysTheSameRun) {
    const RunLevel level = RunLevel::read(8);
    std::vector<RunPlayer::Act> acts; // thirty a second
    Panda leads(level);
    for (RunPlayer player({}, 1); !leads.over() && acts.size() < 30 * 30;) {
        acts.push_back(player.next(leads));
        RunPlayer::act(leads, acts.back());
        leads.pass(1 / 30.f);
    }
    EXPECT_GT(leads.at(), 10'000);
    for (const int frames : {60, 90, 120, 240}) {
        Panda run(level);
        for (size_t frame = 0; frame < acts.size() * size_t(frames) / 30; frame++) {
            if (frame % size_t(frames / 30) == 0) RunPlayer::act(run, acts[frame * 30 / size_t(frames)]);
            run.pass(1 / float(frames));
        }
        EXPECT_EQ(run.scroll, leads.scroll) << frames;
        EXPECT_EQ(run.x, leads.x) << frames;
        EXPECT_EQ(run.y, leads.y) << frames;
        EXPECT_EQ(run.bananas, leads.bananas) << frames;
    }
}

} // namespace
