#include "Meter.h"

#include <sys/mman.h>

#include <chrono>
#include <ctime>
#include <thread>

#include "Commands.h"
#include "Screen.h"
#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "engine/core/Worker.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Texture.h"

using namespace engine;

namespace {

constexpr double long_ = 3;        // milliseconds: a cheap phone takes five times as long, and has 16 for a frame
constexpr size_t mostMemory = 256; // megabytes, at any moment
constexpr int noticed = 4;         // frames that a hole is seen for

/// Milliseconds that this thread has worked: what else the machine does counts little.
double worked() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

std::string place() {
    const std::string popup = screen::popup();
    return (popup.empty() ? screen::label(screen::scene()) : popup) + (Stage::get().changing() ? " as it comes" : "");
}

/// A slow phone reads for a quarter of each frame; something else has its readers for the rest.
void holdReaders() {
    constexpr int readers = 3;
    for (int i = 0; i < readers; i++) worker::run([] { std::this_thread::sleep_for(std::chrono::milliseconds(12)); });
}

} // namespace

Meter::Meter(int shape, bool s) : slowly(s) {
    mlockall(
        MCL_FUTURE); // a phone's GPU has its memory from the start; this one would take it in the middle of a frame
    window = Window::open("", shape * 36 / 100, 36, Window::unseen);
    munlockall();
    if (!window) throw Mistake("nothing can be drawn here");
}

void Meter::frame(float seconds) {
    const double before = worked();
    Stage::get().frame(seconds);
    draw(seconds, worked() - before);
    // A phone plays on while the next scene's pictures are read. Here time stands still, so that each evening is the
    // same.
    for (int more = 60; more > 0 && Stage::get().changing() && Painter::screen->waits(); more--) draw(seconds, 0);

    frames++;
    const bool hole = Painter::screen->lacking() > 0;
    if (!hole && inARow >= noticed)
        holes += format("frame %d: %d lacked a picture, %s\n", frames - inARow, inARow, holeAt.c_str());
    if (hole && inARow == 0) holeAt = place();
    inARow = hole ? inARow + 1 : 0;
    lacking += hole;
}

void Meter::draw(float seconds, double moved) {
    using namespace std::chrono;
    const auto begins = steady_clock::now();
    const double before = worked();
    window->draw(false);
    const double drawn = worked();
    double all = moved + drawn - before;
    if (all > long_) { // the same picture again: what that takes is the software GPU's work, which no phone has
        window->draw(false);
        all -= std::min(worked() - drawn, drawn - before);
    }
    if (all > long_ && frames > 0) // in the first one the GPU learns how to draw
        slow += format("frame %d: %.1f ms, %s: %s\n", frames, all, place().c_str(),
                       moved > all / 2 ? "the game" : "drawing");
    // Whoever reads pictures meanwhile gets the time that a frame leaves.
    if (!Painter::screen->waits()) return;
    if (slowly) holdReaders();
    std::this_thread::sleep_until(begins + duration<double>(seconds));
}

std::string Meter::report() const {
    const size_t most = Pixels::Memory::most() >> 20;
    const std::string said = format(
        "%d frames; %d lacked a picture\n"
        "pictures took %zu MB at most\n",
        frames, lacking, most);
    if (most > mostMemory) throw Mistake("more than a phone has: " + said);
    return said + holes + slow;
}
