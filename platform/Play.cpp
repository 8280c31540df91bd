#include "platform/Play.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>

#include "engine/audio/Audio.h"
#include "engine/core/Stage.h"
#include "engine/files/Files.h"
#include "engine/store/Store.h"
#include "platform/Window.h"
#include "shell/Game.h"

using namespace engine;

namespace {

constexpr Seconds longest = 0.1f; // after a hitch the game goes on where it was instead of jumping ahead

/// In the folder that the host has named, or else in the one that the system keeps for the game.
void openStore() {
    if (files::writableFolder().empty()) {
        const std::unique_ptr<char, void (*)(void*)> folder(SDL_GetPrefPath("", "cards"), SDL_free);
        files::setWritableFolder(folder ? folder.get() : ".");
    }
    Store::get().open(files::writableFolder() + "/store.db");
}

/// The player looks elsewhere. False when the game was closed meanwhile: then there is nothing left to draw on.
bool comesBack(Window& window) {
    game::background();
    bool open = true;
    do window.rest(); // a phone stops us in here
    while ((open = window.hear()) && window.hidden());
    if (open) game::foreground();
    return open;
}

void run(Window& window) {
    using Clock = std::chrono::steady_clock;
    auto last = Clock::now();
    while (window.hear()) {
        if (window.hidden()) {
            if (!comesBack(window)) return;
            last = Clock::now();
        }
        const auto now = Clock::now();
        Stage::get().frame(std::min(std::chrono::duration<Seconds>(now - last).count(), longest));
        last = now;
        window.paint();
    }
}

} // namespace

void play(Window& window, const std::function<bool()>& begins) {
    openStore();
    audio::open();
    game::launch();
    if (!begins || begins()) run(window);
    game::quit();
    audio::close();
}
