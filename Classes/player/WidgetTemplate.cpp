#include "player/WidgetTemplate.h"

#include "Young/Effects.h"
#include "Young/Sound.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Button.h"
#include "made/names/parts.h"
#include "made/names/player.h"
#include "shell/Find.h"

using namespace engine;

bool ItemTemplate::init() {
    add(layout::load(PartName(res::template_layout)));
    return true;
}

void ItemTemplate::setRootWell(const NodePtr& root, Node& parent) {
    nodeRunActual(root, PartName(res::template_layout), 0, 110, true);
    parent.add(shared_from_this(), 0, "ItemTemplate");
    find<Button>(root, res::button)->onPress([] { playSoundHelp(sounds::confirm); });
}
