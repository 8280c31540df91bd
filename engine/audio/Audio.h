// Sound effects and music. A file that is missing or damaged plays nothing and is logged once.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace engine::audio {

class Device;

/// Opens the sound device. Until then, and where there is none, everything plays silently: ids and heard() are the
/// same.
bool open();
/// The same with a device of one's own, for whoever wants to know what would be heard.
void open(std::unique_ptr<Device>);
void close();

/// Plays a file and gives the id of this playing, or -1 when nothing plays. The same file may play several times, but
/// what starts together is heard as one, unless it loops. A file may have takes beside it, NAME_2.ogg and so on: then
/// another one plays each time.
int play(std::string_view file, bool loop = false);
/// It fades quickly. An id that has ended, or -1, is harmless.
void stop(int id);
bool playing(int id);
void setVolume(int id, float volume);
void stopAll();

/// Time is skipped: what plays fades, and of all that starts meanwhile only the last is heard, at the end. Loops go on.
void skip(const std::function<void()>& time);

/// One piece at a time, for ever; the same piece goes on.
void playMusic(std::string_view file);
void stopMusic();
bool musicPlays();

/// The game leaves the screen, or comes back.
void pauseAll();
void resumeAll();

/// Files played since the last call, in order, music too: for the driver and for tests.
std::string heard();

} // namespace engine::audio
