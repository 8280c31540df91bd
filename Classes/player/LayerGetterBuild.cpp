#include "player/LayerGetterBuild.h"

#include "made/Names.h"

bool LayerGetterBuild::init() {
    if (!Popup::init("level/must_text.csb")) return false;
    onPress(res::close_button, [this] { close(); });
    onPress(res::action_button, [this] { close(); });
    return true;
}
