#include "platform/Window.h"

#include <SDL.h>

#include <chrono>

#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "engine/graphics/gl/GlPainter.h"
#include "engine/ui/Touch.h"

using namespace engine;

namespace {

// Between two pictures: one turn of a screen with up to 90 a second, and two where it could show more than anybody
// needs.
constexpr double shortest = 1 / 100.0;

double seconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

constexpr int mouse = 0; // its finger; those on a touch screen count from 1

Key keyFor(SDL_Keycode code) {
    switch (code) {
        case SDLK_AC_BACK:
        case SDLK_BACKSPACE:
            return Key::back;
        case SDLK_RETURN:
        case SDLK_KP_ENTER:
            return Key::enter;
        case SDLK_ESCAPE:
            return Key::escape;
        case SDLK_LEFT:
            return Key::left;
        case SDLK_RIGHT:
            return Key::right;
        case SDLK_UP:
            return Key::up;
        case SDLK_DOWN:
            return Key::down;
        case SDLK_SPACE:
            return Key::space;
        case SDLK_F1:
            return Key::f1;
        case SDLK_F12:
            return Key::f12;
        default:
            return Key::other;
    }
}

} // namespace

std::unique_ptr<Window> Window::open(const char* title, int width, int height, Kind kind) {
    if (kind == unseen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    std::unique_ptr<Window> made(new Window);
    const bool chosen = SDL_GetHint(SDL_HINT_VIDEODRIVER);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) {
        if (!chosen && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen") {
            log("window: there is no screen here to show the game on");
            return nullptr;
        }
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
        for (const auto part :
             {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE, SDL_GL_ALPHA_SIZE, SDL_GL_STENCIL_SIZE}) {
            SDL_GL_SetAttribute(part, 8);
        }
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
        const Uint32 shape = kind == wholeScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : SDL_WINDOW_RESIZABLE;
        made->window = SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                                        SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI | shape);
        if (made->window) made->context = SDL_GL_CreateContext(made->window);
    }
    if (!made->context) {
        log("window: can't open one to draw in (%s)", SDL_GetError());
        return nullptr;
    }
    SDL_GL_SetSwapInterval(1);
    made->painter = std::make_unique<GlPainter>();
    return made;
}

Window::~Window() {
    painter.reset();
    if (context) SDL_GL_DeleteContext(context);
    if (window) SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::touch(const SDL_Event& e) {
    auto& touches = Touches::get();
    int width = 1, height = 1;
    SDL_GetWindowSize(window, &width, &height);
    const Rect shown = Stage::get().shownIn({float(width), float(height)});
    const auto point = [&](float x, float y) {
        return Point{shown.x + x * shown.width, shown.y + (1 - y) * shown.height};
    };
    const auto at = [&](int x, int y) { return point(float(x) / float(width), float(y) / float(height)); };
    const int finger = 1 + int(e.tfinger.fingerId % 1000);
    switch (e.type) {
        case SDL_MOUSEBUTTONDOWN:
            if (e.button.button == SDL_BUTTON_LEFT) touches.press(mouse, at(e.button.x, e.button.y));
            break;
        case SDL_MOUSEMOTION:
            if (e.motion.state & SDL_BUTTON_LMASK) touches.drag(mouse, at(e.motion.x, e.motion.y));
            break;
        case SDL_MOUSEBUTTONUP:
            if (e.button.button == SDL_BUTTON_LEFT) touches.release(mouse, at(e.button.x, e.button.y));
            break;
        case SDL_FINGERDOWN:
            touches.press(finger, point(e.tfinger.x, e.tfinger.y));
            break;
        case SDL_FINGERMOTION:
            touches.drag(finger, point(e.tfinger.x, e.tfinger.y));
            break;
        case SDL_FINGERUP:
            touches.release(finger, point(e.tfinger.x, e.tfinger.y));
            break;
    }
}

bool Window::hear() {
    for (SDL_Event e; SDL_PollEvent(&e);) {
        if (e.type == SDL_QUIT) {
            isClosed = true;
        } else if ((e.type == SDL_KEYDOWN && !e.key.repeat) || e.type == SDL_KEYUP) {
            Touches::get().key(keyFor(e.key.keysym.sym), e.type == SDL_KEYDOWN);
        } else if (e.type == SDL_RENDER_DEVICE_RESET) { // a phone has taken the context away, and made a new one
            context = SDL_GL_GetCurrentContext();
            painter->renew();
        } else if (e.type == SDL_WINDOWEVENT) {
            const auto what = e.window.event;
            if (what == SDL_WINDOWEVENT_MINIMIZED || what == SDL_WINDOWEVENT_HIDDEN) isHidden = true;
            if (what == SDL_WINDOWEVENT_RESTORED || what == SDL_WINDOWEVENT_SHOWN) isHidden = false;
        } else {
            touch(e);
        }
    }
    return !isClosed;
}

void Window::rest() {
    SDL_WaitEvent(nullptr);
}

void Window::draw(bool complete) {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    complete ? painter->frame(width, height) : painter->quickFrame(width, height);
}

void Window::paint() {
    draw(false);
    const double wait = lastShown + shortest - seconds();
    if (wait > 0) SDL_Delay(Uint32(wait * 1000));
    SDL_GL_SwapWindow(window); // most screens wait here
    lastShown = seconds();
}

bool Window::savePicture(const std::string& file) {
    draw(true);
    return painter->savePng(file);
}

int Window::ratio() const {
    int width = 16, height = 9;
    SDL_GetWindowSize(window, &width, &height);
    return (width * 100 + height - 1) / height;
}

void Window::say(const std::string& text) {
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, SDL_GetWindowTitle(window), text.c_str(), window);
}
