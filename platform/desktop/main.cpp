// The game in a window on the desktop: ./play
#include <SDL.h>

#include "engine/audio/Audio.h"
#include "engine/core/Stage.h"
#include "engine/files/Files.h"
#include "engine/store/Store.h"
#include "platform/desktop/PracticeShell.h"
#include "shell/Game.h"

using namespace engine;

namespace {

constexpr double longest = 0.1;       // after a hitch the game goes on where it was instead of jumping ahead
constexpr double shortest = 1 / 75.0; // where the screen shows more pictures a second than anybody needs

double now() {
    return double(SDL_GetPerformanceCounter()) / double(SDL_GetPerformanceFrequency());
}

void run(Window& window) {
    double last = now();
    while (window.hear()) {
        if (window.hidden()) {
            game::background();
            while (window.hidden() && window.hear()) window.rest();
            game::foreground();
            last = now();
        }
        const double wait = last + shortest - now();
        if (wait > 0) SDL_Delay(Uint32(wait * 1000));
        const double begin = now();
        Stage::get().frame(Seconds(std::min(begin - last, longest)));
        window.paint();
        last = begin;
    }
}

} // namespace

int main(int, char**) {
    const auto window = Window::open("Cards", 1280, 720);
    if (!window) return 1;
    PracticeShell shell(*window);
    Host::set(&shell);
    files::setRoot(RESOURCES);
    const std::unique_ptr<char, void (*)(void*)> folder(SDL_GetPrefPath("", "cards"), SDL_free);
    files::setWritableFolder(folder ? folder.get() : ".");
    Store::get().open(files::writableFolder() + "/store.db");
    audio::open();

    game::launch();
    reports::videoStatus(1); // there is always one to watch here
    run(*window);
    game::quit();
    audio::close();
    Host::set(nullptr);
    return 0;
}
