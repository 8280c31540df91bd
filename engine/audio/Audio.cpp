#include "engine/audio/Audio.h"

#include <array>
#include <set>
#include <vector>

#include "engine/audio/Device.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"

namespace engine::audio {

namespace {

struct Sounds {
    std::unique_ptr<Device> device = silence();
    std::array<int, Device::channels> ids{}; // what each channel plays, or has played last
    int lastId = 0;
    std::string music;
    std::vector<std::string> heard;
    std::set<std::string, std::less<>> reported;

    int channelOf(int id) const {
        for (int i = 0; i < Device::channels && id > 0; i++) {
            if (ids[size_t(i)] == id && device->busy(i)) return i;
        }
        return -1;
    }
    int freeChannel() const {
        for (int i = 0; i < Device::channels; i++) {
            if (!device->busy(i)) return i;
        }
        return -1;
    }
    void note(std::string_view file) {
        constexpr size_t most = 1000; // in a game where nobody asks
        if (heard.size() == most) heard.erase(heard.begin(), heard.begin() + most / 2);
        heard.emplace_back(file);
    }
    /// The path to play; where there is none the log says so, once.
    std::string find(std::string_view file) {
        const std::string path = files::find(file);
        if (path.empty()) report(file, "is missing");
        return path;
    }
    void report(std::string_view file, const char* wrong) {
        if (reported.emplace(file).second) log("sound: %s %s", std::string(file).c_str(), wrong);
    }
};

Sounds& sounds() {
    static Sounds one;
    return one;
}

} // namespace

bool open() {
    auto device = loudspeaker();
    if (!device) return false;
    sounds().device = std::move(device);
    return true;
}

void close() {
    stopMusic();
    sounds().device = silence();
}

int play(std::string_view file, bool loop, float volume) {
    auto& s = sounds();
    const std::string path = s.find(file);
    const int channel = s.freeChannel();
    if (path.empty() || channel < 0) return -1;
    const auto fails = [name = std::string(file)] { sounds().report(name, "can't be played"); };
    if (!s.device->start(channel, path, loop, volume, fails)) return -1;
    s.note(file);
    return s.ids[size_t(channel)] = ++s.lastId;
}

void stop(int id) {
    if (const int channel = sounds().channelOf(id); channel >= 0) sounds().device->stop(channel);
}

bool playing(int id) {
    return sounds().channelOf(id) >= 0;
}

void setVolume(int id, float volume) {
    if (const int channel = sounds().channelOf(id); channel >= 0) sounds().device->setVolume(channel, volume);
}

void stopAll() {
    for (int i = 0; i < Device::channels; i++) sounds().device->stop(i);
}

void playMusic(std::string_view file, float volume) {
    auto& s = sounds();
    s.device->setMusicVolume(volume);
    if (s.music == file) return;
    stopMusic();
    const std::string path = s.find(file);
    if (path.empty()) return;
    if (!s.device->startMusic(path)) return s.report(file, "can't be played");
    s.music = file;
    s.note(file);
}

void stopMusic() {
    sounds().device->stopMusic();
    sounds().music.clear();
}

bool musicPlays() {
    return !sounds().music.empty();
}

void pauseAll() {
    sounds().device->pause();
}

void resumeAll() {
    sounds().device->resume();
}

std::string heard() {
    std::string lines;
    for (const auto& file : sounds().heard) lines += file + "\n";
    sounds().heard.clear();
    return lines;
}

} // namespace engine::audio
