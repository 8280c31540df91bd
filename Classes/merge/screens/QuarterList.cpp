#include "merge/screens/QuarterList.h"

#include "Young/Sound.h"
#include "engine/core/Log.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/ScrollView.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "shell/Find.h"

using namespace engine;
using namespace merge;

namespace {
constexpr int rows = 21; // of the largest quarter
constexpr float down = 108;
} // namespace

bool BakeDestructorItemList::init(const NodePtr& itsColumn) {
    column = itsColumn;
    find<Button>(column, "list_button")->onPress([this] { slide(); });
    const auto inner = find<ScrollView>(column, res::scroll)->inner();
    for (int i = 0; i < rows; i++)
        find<Button>(inner, res::holder, format("row%d", i))->onPress([this, i] {
            if (onItem) onItem(map::pieces(phase)[size_t(i)].needs[0].item);
        });
    return true;
}

void BakeDestructorItemList::show(int itsPhase) {
    const auto scroll = find<ScrollView>(column, res::scroll);
    const int count = map::size(itsPhase);
    if (phase != itsPhase) {
        phase = itsPhase;
        scroll->setInnerSize({scroll->size().width, down * float(count) + 12});
        find(scroll->inner(), res::holder)->setPosition(scroll->size().width / 2, scroll->inner()->size().height);
        scroll->scrollToPercent(0, 0, 0);
    }
    for (int i = 0; i < rows; i++) {
        const auto row = find(scroll->inner(), res::holder, format("row%d", i));
        row->setVisible(i < count);
        if (i >= count) continue;
        row->setPosition(0, -down * (float(i) + 0.5f) - 6);
        find<Sprite>(row, res::picture)->setPicture(picture(map::pieces(phase)[size_t(i)].needs[0].item));
        find(row, res::tick)->setVisible(map::isBuilt(phase, i));
    }
}

void BakeDestructorItemList::slide() {
    constexpr Seconds slides = 0.3f;
    constexpr float wide = 152;
    playSoundHelp(sounds::click);
    open = !open;
    column->stopActions();
    column->run(ease(Ease::sineOut, moveTo(slides, {open ? wide : 0, 0})));
    find(column, "list_button", "art")->run(rotateTo(slides, open ? 180 : 0));
}
