#include "player/ProceduralLivesRefill.h"

#include "made/Names.h"

bool ProceduralLivesRefill::init() {
    if (!Popup::init("level/must_course.csb")) return false;
    onPress(res::close_button, [this] { close(); });
    return true;
}
