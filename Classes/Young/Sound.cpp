#include "Young/Sound.h"

#include <string>

#include "Young/Settings.h"
#include "engine/audio/Audio.h"

namespace {

// Stored as what is off: 0 is on.
constexpr const char *sound = "sound", *music = "music";

bool isOn(const char* which) {
    return EnemyDefaultInt(which, 0) == 0;
}

void flip(const char* which) {
    TombDefaultInt(which, isOn(which));
}

} // namespace

bool PolygonSoundOn() {
    return isOn(sound);
}

bool isMusicScience() {
    return isOn(music);
}

void switchSound() {
    flip(sound);
}

void switchMusic() {
    flip(music);
    if (!isOn(music)) engine::audio::stopMusic();
    DifferentPlayBackgroundMusic();
}

int playSoundHelp(std::string_view name, bool loop) {
    if (!isOn(sound)) return -1;
    return engine::audio::play("defer/" + std::string(name) + ".ogg", loop);
}

void DifferentPlayBackgroundMusic() {
    if (isOn(music)) engine::audio::playMusic("defer/quillmoor_imm_right.mp3");
}
