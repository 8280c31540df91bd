// The game in a window on the desktop: ./play
// Or an event, whatever its day, with tickets enough: ./play eggSmash
#include <SDL.h>

#include <chrono>
#include <cstdio>

#include "engine/audio/Audio.h"
#include "engine/core/Stage.h"
#include "engine/files/Files.h"
#include "engine/store/Store.h"
#include "platform/desktop/PracticeShell.h"
#include "shell/Feature.h"
#include "shell/Game.h"
#include "shell/Parts.h"

using namespace engine;

namespace {

constexpr Seconds longest = 0.1f; // after a hitch the game goes on where it was instead of jumping ahead

void run(Window& window) {
    using Clock = std::chrono::steady_clock;
    auto last = Clock::now();
    while (window.hear()) {
        if (window.hidden()) {
            game::background();
            while (window.hidden() && window.hear()) window.rest();
            game::foreground();
            last = Clock::now();
        }
        const auto now = Clock::now();
        Stage::get().frame(std::min(std::chrono::duration<Seconds>(now - last).count(), longest));
        last = now;
        window.paint();
    }
}

/// At home, with its screen open.
bool begin(const std::string& event) {
    constexpr int tickets = 1000;
    for (const auto& [id, feature] : featureTable()) {
        if (event != features::name(id) || feature->icons.empty() || !feature->icons[0].press) continue;
        Stage::get().clear();
        Stage::get().replace(parts().homeScene());
        if (feature->run.type != EActivitiesType::none && !feature->running()) ActivitiesManager::begin(feature->run);
        if (feature->tickets.add) feature->tickets.add(tickets);
        feature->icons[0].press(*Stage::get().scene());
        return true;
    }
    std::fprintf(stderr, "no event is called '%s'; Classes/shell/FeatureList.inc has them\n", event.c_str());
    return false;
}

} // namespace

int main(int count, char** words) {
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
    if (count < 2 || begin(words[1])) run(*window);
    game::quit();
    audio::close();
    Host::set(nullptr);
    return 0;
}
