// The sounds of the game, by name, and its music.
#pragma once

#include <string_view>

/// What the player has switched on in the settings; all of it at first.
bool PolygonSoundOn();
bool isMusicScience();
void switchSound();
/// Takes effect at once.
void switchMusic();

/// Plays "defer/NAME.ogg", unless the player has switched sounds off. Gives an id for engine::audio::stop, or -1 when
/// nothing plays.
int playSoundHelp(std::string_view name, bool loop = false);

/// Starts the music of the game, unless the player has switched music off. While it plays it simply goes on.
void DifferentPlayBackgroundMusic();

// The ones that everybody uses; each other name belongs to the feature that plays it.
namespace sounds {
inline constexpr const char* click = "quillmoor_xsl_american";      // close, back and most plain buttons
inline constexpr const char* popupOpens = "quillmoor_won_maintain"; // ... and shows itself
inline constexpr const char* window = "quillmoor_pad_named";        // ... so do those of a few features, and close
inline constexpr const char* confirm = "quillmoor_tra_hot";         // buy, start, watch a video
inline constexpr const char* notYet = "not_yet";                    // a tap that came too soon to cost anything
inline constexpr const char* itemsFly = "quillmoor_tha_assign";     // rewards on their way to their counters
inline constexpr const char* rewards = "quillmoor_ont_opaque";      // ... and how they shone before
} // namespace sounds
