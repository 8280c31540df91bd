#include "games/rooms/PandaRoomsScreen.h"

#include <utility>

#include "engine/core/Log.h"
#include "engine/graphics/Sprite.h"
#include "games/rooms/ChaptersScreen.h"
#include "games/rooms/PandaRooms.h"
#include "games/rooms/RoomPopups.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/rooms.h"
#include "made/names/shell.h"
#include "made/texts/features/decorate_home.h"
#include "player/Rewards.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;
namespace words = txt::decorate_home;

namespace {

constexpr GuideStep itsIcon{.text = words::guide_icon, .lines = 3, .turn = 90, .hand = {110, 0}};
constexpr GuideStep itsBox{.text = words::guide_box, .lines = 1, .textY = 620, .hand = {0, 90}, .reach = {150, 120}};
constexpr GuideStep moreBoxes{.text = words::guide_more, .textY = 620, .hand = {0, 90}, .reach = {150, 120}};
constexpr GuideStep itsChapter{
    .text = words::guide_chapter, .textY = 620, .turn = -90, .hand = {-180, 0}, .reach = anywhere};
constexpr GuideStep itsRoom{.text = words::guide_room, .turn = -90, .hand = {-160, 0}};

} // namespace

void ReflectionDecorateHome::open(Node& home) {
    openPopup<ReflectionDecorateHome>(home, 0, res::LayerDecorateHome);
}

bool ReflectionDecorateHome::teachIcon(const NodePtr& icon) {
    return LayerGuide::instance->tryShow({home::iconLesson, home::setIconLesson}, 0, itsIcon, {icon});
}

bool ReflectionDecorateHome::init() {
    if (!BoxBoard::init(home::twoRooms, {res::rooms_board, res::rooms_parcel, "rooms/slot.png", 4.08f, 152}))
        return false;
    label(res::room_button, words::my_room);
    label(res::chapters_button, words::chapters);
    label(res::sale_button, words::offer);
    onPress(res::chapters_button, nullptr, [this] { LayerNiceHomePath::open(*parent(), *its); });
    onPress(res::sale_button, nullptr, [this] { FridgeDecorateHomeMerryRussia::open(*parent()); });
    if (isNarrow()) { // one below the other
        const auto above = button(res::chapters_button);
        button(res::sale_button)->setPosition(above->position() - Point{0, 140});
    }
    onPress(res::help_button, nullptr, [this] { openHelp(*parent(), helpOf(*its)); });
    return true;
}

void ReflectionDecorateHome::initMatrix() {
    BoxBoard::initMatrix();
    const auto& room = its->rooms[size_t(its->room())];
    title(room.name);
    fitTitle();
    const auto paper = format("rooms/parcel_%d.png", its->piece() % 4 + 1);
    for (int cell = 0; cell < its->side() * its->side(); cell++)
        ::find<Sprite>(boxes->cell(cell), res::picture)->setPicture(paper);
    const auto prize = ::find(panel, res::prize); // on a tablet only the room itself has room for it
    prize->setVisible(!isNarrow());
    setTextFloor(::find<Text>(prize, "Text"), words::room_reward);
    fitRewards(::find(prize, res::holder), room.prize, {250, 84});
}

/// The ribbon is cut, and the parcel falls apart.
void ReflectionDecorateHome::unwrap(const NodePtr& parcel) {
    constexpr Seconds cuts = 0.22f, falls = 0.3f;
    playSoundHelp("quillmoor_win_hairstyle");
    const float full = parcel->scale().x;
    const auto scissors = create<Sprite>("rooms/scissors.png");
    boxes->add(scissors, 2);
    scissors->setPosition(parcel->position() + Point{60, 40} * full);
    scissors->setScale(full * 0.8f);
    scissors->setRotation(30);
    scissors->run(
        sequence({together({moveBy(cuts, Point{-80, -60} * full), rotateBy(cuts, -25)}), fadeOut(0.1f), removeSelf()}));
    parcel->setZ(1);
    parcel->run(sequence({wait(cuts), call([] { playSoundHelp("quillmoor_ner_kitchen"); }),
                          together({scaleTo(falls, full * 1.25f), rotateBy(falls, 14), fadeOut(falls)}), hide()}));
}

/// The shop and the packs take turns.
void ReflectionDecorateHome::offerTickets() {
    if (std::exchange(shopFirst, !shopFirst))
        BoxBoard::offerTickets();
    else
        FridgeDecorateHomeMerryRussia::open(*parent());
}

void ReflectionDecorateHome::teach() {
    const auto guide = LayerGuide::instance;
    const int box = usefulBox();
    if (!guide || box < 0) return;
    const auto known = lessonsOf(*its);
    const auto goOn = [this] { teach(); };
    if (guide->tryShow(known, 0, itsBox, {boxes->cell(box)}, [this, box] { press(box); })) return;
    if (guide->tryShow(known, 1, moreBoxes, {boxes->cell(box)}, goOn)) return;
    if (guide->tryShow(known, 2, itsChapter, {::find(panel, res::chapter_card)}, goOn)) return;
    guide->tryShow(known, 3, itsRoom, {button(res::room_button)}, [] {});
}
