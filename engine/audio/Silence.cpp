#include <algorithm>
#include <array>

#include "engine/audio/Device.h"
#include "engine/core/Action.h"
#include "engine/core/Stage.h"

namespace engine::audio {

namespace {

class Silence : public Device {
public:
    bool start(int channel, const std::string&, bool loop, std::function<void()>) override {
        ends[size_t(channel)] = Stage::get().time() + (loop ? Action::endless : 1);
        return true;
    }
    bool busy(int channel) const override { return Stage::get().time() < ends[size_t(channel)]; }
    void stop(int channel) override {
        ends[size_t(channel)] = std::min(ends[size_t(channel)], Stage::get().time() + fade);
    }
    void setVolume(int, float) override {}
    bool startMusic(const std::string&) override { return true; }
    void stopMusic() override {}
    void pause() override {}
    void resume() override {}

private:
    std::array<double, channels> ends{};
};

} // namespace

std::unique_ptr<Device> silence() {
    return std::make_unique<Silence>();
}

} // namespace engine::audio
