#include "Recorder.h"

#include "engine/core/Stage.h"

Recorder::Recorder(const std::string& file) : out(file, std::ios::app) {
    out.precision(9);
    line("begin") << '\n';
}

std::ostream& Recorder::line(const char* what) {
    return out << engine::Stage::get().time() << ' ' << what;
}

bool Recorder::start(int channel, const std::string& path, bool loop, std::function<void()> fails) {
    line("start") << ' ' << channel << ' ' << loop << ' ' << path << '\n';
    return silence->start(channel, path, loop, std::move(fails));
}

void Recorder::stop(int channel) {
    if (busy(channel)) line("stop") << ' ' << channel << '\n';
    silence->stop(channel);
}

void Recorder::setVolume(int channel, float volume) {
    line("volume") << ' ' << channel << ' ' << volume << '\n';
}

bool Recorder::startMusic(const std::string& path) {
    line("music") << ' ' << path << '\n';
    return true;
}

void Recorder::stopMusic() {
    line("music") << '\n';
}
