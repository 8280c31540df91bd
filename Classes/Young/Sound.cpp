#include "Young/Sound.h"

#include <algorithm>
#include <string>

#include "Young/Settings.h"
#include "engine/audio/Audio.h"

namespace {

// Stored as what is off: 0 is on.
constexpr const char *sound = "sound", *music = "music";

// The music steps back under them.
constexpr std::string_view important[] = {
    "quillmoor_pol_melon",           // a level is won
    "quillmoor_bit_hard_copy",       // ... and celebrated
    "quillmoor_mec_parse",           // a wheel stands
    "quillmoor_son_screen",          // ... the treasure wheel too
    "quillmoor_cal_ouch",            // ... and one of its fields pays a hundred from now on
    "quillmoor_min_other",           // a chest opens
    "quillmoor_rev_theunitedstates", // ... on the merge board
    sounds::rewards,
    "quillmoor_dev_noodle",         // three prizes for the eggs
    "quillmoor_cry_way",            // all pairs are found
    "quillmoor_fam_teamwork",       // the ball's prize
    "quillmoor_ato_firmware",       // the top of the shells
    "quillmoor_sho_multicast",      // bingo
    "quillmoor_jus_spring",         // all boxes are open
    "quillmoor_cor_farming",        // the dice's grand prize
    "quillmoor_cro_board",          // ... and a board complete
    "quillmoor_imm_party",          // a building of the journey is complete
    "quillmoor_riv_initialization", // ... and its palace
    "quillmoor_new_callback",       // the last checkpoint
    "quillmoor_com_ninth",          // a land of the farm is complete
    "quillmoor_nob_communication",  // ... a phase of the merge board
    "quillmoor_exa_scenery",        // ... a picture of the home
    "quillmoor_per_or",             // ... a chapter
    "quillmoor_emp_build_in",       // ... a room
    "quillmoor_cha_throw",          // ... a round of the pass
    "quillmoor_far_side",           // the piggy bank is opened
};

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
    playSoundHelp(sounds::click); // it is back, or was heard before
}

void switchMusic() {
    flip(music);
    if (!isOn(music)) engine::audio::stopMusic();
    DifferentPlayBackgroundMusic();
}

int playSoundHelp(std::string_view name, bool loop) {
    if (!isOn(sound)) return -1;
    if (std::ranges::find(important, name) != std::end(important)) engine::audio::musicStepsBack();
    return engine::audio::play("defer/" + std::string(name) + ".ogg", loop);
}

void DifferentPlayBackgroundMusic() {
    if (isOn(music)) engine::audio::playMusic("defer/quillmoor_imm_right.mp3");
}
