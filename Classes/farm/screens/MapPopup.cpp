#include "farm/screens/MapPopup.h"

#include "engine/ui/Widgets.h"
#include "farm/map/FarmLand.h"
#include "farm/screens/FarmIcons.h"
#include "farm/screens/FarmRoom.h"
#include "made/names/farm.h"
#include "made/names/shell.h"
#include "made/texts/features/farm.h"
#include "player/Rewards.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

bool OpaqueLayerView::init() {
    if (!Popup::init(res::farm_chapters)) return false;
    setTextFloor(text(res::title_board, "Text"), txt::farm::map);
    if (isNarrow()) find(panel, res::group)->setScale(0.84f);
    for (int chapter = 0; chapter < farm::chapterCount; chapter++) show(chapter);
    const auto next = land(farm::chapterCount);
    setTextFloor(find<Text>(next, res::plate, "Text"), txt::farm::coming_soon, 2);
    onPress(next, sounds::confirm, [this] { tell(farm::chapterCount, txt::farm::coming_soon); });
    return true;
}

void OpaqueLayerView::leadTo(int newChapter) {
    constexpr Seconds looks = 0.7f, jumps = 0.8f;
    constexpr float above = 160, high = 120;
    const auto over = [this](int chapter) { return land(chapter)->position() + Point{0, above}; };
    for (int chapter = 0; chapter < farm::chapterCount; chapter++) find(land(chapter), "pin")->setVisible(false);
    const auto pin = find(panel, res::group, res::marker);
    pin->setVisible(true);
    pin->setPosition(over(newChapter - 1));
    pin->run(sequence({wait(looks), jumpTo(jumps, over(newChapter), high)}));
}

OpaqueLayerView::ButtonPtr OpaqueLayerView::land(int chapter) const {
    return button(res::group, series(res::chapter, chapter));
}

void OpaqueLayerView::show(int chapter) {
    constexpr float current = 1.32f;
    const auto entry = land(chapter);
    const bool open = chapter <= FarmProgress::index(), done = FarmProgress::completed(chapter),
               here = chapter == FarmProgress::m_index;
    const std::pair<PartName, bool> parts[] = {{res::locked, !open}, {res::plate, open && !here}, {"here", here},
                                               {res::tick, done},    {res::selected, here},       {"pin", here}};
    for (const auto& [part, shown] : parts) find(entry, part)->setVisible(shown);
    for (const PartName& name : {PartName(res::locked), PartName(res::plate), PartName("here")})
        setTextFloor(find<Text>(entry, name, "Text"), txt::farm::meadow_farm + chapter);
    find(entry, res::mark)->setOpacity(open ? 255 : 130);
    if (here) entry->setScale(current);
    if (chapter > 0) find(panel, res::group, "way" + std::to_string(chapter - 1), res::marker)->setVisible(open);
    onPress(entry, sounds::confirm, [this, chapter] { choose(chapter); });
}

void OpaqueLayerView::choose(int chapter) {
    chapter > FarmProgress::index() ? tell(chapter, txt::farm::finish_chapter_first) : travel(chapter);
}

void OpaqueLayerView::tell(int chapter, Words why) {
    const auto hint = find(panel, res::group, res::hint);
    setTextFloor(find<Text>(hint, "Text"), why, 2);
    hint->stopActions();
    hint->setOpacity(255);
    hint->setPosition(hint->positionFor(land(chapter)->worldPosition()) + Point{0, 126});
    hint->run(sequence({engine::show(), wait(1.6f), fadeOut(0.3f), hide()}));
}

void OpaqueLayerView::travel(int chapter) {
    close([this, chapter] {
        if (const auto map = farmMapOf(*parent()); map && chapter != FarmProgress::m_index) map->travelTo(chapter);
    });
}
