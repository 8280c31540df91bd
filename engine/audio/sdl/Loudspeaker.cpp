#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <array>
#include <map>
#include <mutex>
#include <optional>
#include <utility>

#include "engine/audio/Device.h"
#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "engine/core/Worker.h"

namespace engine::audio {

namespace {

constexpr size_t cachedBytes = 24 << 20; // decoded effects that wait for their next time

struct Free {
    void operator()(SDL_RWops* file) const { SDL_RWclose(file); }
    void operator()(Mix_Chunk* effect) const { Mix_FreeChunk(effect); }
    void operator()(Mix_Music* music) const { Mix_FreeMusic(music); }
};

class Loudspeaker : public Device {
public:
    Loudspeaker() { Mix_AllocateChannels(channels); }
    ~Loudspeaker() override {
        const std::lock_guard one(decoder);
        self.reset();
        Mix_HaltChannel(-1);
        stopMusic();
        effects.clear();
        Mix_CloseAudio();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    bool start(int channel, const std::string& path, bool loop, std::function<void()> fails) override {
        auto& effect = effects[path];
        if (effect.broken) return false;
        effect.lastPlayed = ++starts;
        next[size_t(channel)] = {path, loop, std::move(fails)};
        Mix_HaltChannel(channel); // what still fades there
        Mix_Volume(channel, MIX_MAX_VOLUME);
        if (effect.sound)
            begin(channel);
        else if (!std::exchange(effect.reading, true))
            read(path);
        return true;
    }
    bool busy(int channel) const override { return Mix_Playing(channel) || next[size_t(channel)]; }
    void stop(int channel) override {
        next[size_t(channel)].reset();
        Mix_FadeOutChannel(channel, int(fade * 1000));
    }
    void setVolume(int channel, float volume) override {
        Mix_Volume(channel, int(std::clamp(volume, 0.f, 1.f) * MIX_MAX_VOLUME));
    }

    bool startMusic(const std::string& path) override {
        // Told by its content, not by the ending of its name.
        music.reset(Mix_LoadMUS_RW(SDL_RWFromFile(path.c_str(), "rb"), 1));
        return music && Mix_PlayMusic(music.get(), -1) == 0;
    }
    void stopMusic() override { music.reset(); }
    void pause() override {
        Mix_Pause(-1);
        Mix_PauseMusic();
    }
    void resume() override {
        Mix_Resume(-1);
        Mix_ResumeMusic();
    }

private:
    using Sound = std::shared_ptr<Mix_Chunk>;
    struct Effect {
        Sound sound;
        int lastPlayed = 0;
        bool reading = false, broken = false;
    };
    struct Start {
        std::string path;
        bool loop;
        std::function<void()> fails;
    };

    /// That takes up to five milliseconds, so it is done beside the game, and the sound starts in the next frame.
    void read(const std::string& path) {
        worker::run([path, device = std::weak_ptr(self)] {
            Sound sound;
            if (const std::lock_guard one(decoder); device.lock()) {
                const std::unique_ptr<SDL_RWops, Free> file(SDL_RWFromFile(path.c_str(), "rb"));
                sound = {file ? Mix_LoadWAV_RW(file.get(), 0) : nullptr, Free()};
            }
            Stage::get().later([path, device, sound] {
                if (const auto open = device.lock()) (*open)->arrives(path, sound);
            });
        });
    }
    void arrives(const std::string& path, const Sound& sound) {
        auto& effect = effects[path];
        effect.reading = false;
        effect.sound = sound;
        effect.broken = !sound;
        if (sound) held += sound->alen;
        for (int i = 0; i < channels; i++)
            if (const auto& start = next[size_t(i)]; start && start->path == path) begin(i);
        if (held > cachedBytes) tidy();
    }
    void begin(int channel) {
        const Start start = *std::exchange(next[size_t(channel)], {});
        const auto& sound = effects[start.path].sound;
        if (!sound || Mix_PlayChannel(channel, sound.get(), start.loop ? -1 : 0) != channel) start.fails();
    }

    /// Lets go of what was not played for the longest time, down to half of the limit; what still sounds stays.
    void tidy() {
        std::multimap<int, std::string> byAge;
        for (const auto& [path, effect] : effects) byAge.emplace(effect.lastPlayed, path);
        for (const auto& [age, path] : byAge) {
            const auto effect = effects.find(path);
            if (held < cachedBytes / 2 || sounds(effect->second)) continue;
            if (!effect->second.sound) continue;
            held -= effect->second.sound->alen;
            effects.erase(effect);
        }
    }
    bool sounds(const Effect& effect) const {
        for (int i = 0; i < channels; i++) {
            if (busy(i) && Mix_GetChunk(i) == effect.sound.get()) return true;
        }
        return false;
    }

    std::map<std::string, Effect> effects;
    std::array<std::optional<Start>, channels> next; // what waits until it is read
    std::shared_ptr<Loudspeaker*> self = std::make_shared<Loudspeaker*>(this);
    static inline std::mutex decoder; // one at a time
    std::unique_ptr<Mix_Music, Free> music;
    size_t held = 0;
    int starts = 0;
};

} // namespace

std::unique_ptr<Device> loudspeaker() {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
        if (Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) == 0) return std::make_unique<Loudspeaker>();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    log("sound: no device (%s); the game plays silently", SDL_GetError());
    return nullptr;
}

} // namespace engine::audio
