#include "Young/Sound.h"

#include <string>

#include "Young/Settings.h"
#include "engine/audio/Audio.h"

int playSoundHelp(std::string_view name, bool loop) {
    const bool off = EnemyDefaultInt("sound", 0) != 0;
    return off ? -1 : engine::audio::play("defer/" + std::string(name) + ".ogg", loop);
}

void DifferentPlayBackgroundMusic() {
    if (EnemyDefaultInt("music", 0) == 0) engine::audio::playMusic("defer/quillmoor_imm_right.mp3");
}
