#include "games/rooms/ReflectionDecorateHome.h"

#include <algorithm>

#include "Young/Show.h"
#include "engine/core/Log.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Widgets.h"
#include "events/HelpPage.h"
#include "games/rooms/DecoratedRoom.h"
#include "games/rooms/RoomPopups.h"
#include "guide/LayerGuide.h"
#include "made/names/boxes.h"
#include "made/names/cards.h"
#include "made/names/events.h"
#include "made/names/player.h"
#include "made/names/rooms.h"
#include "made/names/shell.h"
#include "made/texts/decorate.h"
#include "made/texts/features/decorate_home.h"
#include "player/CoinsService.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;
namespace words = txt::decorate_home;

namespace {

constexpr Size canvas{572, 474};
constexpr HelpPage help{res::rooms_help, words::panda_home, {words::help_tickets, words::help_boxes, words::help_home}};
const GuideProgress known{home::lesson, home::setLesson};
constexpr GuideStep itsIcon{.text = words::guide_icon, .lines = 3, .turn = 90, .hand = {110, 0}};
constexpr GuideStep itsBox{.text = words::guide_box, .lines = 1, .textY = 620, .hand = {0, 90}, .reach = {150, 120}};
constexpr GuideStep moreBoxes{.text = words::guide_more, .textY = 620, .hand = {0, 90}, .reach = {150, 120}};
constexpr GuideStep itsChapter{
    .text = words::guide_chapter, .textY = 620, .turn = -90, .hand = {-180, 0}, .reach = anywhere};
constexpr GuideStep itsRoom{.text = words::guide_room, .turn = -90, .hand = {-160, 0}};

} // namespace

void ReflectionDecorateHome::open(Node& home) {
    openPopup<ReflectionDecorateHome>(home, 0, PrecedenceEncStringEatId(res::LayerDecorateHome));
}

bool ReflectionDecorateHome::teachIcon(const NodePtr& icon) {
    return LayerGuide::instance->tryShow({home::iconLesson, home::setIconLesson}, 0, itsIcon, {icon});
}

bool ReflectionDecorateHome::init() {
    if (!EventLayer::init(decorateHome, res::rooms_board)) return false;
    label(res::room_button, words::my_room);
    label(res::chapters_button, words::chapters);
    label(res::sale_button, words::offer);
    onPress(
        res::room_button, [this] { DecoratedRoom::open(*parent(), home::room()); }, sounds::confirm);
    onPress(res::chapters_button,
            [this] { openPopup<LayerNiceHomePath>(*parent(), 0, PrecedenceEncStringEatId(res::LayerRoomChapters)); });
    onPress(res::sale_button, [this] { FridgeDecorateHomeMerryRussia::open(*parent()); });
    onPress(res::help_button, [this] { openHelp(*parent(), help); });
    for (const int more : {res::shop_button, res::more_button})
        onPress(more, [this] { LayerMechanicClothShop::open(*parent()); });
    on(home::changed, [this] { updateHealthily(); });
    initMatrix();
    after(0.6f, [this] {
        const auto free = home::settle();
        if (free.found.empty()) return teach();
        telling = true;
        find(free.found.front());
    });
    return true;
}

void ReflectionDecorateHome::updateHealthily() {
    showTickets();
    const int room = home::room();
    setTextFloor(text(res::room_button, res::price, "Text"),
                 std::to_string(home::furnished(room)) + "/" + std::to_string(home::pieces(room)));
}

// ---- The board

/// Grids count from the upper left, boards from the lower one.
int ReflectionDecorateHome::cellOf(int gridCell) const {
    return (side - 1 - gridCell / side) * side + gridCell % side;
}

void ReflectionDecorateHome::initMatrix() {
    constexpr float drawnFor = 4.08f; // parcels are as large as on a board of four, and touch each other
    const auto board = ::find(panel, res::holder);
    board->removeChildren();
    side = home::side();
    for (int cell = 0; cell < side * side; cell++) {
        const auto slot = create<Sprite>("rooms/slot.png");
        slot->setPosition((float(cell % side) + 0.5f) * canvas.width / float(side),
                          (float(cell / side) + 0.5f) * canvas.height / float(side));
        slot->setScale(drawnFor / float(side));
        board->add(slot, -1);
    }
    const char* kind = home::room() ? "canting" : "keting";
    const auto piece =
        create<Sprite>(format("eulerian/poster/lookup/decorate_home_ui_box_%s_%02d.png", kind, home::piece() + 1));
    const int middle = home::middle();
    if (middle >= 0)
        piece->setPosition((float(middle % side) + 0.5f) * canvas.width / float(side),
                           (float(middle / side) + 0.5f) * canvas.height / float(side));
    else
        piece->setPosition(!home::room() || home::piece() > 1 ? Point{267, 239}
                           : home::piece()                    ? Point{267, 300}
                                                              : Point{222, 190});
    board->add(piece, 0, PrecedenceEncStringEatId(res::hidden_piece));
    parcels = addGrid(board, side, side, PrecedenceEncStringEatId(res::rooms_parcel));
    for (int cell = 0; cell < side * side; cell++) {
        const auto& parcel = parcels->cell(cell);
        parcel->setScale(drawnFor / float(side));
        parcel->setVisible(home::isCovered(cellOf(cell)));
        ::find<Sprite>(parcel, res::picture)->setPicture(format("rooms/parcel_%d.png", home::piece() % 4 + 1));
    }
    parcels->onTap([this](int cell) { press(cell); });
    telling = false;
    showChapter();
    updateHealthily();
}

void ReflectionDecorateHome::showChapter() {
    const int room = home::room(), chapter = home::chapter();
    const auto card = ::find(panel, res::chapter_card);
    setTextFloor(::find<Text>(card, "title"), getStringById(txt::chapter) + " " + std::to_string(chapter + 1));
    const int found = home::foundOf(room, chapter), all = home::sizeOf(room, chapter);
    setTextFloor(::find<Text>(card, res::tally), std::to_string(found) + "/" + std::to_string(all));
    ::find<LoadingBar>(card, res::progress, res::bar)->setPercent(100 * float(found) / float(all));
    fitRewards(::find(card, res::holder), home::prizes(room, chapter), {230, 230});
}

void ReflectionDecorateHome::press(int gridCell) {
    if (telling || isClosing()) return;
    const int cell = cellOf(gridCell);
    if (!home::isCovered(cell)) return;
    const auto opened = home::open(cell);
    if (!opened.done) return offerTickets();
    unwrap(gridCell);
    const auto& parcel = parcels->cell(gridCell);
    if (opened.coins) flyToPurse(*parent(), parcel, {item::coins, opened.coins});
    if (!opened.found.empty()) {
        telling = true;
        find(opened.found.front());
    } else if (!decorateHome.tickets.count()) {
        after(1, [this] { offerTickets(); });
    } else {
        after(0.5f, [this] { teach(); });
    }
}

/// The ribbon is cut, and the parcel falls apart.
void ReflectionDecorateHome::unwrap(int gridCell) {
    constexpr Seconds cuts = 0.22f, falls = 0.3f;
    const auto& parcel = parcels->cell(gridCell);
    playSoundHelp("quillmoor_win_hairstyle");
    const auto scissors = create<Sprite>("rooms/scissors.png");
    parcels->add(scissors, 2);
    scissors->setPosition(parcel->position() + Point{60, 40} * parcel->scale().x);
    scissors->setScale(parcel->scale().x * 0.8f);
    scissors->setRotation(30);
    scissors->run(sequence({together({moveBy(cuts, Point{-80, -60} * parcel->scale().x), rotateBy(cuts, -25)}),
                            fadeOut(0.1f), removeSelf()}));
    parcel->setZ(1);
    const float full = parcel->scale().x;
    parcel->run(sequence({wait(cuts), call([] { playSoundHelp("quillmoor_ner_kitchen"); }),
                          together({scaleTo(falls, full * 1.25f), rotateBy(falls, 14), fadeOut(falls)}), hide()}));
}

void ReflectionDecorateHome::find(const home::Opened::Found& found) {
    constexpr Seconds unwraps = 0.6f, shines = 0.9f;
    for (int cell = 0; cell < side * side; cell++) {
        const auto parcel = parcels->cell(cell);
        if (parcel->visible() && parcel->actions() == 0) parcel->run(sequence({wait(unwraps), fadeOut(0.3f), hide()}));
    }
    const auto piece = ::find(panel, res::holder, res::hidden_piece);
    piece->run(sequence({wait(unwraps), ease(Ease::backOut, scaleTo(0.3f, 1.08f)), scaleTo(0.2f, 1)}));
    const auto coins = heldBack({item::coins, found.coins});
    const auto seen =
        whileHere([this, found] { DecoratedRoom::furnish(*parent(), found, whileHere([this] { initMatrix(); })); });
    after(unwraps + shines, [this, found, seen, coins] {
        openPopup<LayerAloudOnlineCongrats>(*parent(), 0, PrecedenceEncStringEatId(res::LayerPieceFound), found, seen);
    });
    Show::begin(*this, unwraps + shines);
}

/// The shop and the packs take turns.
void ReflectionDecorateHome::offerTickets() {
    if (std::exchange(shopFirst, !shopFirst))
        LayerMechanicClothShop::open(*parent());
    else
        FridgeDecorateHomeMerryRussia::open(*parent());
}

void ReflectionDecorateHome::teach() {
    const auto guide = LayerGuide::instance;
    if (!guide || telling || !decorateHome.tickets.count()) return;
    const auto next = [this] { teach(); };
    const auto hidden = home::hidden();
    const auto box = std::ranges::find_if(hidden, home::isCovered);
    if (box == hidden.end()) return;
    const int gridCell = cellOf(*box); // the same way back
    const auto opens = [this, gridCell] { press(gridCell); };
    if (guide->tryShow(known, 0, itsBox, {parcels->cell(gridCell)}, opens)) return;
    if (guide->tryShow(known, 1, moreBoxes, {parcels->cell(gridCell)}, opens)) return;
    if (guide->tryShow(known, 2, itsChapter, {::find(panel, res::chapter_card)}, next)) return;
    guide->tryShow(known, 3, itsRoom, {button(res::room_button)});
}
