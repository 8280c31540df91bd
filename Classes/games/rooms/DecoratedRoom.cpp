#include "games/rooms/DecoratedRoom.h"

#include <algorithm>

#include "Young/Effects.h"
#include "Young/Random.h"
#include "engine/graphics/Sprite.h"
#include "games/rooms/BoxBoard.h"
#include "games/rooms/ChaptersScreen.h"
#include "games/rooms/RoomPopups.h"
#include "guide/Guide.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/rooms.h"
#include "made/names/shell.h"
#include "made/texts/decorate.h"
#include "made/texts/features/decorate_home.h"
#include "player/Rewards.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;
namespace words = txt::decorate_home;

namespace {

constexpr GuideStep itsDoor{.text = words::guide_door, .lines = 3, .turn = -90, .hand = {-120, 0}, .reach = {150, 280}};

} // namespace

void DecoratedRoom::open(Node& over, const BoxedHome& home, int room) {
    openPopup<DecoratedRoom>(over, 0, PartName(home.rooms[size_t(room)].layer), home, room, home.furnished(room));
}

DecoratedRoom::Prizes DecoratedRoom::holdPrizes(const BoxedHome& home, const BoxedHome::Found& found) {
    const auto& whole = home.rooms[size_t(found.room)];
    Prizes prizes;
    if (found.chapter >= 0) prizes.chapter = holdBack(whole.chapters[size_t(found.chapter)].prizes);
    if (found.whole) prizes.room = holdBack(whole.prize);
    return prizes;
}

void DecoratedRoom::furnish(Node& over, const BoxedHome& home, const BoxedHome::Found& found, Prizes prizes,
                            std::function<void()> then) {
    const std::string name = PartName(home.rooms[size_t(found.room)].layer);
    const auto popup = openPopup<DecoratedRoom>(over, 0, name, home, found.room, found.piece);
    if (!popup) return then();
    popup->left = std::move(then);
    popup->toCome = std::move(prizes);
    popup->tell(0.6f, [popup = popup.get(), found] { popup->appear(found); });
}

bool DecoratedRoom::init(const BoxedHome& home, int which, int pieces) {
    its = &home;
    room = which;
    standing = pieces;
    const auto& whole = its->rooms[size_t(room)];
    if (!EventLayer::init(its->event, whole.layout, {.place = true})) return false;
    title(whole.name);
    for (int piece = standing; piece < whole.pieces(); piece++)
        find(panel, series(res::furniture, piece + 1))->setVisible(false);
    showCount();
    fitRewards(find(panel, res::group, res::holder), whole.prize, {330, 120});
    onPress(res::close_button, [this] { go(); });
    for (int chapter = 1; chapter <= chapters(); chapter++)
        if (const auto shade = panel->child(series(res::shade, chapter))) shade->setVisible(false);
    if (its->rooms.size() > 1) showDoor();
    if (isNarrow()) fitToTablet();
    every(2.4f, [this](Seconds) { liveOn(); });
    return true;
}

/// The room is narrower there, and the furniture as much smaller; it stays on its feet.
void DecoratedRoom::fitToTablet() {
    const float scale = float(designWidth) / panel->size().width, middle = panel->size().width / 2;
    const std::string furniture = PartName(res::furniture), shade = PartName(res::shade);
    const auto squeeze = [scale](const NodePtr& what) { what->setScale(what->scale().x * scale, what->scale().y); };
    for (const auto& part : panel->children()) {
        if (part->name().starts_with(furniture)) {
            const Point at = part->position();
            part->setPosition(middle + (at.x - middle) * scale, at.y - part->size().height * (1 - scale) / 2);
            part->setScale(scale);
        } else if (part->name().starts_with(shade) || part->name() == PartName(res::ground)) {
            squeeze(part);
        }
    }
    if (its->rooms.size() == 1) { // its prizes stand between the title and the cross
        const auto prizes = find(panel, res::group);
        prizes->setScale(0.66f);
        prizes->setPosition(prizes->position() - Point{24, 0});
    }
    const auto lives = find(panel, res::art); // here it is at home
    lives->setVisible(true);
    lives->setPosition(middle + (lives->position().x - middle) * scale, lives->position().y);
    const auto behind = find(root, res::dimmer);
    for (const auto& ground : behind->children()) squeeze(ground);
}

void DecoratedRoom::showCount() {
    const int all = its->rooms[size_t(room)].pieces();
    setTextFloor(text(res::held, "Text"), outOf(standing, all));
}

void DecoratedRoom::go() {
    close([this] {
        if (left) left();
    });
}

/// How many are complete.
int DecoratedRoom::chapters() const {
    int complete = 0, rest = standing;
    for (const auto& chapter : its->rooms[size_t(room)].chapters) {
        rest -= chapter.pieces;
        complete += rest >= 0;
    }
    return complete;
}

void DecoratedRoom::showDoor() {
    setTextFloor(text(res::group, "Text"), words::room_reward, 2);
    const int other = 1 - room;
    const bool isOpen = room == 1 || standing == its->rooms[0].pieces();
    const auto door = button(res::door_button);
    setTextFloor(find<Text>(door, res::badge, "Text"), its->rooms[size_t(other)].name);
    find(door, res::lock)->setVisible(!isOpen);
    door->setEnabled(isOpen);
    onPress(door, "quillmoor_ima_pattern", [this, other] {
        open(*parent(), *its, other);
        go();
    });
}

/// The room is complete: its lock falls, and the next one waits.
void DecoratedRoom::unlockDoor() {
    constexpr Seconds seen = 0.3f, falls = 0.5f;
    const auto door = button(res::door_button);
    door->setEnabled(true);
    find(door, res::lock)
        ->run(sequence({wait(seen), call([] { playSoundHelp("quillmoor_inv_align"); }), scaleTo(0.12f, 1.3f),
                        together({ease(Ease::cubicIn, moveBy(falls, {0, -110})), fadeOut(falls)}), hide()}));
    tell(seen + 2 * falls, [this, door] {
        if (const auto guide = LayerGuide::instance)
            guide->tryShow(BoxBoard::lessonsOf(*its), 4, itsDoor, {door}, [] {});
    });
}

/// Now and then one of the pieces stretches.
void DecoratedRoom::liveOn() {
    const auto piece = image(series(res::furniture, 1 + chance::below(standing)));
    if (!standing || piece->actions()) return;
    const float full = piece->scale().x, low = piece->size().height * full * 0.02f;
    piece->run(sequence({together({scaleTo(0.1f, full * 1.04f, full * 0.96f), moveBy(0.1f, {0, -low})}),
                         together({scaleTo(0.14f, full * 0.98f, full * 1.04f), moveBy(0.14f, {0, 2 * low})}),
                         together({scaleTo(0.16f, full), moveBy(0.16f, {0, -low})})}));
}

/// It drops into its place, and says its name.
void DecoratedRoom::appear(const BoxedHome::Found& found) {
    constexpr Seconds falls = 0.4f;
    const Seconds enjoys = found.room ? 1.9f : 0.8f;
    const auto piece = image(series(res::furniture, found.piece + 1));
    const Point place = piece->position();
    const float full = piece->scale().x;
    piece->setVisible(true);
    piece->setPosition(place + Point{0, 240});
    playSoundHelp("quillmoor_qui_corba");
    piece->run(sequence({ease(Ease::cubicIn, moveTo(falls, place)), scaleTo(0.08f, full * 1.12f, full * 0.86f),
                         scaleTo(0.12f, full * 0.95f, full * 1.06f), scaleTo(0.1f, full)}));
    after(falls, [this, piece, found, enjoys] {
        addGladEffect(*panel, "ski/quillmoor_awa_bearborn.plist", piece->position(), {0.5f, 0.5f}, 1)->setZ(50);
        hangSignOver(*piece);
        hint(getStringById(its->rooms[size_t(room)].firstPiece + found.piece));
        standing = found.piece + 1;
        showCount();
        if (const auto shade = panel->child(series(res::shade, chapters()))) shade->run(fadeOut(enjoys));
    });
    tell(falls + enjoys, [this, found] { celebrate(found); });
}

/// Its name stands at the piece, and whole on the screen.
void DecoratedRoom::hangSignOver(const Node& piece) {
    constexpr float above = 64, aside = 180, highest = 530; // the purse has room above it
    const auto sign = find(panel, res::hint_bubble);
    const float middle = panel->size().width / 2, reach = float(designWidth) / 2 - aside;
    const float top = piece.position().y + piece.size().height * piece.scale().y / 2;
    sign->setPosition(std::clamp(piece.position().x, middle - reach, middle + reach), std::min(top + above, highest));
}

void DecoratedRoom::celebrate(const BoxedHome::Found& found) {
    if (found.chapter < 0) return;
    const auto leadOn = whileHere([this, found] {
        if (its->rooms.size() < 2) return;
        if (found.room == 1)
            openPopup<RestaurantDecorateHomeVisitorGrid>(*parent(), 0, res::LayerRoomsAgain,
                                                         whileHere([this] { go(); }));
        else
            unlockDoor();
    });
    const auto& whole = its->rooms[size_t(room)];
    const auto reward = whileHere([this, &whole, leadOn] {
        openPopup<icecreamKiteAllAndEducation>(*parent(), 0, "LayerRoomReward", whole, leadOn);
        toCome.room.clear();
    });
    const auto next = whileHere([this, found, &whole, reward] {
        if (!found.whole) return LayerNiceHomePath::open(*parent(), *its, found.chapter, whileHere([this] { go(); }));
        if (its->rooms.size() < 2) return reward();
        openPopup<LayerDecorateThanEarthAll>(*parent(), 0, res::LayerRoomComplete, whole, reward);
    });
    openPopup<LayerDecoratePoolingCongratsHmn>(*parent(), 0, res::LayerChapterComplete, *its, found, next);
    toCome.chapter.clear();
}
