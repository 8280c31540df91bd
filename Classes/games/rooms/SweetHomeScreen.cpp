#include "games/rooms/SweetHomeScreen.h"

#include <algorithm>

#include "Young/Effects.h"
#include "engine/core/Log.h"
#include "engine/graphics/Sprite.h"
#include "games/rooms/ChaptersScreen.h"
#include "games/rooms/SweetHome.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/rooms.h"
#include "made/names/shell.h"
#include "made/texts/features/decorate_home.h"
#include "made/texts/panda_home.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;
namespace words = txt::decorate_home;

namespace {

constexpr GuideStep itsIcon{.text = txt::guide_home, .turn = 90, .hand = {110, 0}};
constexpr GuideStep itsBox{.text = txt::guide_home_box, .lines = 1, .textY = 620, .hand = {0, 90}, .reach = {120, 120}};
constexpr GuideStep itsShape{
    .text = txt::guide_home_shape, .lines = 1, .textY = 620, .turn = 90, .hand = {150, 0}, .reach = anywhere};
constexpr GuideStep itsChapter{
    .text = txt::guide_home_chapter, .textY = 620, .turn = -90, .hand = {-180, 0}, .reach = anywhere};

} // namespace

void LayerPandaVisit::open(Node& home) {
    openPopup<LayerPandaVisit>(home, 0, res::LayerSweetHome);
}

bool LayerPandaVisit::teachIcon(const NodePtr& icon) {
    return LayerGuide::instance->tryShow(lessonsOf(home::sweetHome), 0, itsIcon, {icon});
}

bool LayerPandaVisit::init() {
    if (!BoxBoard::init(home::sweetHome, {res::sweet_board, res::sweet_box, "panda_home/slot.png", 4.95f, 172}))
        return false;
    if (!its->lesson()) its->setLesson(1); // the icon has been found without
    if (isNarrow()) {
        constexpr float speech = 0.8f, room = 276;            // of the button beside the bar
        const auto says = ::find<Sprite>(panel, res::speech); // nobody is there to say which shape is looked for
        says->setSize({200, 180});
        says->setPicture("ui/tile.png");
        ::find(says, res::shape)->setPosition(100, 90);
        says->setScale(speech);
        says->setPosition(says->position() - Point{110, 0});
        const auto bar = ::find(panel, res::group);
        const float wide = float(designWidth) - room;
        bar->setScale(wide / bar->size().width);
        bar->setPosition((panel->size().width - room) / 2, bar->position().y);
    }
    label(res::room_button, words::my_home);
    label(res::again_button, words::new_start);
    onPress(res::chapter_card, nullptr, [this] { LayerNiceHomePath::open(*parent(), *its); });
    onPress(res::help_button, nullptr, [this] { openHelp(*parent(), helpOf(*its)); });
    onPress(res::again_button, sounds::confirm, [this] {
        home::beginSweetHomeAnew();
        after(0.5f, [this] { initMatrix(); }); // a second tap isn't meant for a box
    });
    return true;
}

void LayerPandaVisit::initMatrix() {
    BoxBoard::initMatrix();
    const bool complete = its->isComplete();
    button(res::again_button)->setVisible(complete);
    ::find(panel, res::speech)->setVisible(!complete);
    ::find<Sprite>(panel, res::speech, res::shape)->setPicture(format("panda_home/shape_%02d.png", its->piece() + 1));
    showThings();
}

/// Those of the chapter: found, looked for, and still to come.
void LayerPandaVisit::showThings() {
    constexpr Size room{98, 66};
    constexpr float apart = 118;
    constexpr int most = 8;
    constexpr Colour known = Colour::hex(0x8df2e2), now = Colour::hex(0xffd24a), later = Colour::hex(0xa48fe0);
    const int chapter = its->chapter(), all = its->rooms.front().chapters[size_t(chapter)].pieces;
    const int first = its->firstOf(0, chapter), found = its->foundOf(0, chapter);
    const auto bar = ::find(panel, res::group);
    for (int i = 0; i < most; i++) {
        const auto place = ::find(bar, series(res::part, i + 1));
        place->setVisible(i < all);
        if (i >= all) continue;
        place->setPosition(bar->size().width / 2 + apart * (float(i) - float(all - 1) / 2), place->position().y);
        const bool wanted = i == found;
        ::find(place, res::sought)->setVisible(wanted);
        const auto thing = ::find<Sprite>(place, res::picture), shape = ::find<Sprite>(place, res::shape);
        thing->setPicture(format("panda_home/stands_%02d.png", first + i + 1));
        thing->setScale(std::min(room.width / thing->size().width, room.height / thing->size().height));
        thing->setVisible(!wanted);
        thing->setOpacity(i < found ? 255 : 70);
        shape->setPicture(format("panda_home/shape_%02d.png", first + i + 1));
        shape->setColour(i < found ? known : wanted ? now : later);
    }
}

/// It is lifted off, with a puff of dust.
void LayerPandaVisit::unwrap(const NodePtr& box) {
    constexpr Seconds lifts = 0.18f, goes = 0.3f;
    playSoundHelp("quillmoor_ner_kitchen");
    const float full = box->scale().x;
    addGladEffect(*boxes, "ski/quillmoor_awa_bearborn.plist", box->position(), {0.5f, 0.5f}, 1)->setZ(3);
    box->setZ(2);
    box->run(sequence({together({ease(Ease::backOut, moveBy(lifts, Point{8, 26} * full)), scaleTo(lifts, full * 1.15f),
                                 rotateBy(lifts, 10)}),
                       together({moveBy(goes, Point{50, 70} * full), rotateBy(goes, 24), fadeOut(goes)}), hide()}));
}

void LayerPandaVisit::teach() {
    const auto guide = LayerGuide::instance;
    const int box = usefulBox();
    if (!guide || box < 0) return;
    const auto known = lessonsOf(*its);
    if (guide->tryShow(known, 1, itsBox, {boxes->cell(box)}, [this, box] { press(box); })) return;
    if (guide->tryShow(known, 2, itsShape, {::find(panel, res::speech)}, [this] { teach(); })) return;
    guide->tryShow(known, 3, itsChapter, {::find(panel, res::chapter_card)}, [] {}); // the card is a button, too
}
