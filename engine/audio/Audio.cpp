#include "engine/audio/Audio.h"

#include <algorithm>
#include <array>
#include <map>
#include <random>
#include <set>
#include <utility>
#include <vector>

#include "engine/audio/Device.h"
#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "engine/files/Files.h"

namespace engine::audio {

namespace {

constexpr double together = 0.04; // seconds: the ear hears one sound, only louder

/// What is known of a sound that was played.
struct Effect {
    int takes = 1, last = 0; // how many there are, and which one was played last
    double began = 0;
    int id = 0;
};

/// "click.ogg", "click_2.ogg", ...
std::string take(std::string_view file, int number) {
    const size_t dot = std::min(file.rfind('.'), file.size());
    return std::string(file.substr(0, dot)) + (number ? "_" + std::to_string(number + 1) : "") +
           std::string(file.substr(dot));
}

/// A sound that waits for the end of skipped time.
struct Waiting {
    std::string file;
    int id = 0;
};

struct Sounds {
    std::unique_ptr<Device> device = silence();
    std::map<std::string, Effect, std::less<>> effects;
    std::minstd_rand dice;                   // its own, as the game's chance is for rules
    std::array<int, Device::channels> ids{}; // what each channel plays, or has played last; 0 once stopped
    std::array<bool, Device::channels> loops{};
    int lastId = 0;
    bool skips = false;
    Waiting waiting;
    std::string music;
    std::vector<std::string> heard;
    std::set<std::string, std::less<>> reported;

    int channelOf(int id) const {
        for (int i = 0; i < Device::channels && id > 0; i++) {
            if (ids[size_t(i)] == id && device->busy(i)) return i;
        }
        return -1;
    }
    void stop(int channel) {
        device->stop(channel);
        ids[size_t(channel)] = 0;
    }
    int freeChannel() const {
        int fading = -1;
        for (int i = 0; i < Device::channels; i++) {
            if (!device->busy(i)) return i;
            if (!ids[size_t(i)]) fading = i;
        }
        return fading;
    }
    Effect& effectOf(std::string_view file) {
        const auto [found, fresh] = effects.try_emplace(std::string(file));
        Effect& effect = found->second;
        while (fresh && files::exists(take(file, effect.takes))) effect.takes++;
        return effect;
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
    open(std::move(device));
    return true;
}

void open(std::unique_ptr<Device> device) {
    sounds().device = std::move(device);
}

void close() {
    stopMusic();
    sounds().device = silence();
}

int play(std::string_view file, bool loop) {
    auto& s = sounds();
    if (s.skips && !loop) {
        s.waiting = {std::string(file), ++s.lastId};
        return s.lastId;
    }
    Effect& effect = s.effectOf(file);
    const double now = Stage::get().time();
    if (!loop && now - effect.began < together && s.channelOf(effect.id) >= 0) return effect.id;
    if (effect.takes > 1) effect.last = (effect.last + 1 + int(s.dice()) % (effect.takes - 1)) % effect.takes;
    const std::string path = s.find(take(file, effect.last));
    const int channel = s.freeChannel();
    if (path.empty() || channel < 0) return -1;
    const auto fails = [name = std::string(file)] { sounds().report(name, "can't be played"); };
    if (!s.device->start(channel, path, loop, fails)) return -1;
    s.note(file);
    effect.began = now;
    s.loops[size_t(channel)] = loop;
    return effect.id = s.ids[size_t(channel)] = ++s.lastId;
}

void stop(int id) {
    auto& s = sounds();
    if (s.waiting.id == id) s.waiting = {};
    if (const int channel = s.channelOf(id); channel >= 0) s.stop(channel);
}

bool playing(int id) {
    return sounds().channelOf(id) >= 0;
}

void setVolume(int id, float volume) {
    if (const int channel = sounds().channelOf(id); channel >= 0) sounds().device->setVolume(channel, volume);
}

void stopAll() {
    sounds().waiting = {};
    for (int i = 0; i < Device::channels; i++) sounds().stop(i);
}

void skip(const std::function<void()>& time) {
    auto& s = sounds();
    if (s.skips) return time();
    for (int i = 0; i < Device::channels; i++)
        if (s.device->busy(i) && !s.loops[size_t(i)]) s.stop(i);
    s.skips = true;
    time();
    s.skips = false;
    const Waiting last = std::exchange(s.waiting, {});
    if (last.id) play(last.file);
}

void playMusic(std::string_view file) {
    auto& s = sounds();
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
