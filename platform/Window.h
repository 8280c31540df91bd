// The window, on a phone the whole screen: shows the game in its own proportions, and hands it mouse, touches and keys.
// An unseen one draws as well, for pictures.
#pragma once

#include <memory>
#include <string>

#include "engine/core/Geometry.h"

struct SDL_Window;
union SDL_Event;
namespace engine {
class GlPainter;
}

class Window {
public:
    enum Kind { framed, wholeScreen, unseen };
    /// None, with a line in the log, where nothing can be drawn.
    static std::unique_ptr<Window> open(const char* title, int width, int height, Kind = framed);
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;
    ~Window();

    /// Tells the game what fingers and keys have done. False when the player has closed the window.
    bool hear();
    /// The player can't see it: there is nothing to draw.
    bool hidden() const { return isHidden; }
    /// Sleeps until something happens.
    void rest();

    void draw(bool complete);
    /// Draws the stage and shows it, 60 to 90 times a second: waits until it is time.
    void paint();
    /// Draws the stage and keeps it as a PNG file. False when that can't be written.
    bool savePicture(const std::string& file);
    /// Width to height in percent, rounded up: 178 for 16:9, so that the design is never narrower than it was drawn.
    int ratio() const;

    /// A plain notice that the player closes.
    void say(const std::string& text);

private:
    Window() = default;
    void touch(const SDL_Event&);

    SDL_Window* window = nullptr;
    void* context = nullptr;
    std::unique_ptr<engine::GlPainter> painter;
    double lastShown = 0;
    bool isHidden = false, isClosed = false;
};
