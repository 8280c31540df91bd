#include "games/rooms/BoxBoard.h"

#include <algorithm>
#include <utility>

#include "engine/core/Log.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Widgets.h"
#include "games/rooms/ChaptersScreen.h"
#include "games/rooms/DecoratedRoom.h"
#include "games/rooms/RoomPopups.h"
#include "made/names/events.h"
#include "made/names/player.h"
#include "made/names/rooms.h"
#include "made/names/shell.h"
#include "player/Rewards.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

bool BoxBoard::init(const BoxedHome& home, const Look& itsLook) {
    its = &home;
    look = itsLook;
    if (!EventLayer::init(home.event, look.layout, {.place = true})) return false;
    if (isNarrow()) fitToTablet();
    onPress(res::room_button, nullptr, [this] { DecoratedRoom::open(*parent(), *its, its->room()); });
    for (const int more : {res::shop_button, res::more_button})
        onPress(more, nullptr, [this] { LayerMechanicClothShop::open(*parent(), *its); });
    on(home.changed, [this] { updateHealthily(); });
    initMatrix();
    offer(0.6f, [this] {
        const auto free = its->settle();
        if (free.found.empty()) return teach();
        beginStory();
        find(free.found.front());
    });
    return true;
}

/// The board stands between what is at its sides.
void BoxBoard::fitToTablet() {
    constexpr float cardScale = 0.9f, cardWidth = 264;
    const float wide = float(designWidth), left = (panel->size().width - wide) / 2;
    const auto frame = ::find(panel, res::frame);
    const float scale = std::min(1.f, (wide - look.beside - cardWidth) / frame->size().width);
    const Point from = frame->position(), to{left + (look.beside + wide - cardWidth) / 2, from.y};
    for (const int name : {res::frame, res::holder, res::again_button}) {
        const auto part = panel->child(PartName(name));
        if (!part) continue;
        part->setPosition(to + (part->position() - from) * scale);
        part->setScale(scale);
    }
    const auto card = ::find(panel, res::chapter_card);
    card->setScale(cardScale);
    card->setPosition(left + wide - cardWidth / 2, card->position().y);
}

void BoxBoard::updateHealthily() {
    showTickets();
}

void BoxBoard::initMatrix() {
    const auto board = ::find(panel, res::holder);
    board->removeChildren();
    side = its->side();
    const float scale = look.drawnFor / float(side);
    boxes = addGrid(board, side, side, PartName(look.box));
    const auto addSlot = [&](int cell, int z) {
        const auto slot = create<Sprite>(look.slot);
        slot->setPosition(boxes->middle(cell));
        slot->setScale(scale);
        board->add(slot, z);
        return slot;
    };
    lids.assign(size_t(side * side), nullptr);
    for (int cell = 0; cell < side * side; cell++) {
        addSlot(cell, -3);
        const auto& box = boxes->cell(cell);
        box->setScale(scale);
        box->setVisible(its->isCovered(cellOf(cell)));
        if (box->visible()) lids[size_t(cell)] = addSlot(cell, -1);
    }
    if (!its->isComplete()) {
        const auto piece = create<Sprite>(format(its->rooms[size_t(its->room())].hidden, its->piece() + 1));
        const Point middle = its->middle();
        piece->setPosition(middle.x * board->size().width, middle.y * board->size().height);
        board->add(piece, -2, PartName(res::hidden_piece));
    }
    boxes->onTap([this](int cell) { press(cell); });
    endStory();
    showChapter();
    updateHealthily();
}

/// As it is when the board is laid: a room that has just been finished is celebrated first.
void BoxBoard::showChapter() {
    const int chapter = its->chapter();
    const auto& all = its->rooms[size_t(its->room())].chapters[size_t(chapter)];
    const int found = its->foundOf(its->room(), chapter);
    const auto card = ::find(panel, res::chapter_card);
    setTextFloor(::find<Text>(card, "title"), chapterName(all, chapter));
    setTextFloor(::find<Text>(card, res::tally), outOf(found, all.pieces));
    ::find<LoadingBar>(card, res::progress, res::bar)->setPercent(100 * float(found) / float(all.pieces));
    fitRewards(::find(card, res::holder), all.prizes, {230, 230});
    const int room = its->room();
    setTextFloor(text(res::room_button, res::price, "Text"),
                 outOf(its->furnished(room), its->rooms[size_t(room)].pieces()));
}

void BoxBoard::press(int gridCell) {
    if (isTelling() || isClosing()) return;
    const int cell = cellOf(gridCell);
    if (!its->isCovered(cell)) return;
    const auto opened = its->open(cell);
    if (!opened.done) return offerTickets();
    unwrap(boxes->cell(gridCell));
    uncover(gridCell, 0.2f);
    const Seconds shown = opened.coins ? showCoins(gridCell, opened.coins) : 0;
    if (!opened.found.empty()) {
        beginStory();
        return find(opened.found.front(), shown);
    }
    constexpr Seconds settles = 1.2f;
    tell(settles, [this, shown] {
        if (its->event.tickets.count()) return teach();
        offer(std::max(shown - settles, 0.f), [this] { offerTickets(); });
    });
}

/// They lie under the box, and stay for a moment: one sees how many. Gives back how long it takes until they have left.
Seconds BoxBoard::showCoins(int gridCell, int amount) {
    constexpr Seconds seen = 1.2f, leave = 0.18f;
    const Size board = ::find(panel, res::holder)->size(), most{170, 110};
    const auto heap = create<Node>();
    heap->setPosition(boxes->middle(gridCell));
    boxes->add(heap);
    fitRewards(heap, {{item::coins, amount}},
               {std::min(board.width / float(side), most.width), std::min(board.height / float(side), most.height)});
    after(seen, [this, heap, amount, held = holdBack({item::coins, amount})] {
        playSoundHelp(sounds::itemsFly);
        flyToPurse(*parent(), heap, {item::coins, amount});
        held->land(); // from now on the purse waits for what flies
        heap->remove();
    });
    return seen + leave;
}

/// What lies there comes to light while the box goes.
void BoxBoard::uncover(int gridCell, Seconds after) {
    const auto lid = std::exchange(lids[size_t(gridCell)], nullptr);
    if (lid) lid->run(sequence({wait(after), fadeOut(0.2f), removeSelf()}));
}

void BoxBoard::offerTickets() {
    LayerMechanicClothShop::open(*parent(), *its);
}

int BoxBoard::usefulBox() const {
    if (isTelling() || !its->event.tickets.count()) return -1;
    const auto hidden = its->hidden();
    const auto box = std::ranges::find_if(hidden, [this](int cell) { return its->isCovered(cell); });
    return box == hidden.end() ? -1 : cellOf(*box);
}

GuideProgress BoxBoard::lessonsOf(const BoxedHome& home) {
    return {[&home] { return home.lesson(); }, [&home](int step) { home.setLesson(step); }};
}

void BoxBoard::find(const BoxedHome::Found& found, Seconds later) {
    constexpr Seconds unwraps = 0.3f, shines = 0.5f;
    for (int cell = 0; cell < side * side; cell++) {
        const auto& box = boxes->cell(cell);
        if (!box->visible() || box->actions()) continue;
        box->run(sequence({wait(unwraps), fadeOut(0.2f), hide()}));
        uncover(cell, unwraps);
    }
    const auto piece = ::find(panel, res::holder, res::hidden_piece);
    piece->run(sequence({wait(unwraps), ease(Ease::backOut, scaleTo(0.25f, 1.08f)), scaleTo(0.15f, 1)}));
    const auto seen = whileHere([this, found, piece, prizes = DecoratedRoom::holdPrizes(*its, found)] {
        tell(moveOut(piece), [this, found, prizes] {
            DecoratedRoom::furnish(*parent(), *its, found, prizes, whileHere([this] { initMatrix(); }));
        });
    });
    toCome = {holdBack({item::coins, found.coins})};
    tell(later + unwraps + shines, [this, found, seen] {
        openPopup<LayerAloudOnlineCongrats>(*parent(), 0, res::LayerPieceFound, *its, found, seen);
        toCome.clear();
    });
}

/// It flies to the button behind which it will stand. Gives back how long that takes.
Seconds BoxBoard::moveOut(const NodePtr& piece) {
    constexpr Seconds rises = 0.3f, stays = 0.8167f;
    constexpr float high = 120, small = 120, fast = 1000; // points a second
    const float full = piece->parent()->scale().x, longest = std::max(piece->size().width, piece->size().height);
    const Point from = panel->ownPoint(piece->worldPosition()), to = button(res::room_button)->position();
    const Seconds flies = (to - from).length() / fast;
    piece->remove();
    panel->add(piece, 50);
    piece->setPosition(from);
    piece->setScale(full);
    playSoundHelp("quillmoor_sid_age");
    piece->run(
        sequence({scaleTo(rises, full * 1.1f), wait(stays), call([] { playSoundHelp("quillmoor_rou_bookkeeping"); }),
                  together({jumpTo(flies, to, high), scaleTo(flies, small / longest)}),
                  call([] { playSoundHelp("quillmoor_gen_tool"); }), removeSelf()}));
    return rises + stays + flies;
}
