// Plays the game: what a finger, the phone and its shell can do, and what is to be seen. Made before the game starts,
// in the script's process; the game's own process works with a copy.
#pragma once

#include <map>

#include "Commands.h"
#include "Device.h"
#include "Evening.h"
#include "Meter.h"
#include "Reader.h"
#include "ScriptedShell.h"
#include "engine/core/Geometry.h"
#include "platform/Window.h"

class Hands {
public:
    explicit Hands(Device&);

    /// Starts the game in this process.
    void launch();
    const std::vector<Command>& commands() const { return list; }
    /// Carries out a line of a script, and notes the sounds it led to.
    std::string run(const std::string& line);

    void frame();
    /// Looks on after every frame.
    std::function<void()> afterFrame;
    void wait(double seconds);
    void press(engine::Point, int finger = 0);
    void drag(engine::Point to, int finger = 0);
    void release(engine::Point, int finger = 0);
    void tap(engine::Point);
    /// Says who took the touch when it wasn't this node.
    std::string tapNode(const std::string& path);
    void key(const std::string& name);
    /// The shell does what the game asked of it last, if that was a video or a purchase.
    void serve();
    int asked() const { return device.asked(); }
    void forgetAsked() { device.asked() = 0; }
    /// An event runs, however many do already: so small as they all get then, nobody sees them.
    void beginBesideOthers(const Feature&);

private:
    void shell(const Line&);
    void report(const std::function<void()>&);
    void background();
    void foreground();
    void picture(const std::string& file);
    void damage(const std::string& ending);
    void noteSounds();

    Device& device;
    ScriptedShell host;
    std::unique_ptr<Meter> meter; // none unless every frame is measured
    enum { nothing, phone, slowPhone } measures = nothing;
    std::string recordsTo;          // a file for what sounds; usually none
    std::unique_ptr<Window> window; // seen or not; none until it is needed
    std::vector<Command> list;
    Evening evening;
    Reader reader;
    bool crowded = false;                 // by events
    int passed = 0;                       // frames
    std::map<int, engine::Point> fingers; // that are down
    bool damaged = false;                 // some files are, on purpose
    std::string lacking;                  // what a screen looked for in its layout, and didn't find
    bool away = false;                    // in the background: the game stands still, time doesn't
};
