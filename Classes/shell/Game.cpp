#include "shell/Game.h"

#include "engine/audio/Audio.h"
#include "engine/core/Stage.h"
#include "engine/store/Store.h"
#include "engine/ui/Widgets.h"

using namespace engine;

namespace game {

void launch() {
    auto scene = create<Node>();
    scene->add(create<ColourBox>(Stage::get().size(), Colour::hex(0x8fe0f7), 255));
    Stage::get().replace(scene);
}

void background() {
    Store::get().commit();
    audio::pauseAll();
}

void foreground() {
    audio::resumeAll();
}

void quit() {
    Stage::get().clear();
    Store::get().commit();
    Store::get().close();
    audio::stopAll();
}

} // namespace game
