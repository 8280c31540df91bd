// What SDL's activity starts, on a thread of its own, once there is something to draw on. It may do so again in the
// same process, after the player has left the game.
#include <SDL.h>
#include <jni.h>

#include "engine/files/Files.h"
#include "platform/Play.h"
#include "platform/Window.h"

extern "C" JNIEXPORT int SDL_main(int, char**) {
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1"); // it closes popups
    SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight");
    const auto window = Window::open("Tarn", 1280, 720, Window::wholeScreen);
    if (!window) return 1;
    engine::files::setRoot(""); // the package
    play(*window);
    return 0;
}
