#include "engine/audio/Audio.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <set>

#include "engine/audio/Device.h"
#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "engine/files/Files.h"

using namespace engine;

/// Twice: silently, and on a device that nobody hears.
struct AudioTest : testing::TestWithParam<bool> {
    std::filesystem::path folder = testing::TempDir() + "audio" + std::to_string(getpid());
    std::string logged;

    AudioTest() {
        std::filesystem::create_directories(folder);
        files::setRoot(folder);
        // A tenth of a second of nothing: 8 bits, 8,000 Hz, one channel.
        const unsigned char header[] = {'R', 'I', 'F', 'F', 0x44, 3, 0,   0,   'W', 'A',  'V',  'E', 'f', 'm',  't',
                                        ' ', 16,  0,   0,   0,    1, 0,   1,   0,   0x40, 0x1f, 0,   0,   0x40, 0x1f,
                                        0,   0,   1,   0,   8,    0, 'd', 'a', 't', 'a',  0x20, 3,   0,   0};
        std::ofstream(folder / "click.wav", std::ios::binary)
            << std::string(reinterpret_cast<const char*>(header), sizeof header) << std::string(800, '\x80');
        std::ofstream(folder / "broken.wav") << "no sound";
        setLogListener([this](const std::string& line) { logged += line + "\n"; });
        if (GetParam()) {
            setenv("SDL_AUDIODRIVER", "dummy", 1);
            EXPECT_TRUE(audio::open());
        }
        audio::heard();
    }
    ~AudioTest() override {
        audio::stopAll();
        audio::close();
        setLogListener({});
        files::setRoot({});
        std::filesystem::remove_all(folder);
    }
    static void waitFor(const std::function<bool()>& what) {
        for (int i = 0; i < 300 && !what(); i++) {
            usleep(10000);
            Stage::get().frame(0.01f);
        }
        EXPECT_TRUE(what());
    }
};
INSTANTIATE_TEST_SUITE_P(Device, AudioTest, testing::Bool());

TEST_P(AudioTest, TheSameEffectTwiceAtOnceAndEachStopsAlone) {
    const int first = audio::play("click.wav", true), second = audio::play("click.wav", true);
    EXPECT_NE(first, second);
    audio::stop(first);
    audio::stop(-1);
    EXPECT_FALSE(audio::playing(first));
    EXPECT_TRUE(audio::playing(second));
    EXPECT_FALSE(audio::playing(-1));
    EXPECT_EQ(audio::heard(), "click.wav\nclick.wav\n");
    EXPECT_EQ(audio::heard(), "");
}

TEST_P(AudioTest, AnEffectEndsByItself) {
    const int once = audio::play("click.wav"), loop = audio::play("click.wav", true);
    waitFor([&] { return !audio::playing(once); });
    EXPECT_TRUE(audio::playing(loop));
}

TEST_P(AudioTest, MoreThanTheEarCanTellIsLeftOut) {
    int last = 0;
    for (int i = 0; i < 100; i++) last = audio::play("click.wav", true);
    EXPECT_EQ(last, -1);
    audio::stopAll();
    EXPECT_GT(audio::play("click.wav"), 0);
}

TEST_P(AudioTest, TheSameMusicGoesOn) {
    audio::playMusic("click.wav");
    audio::playMusic("click.wav");
    EXPECT_TRUE(audio::musicPlays());
    EXPECT_EQ(audio::heard(), "click.wav\n");
    audio::stopMusic();
    EXPECT_FALSE(audio::musicPlays());
}

TEST_P(AudioTest, WhatCannotBePlayedIsLoggedOnce) {
    const std::string missing = GetParam() ? "lost.wav" : "missing.wav";
    for (int i = 0; i < 2; i++) {
        EXPECT_EQ(audio::play(missing), -1);
        audio::playMusic(missing);
    }
    EXPECT_EQ(logged, "sound: " + missing + " is missing\n");
    logged.clear();
    if (!GetParam()) return; // silence doesn't look into files
    const int broken = audio::play("broken.wav");
    waitFor([&] { return !audio::playing(broken); });
    for (int i = 0; i < 2; i++) {
        audio::playMusic("broken.wav");
        EXPECT_EQ(audio::play("broken.wav"), -1);
    }
    EXPECT_EQ(logged, "sound: broken.wav can't be played\n");
    EXPECT_FALSE(audio::musicPlays());
}

TEST_P(AudioTest, WhatStartsTogetherIsHeardAsOne) {
    const int first = audio::play("click.wav");
    Stage::get().frame(0.03f);
    EXPECT_EQ(audio::play("click.wav"), first);
    Stage::get().frame(0.02f);
    EXPECT_NE(audio::play("click.wav"), first);
    EXPECT_EQ(audio::heard(), "click.wav\nclick.wav\n");
    audio::stopAll();
    EXPECT_GT(audio::play("click.wav"), first); // what was stopped says nothing any more
}

TEST_P(AudioTest, OfSkippedTimeOnlyTheLastSoundIsHeardAndLoopsGoOn) {
    for (const char* name : {"tick.wav", "coin.wav", "prize.wav"})
        std::filesystem::copy_file(folder / "click.wav", folder / name);
    const int before = audio::play("tick.wav"), loop = audio::play("click.wav", true);
    int stopped = 0;
    audio::skip([&] {
        audio::play("coin.wav");
        audio::skip([] { audio::play("prize.wav"); });
    });
    audio::skip([&] {
        stopped = audio::play("coin.wav");
        audio::stop(stopped);
    });
    EXPECT_EQ(audio::heard(), "tick.wav\nclick.wav\nprize.wav\n");
    EXPECT_FALSE(audio::playing(before));
    EXPECT_TRUE(audio::playing(loop));
}

/// Remembers what would be heard.
struct Ears : audio::Device {
    std::vector<std::string>& takes;
    explicit Ears(std::vector<std::string>& t) : takes(t) {}

    bool start(int, const std::string& path, bool, std::function<void()>) override {
        takes.push_back(std::filesystem::path(path).filename());
        return true;
    }
    bool busy(int) const override { return false; }
    void stop(int) override {}
    void setVolume(int, float) override {}
    bool startMusic(const std::string&) override { return true; }
    void stopMusic() override {}
    void pause() override {}
    void resume() override {}
};

struct Heard : AudioTest {
    std::vector<std::string> takes;
    Heard() { audio::open(std::make_unique<Ears>(takes)); }
};
INSTANTIATE_TEST_SUITE_P(Device, Heard, testing::Values(false));

TEST_P(Heard, NoTakeFollowsItself) {
    for (const char* name : {"card.wav", "card_2.wav", "card_3.wav"}) std::ofstream(folder / name) << "one";
    for (int i = 0; i < 60; i++) audio::play("card.wav");
    EXPECT_EQ(std::ranges::adjacent_find(takes), takes.end());
    EXPECT_EQ(std::set(takes.begin(), takes.end()).size(), 3u);
}
