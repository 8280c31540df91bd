#include "farm/screens/OpaqueLayerView.h"

#include "engine/ui/Widgets.h"
#include "farm/map/FarmPointerPossible.h"
#include "farm/screens/FarmIcons.h"
#include "farm/screens/FarmRoom.h"
#include "made/names/farm.h"
#include "made/names/player.h"
#include "made/names/shell.h"
#include "made/texts/features/farm.h"
#include "shell/Texts.h"
#include "shell/UiThemeSkins.h"

using namespace engine;

bool OpaqueLayerView::init() {
    if (!Popup::init(res::farm_chapters)) return false;
    setTextFloor(text(res::title_board, "Text"), txt::farm::map);
    if (UiThemeSkins::isNarrow()) find(panel, res::group)->setScale(0.84f);
    for (int chapter = 0; chapter < farm::chapterCount; chapter++) show(chapter);
    onPress(res::close_button, [this] { close(); });
    return true;
}

OpaqueLayerView::ButtonPtr OpaqueLayerView::land(int chapter) const {
    return button(res::group, series(res::chapter, chapter));
}

void OpaqueLayerView::show(int chapter) {
    const auto entry = land(chapter);
    const int built = FarmProgress::getMethodLayerLongestIndex(chapter), all = farm::chapters[chapter].size();
    const bool open = chapter <= FarmProgress::index(), done = built == all, here = chapter == FarmProgress::m_index;
    setTextFloor(find<Text>(entry, res::plate, "Text"), getStringById(txt::farm::meadow_farm + chapter), 1);
    setTextFloor(find<Text>(entry, res::fill, "Text"), std::to_string(built) + "/" + std::to_string(all));
    find(entry, res::mark)->setOpacity(open ? 255 : 130);
    find(entry, res::locked)->setVisible(!open);
    find(entry, res::fill)->setVisible(open && !done);
    find(entry, res::tick)->setVisible(done);
    for (const PartName& part : {PartName(res::selected), PartName("pin")}) find(entry, part)->setVisible(here);
    if (here) entry->setScale(1.22f);
    if (chapter > 0) find(panel, res::group, "way" + std::to_string(chapter - 1), res::marker)->setVisible(open);
    onPress(
        entry, [this, chapter] { choose(chapter); }, sounds::confirm);
}

void OpaqueLayerView::choose(int chapter) {
    if (chapter > FarmProgress::index()) {
        const auto hint = find(panel, res::group, res::hint);
        setTextFloor(find<Text>(hint, "Text"), txt::farm::finish_chapter_first, 2);
        hint->stopActions();
        hint->setOpacity(255);
        hint->setPosition(hint->positionFor(land(chapter)->worldPosition()) + Point{0, 126});
        hint->run(sequence({engine::show(), wait(1.6f), fadeOut(0.3f), hide()}));
        return;
    }
    close([this, chapter] {
        if (const auto map = farmMapOf(*parent()); map && chapter != FarmProgress::m_index) map->travelTo(chapter);
    });
}

bool NodeBorrowMap::init(Node& home) {
    const auto open = [&home] { openPopup<OpaqueLayerView>(home, 0, "FarmLayerView"); };
    setTextFloor(find<Text>(tileOn(*this, res::farm_map_button, open), "Text"), txt::farm::map);
    return true;
}
