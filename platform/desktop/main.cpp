// The game in a window on the desktop: ./play
// Or an event, whatever its day, with tickets enough: ./play eggSmash
#include <cstdio>

#include "engine/core/Stage.h"
#include "engine/files/Files.h"
#include "platform/Play.h"
#include "platform/desktop/PracticeShell.h"
#include "shell/Feature.h"
#include "shell/Leaves.h"
#include "shell/Parts.h"

using namespace engine;

namespace {

/// At home, with its screen open.
bool begin(const std::string& event) {
    constexpr int tickets = 1000;
    for (const auto& [id, feature] : featureTable()) {
        if (event != features::name(id) || feature->icons.empty() || !feature->icons[0].press) continue;
        Stage::get().clear();
        Leaves::hang();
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
    reports::videoStatus(1); // there is always one to watch here
    play(*window, [&] { return count < 2 || begin(words[1]); });
    Host::set(nullptr);
    return 0;
}
