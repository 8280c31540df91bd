// Hears what a player would, and writes it down for tools/loudest: a line for everything that changes, with its second.
#pragma once

#include <fstream>

#include "engine/audio/Device.h"

class Recorder : public engine::audio::Device {
public:
    /// A game that starts anew goes on in the same file.
    explicit Recorder(const std::string& file);

    bool start(int channel, const std::string& path, bool loop, std::function<void()> fails) override;
    bool busy(int channel) const override { return silence->busy(channel); }
    void stop(int channel) override;
    void setVolume(int channel, float volume) override;
    bool startMusic(const std::string& path) override;
    void stopMusic() override;
    void pause() override {}
    void resume() override {}

private:
    std::ostream& line(const char* what);

    std::unique_ptr<Device> silence = engine::audio::silence();
    std::ofstream out;
};
