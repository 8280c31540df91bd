// What makes sounds audible: some channels for effects, and one piece of music.
#pragma once

#include <functional>
#include <memory>
#include <string>

namespace engine::audio {

class Device {
public:
    static constexpr int channels = 32;
    static constexpr double fade = 0.2; // seconds

    virtual ~Device() = default;
    /// At full volume. False when the file can't be played. When that shows only later, as it is being read, calls
    /// `fails`.
    virtual bool start(int channel, const std::string& path, bool loop, std::function<void()> fails) = 0;
    virtual bool busy(int channel) const = 0;
    /// Fades, as a sudden end clicks; until then the channel is busy.
    virtual void stop(int channel) = 0;
    virtual void setVolume(int channel, float volume) = 0;
    virtual bool startMusic(const std::string& path) = 0;
    virtual void stopMusic() = 0;
    virtual void pause() = 0;
    virtual void resume() = 0;
};

/// Heard by nobody; an effect lasts a second of play.
std::unique_ptr<Device> silence();
/// Through SDL2_mixer; none, with a line in the log, where there is no sound.
std::unique_ptr<Device> loudspeaker();

} // namespace engine::audio
