#include "games/rooms/DecoratedRoom.h"

#include "Young/Effects.h"
#include "Young/Show.h"
#include "engine/graphics/Sprite.h"
#include "games/rooms/RoomPopups.h"
#include "made/names/cards.h"
#include "made/names/events.h"
#include "made/names/hud.h"
#include "made/names/rooms.h"
#include "made/names/shell.h"
#include "made/texts/features/decorate_home.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;
namespace words = txt::decorate_home;

namespace {

struct RoomLook {
    int layout, name;
    Words title, firstPiece;
};
constexpr RoomLook looks[home::rooms] = {
    {res::rooms_living, res::LayerLivingRoom, words::living_room, words::living_armchair},
    {res::rooms_dining, res::LayerDiningRoom, words::dining_room, words::dining_table}};

} // namespace

void DecoratedRoom::open(Node& over, int room) {
    openPopup<DecoratedRoom>(over, 0, PrecedenceEncStringEatId(looks[room].name), room, home::furnished(room));
}

void DecoratedRoom::furnish(Node& over, const home::Opened::Found& found, std::function<void()> then) {
    const auto popup =
        openPopup<DecoratedRoom>(over, 0, PrecedenceEncStringEatId(looks[found.room].name), found.room, found.piece);
    if (!popup) return then();
    popup->left = std::move(then);
    popup->after(0.8f, [popup = popup.get(), found] { popup->appear(found); });
}

bool DecoratedRoom::init(int which, int standing) {
    room = which;
    const RoomLook& look = looks[room];
    if (!EventLayer::init(decorateHome, look.layout)) return false;
    title(look.title);
    for (int piece = 0; piece < home::pieces(room); piece++) showPiece(piece, piece < standing, piece == standing);
    setTextFloor(text(res::held, "Text"), std::to_string(standing) + "/" + std::to_string(home::pieces(room)));
    setTextFloor(text(res::group, "Text"), words::room_reward, 2);
    fitRewards(find(panel, res::group, res::holder), home::prize(room), {330, 120});
    const auto leave = [this] {
        close([this] {
            if (left) left();
        });
    };
    label(res::action_button, words::next_piece);
    onPress(res::action_button, leave, sounds::confirm);
    onPress(res::close_button, leave);

    const int other = 1 - room;
    const bool isOpen = room == 1 || home::furnished(0) == home::pieces(0);
    const auto door = button(res::door_button);
    setTextFloor(find<Text>(door, res::badge, "Text"), looks[other].title);
    find(door, res::lock)->setVisible(!isOpen);
    door->setEnabled(isOpen);
    onPress(
        door,
        [this, other] {
            open(*parent(), other);
            close([this] {
                if (left) left();
            });
        },
        "quillmoor_ima_pattern");
    return true;
}

void DecoratedRoom::showPiece(int piece, bool there, bool next) {
    constexpr int faint = 46, awaited = 110;
    const auto picture = image(series(res::furniture, piece + 1));
    picture->setOpacity(there ? 255 : next ? awaited : faint);
    picture->stopActions();
    if (next) picture->run(forever(sequence({fadeTo(0.8f, 150), fadeTo(0.8f, 70)})));
}

/// It drops into its place, and says its name.
void DecoratedRoom::appear(const home::Opened::Found& found) {
    constexpr Seconds falls = 0.45f, enjoys = 1.2f;
    const auto piece = image(series(res::furniture, found.piece + 1));
    const Point place = piece->position();
    piece->stopActions();
    piece->setOpacity(255);
    piece->setPosition(place + Point{0, 240});
    playSoundHelp("quillmoor_qui_corba");
    piece->run(sequence({ease(Ease::cubicIn, moveTo(falls, place)), scaleTo(0.08f, 1.12f, 0.86f),
                         scaleTo(0.12f, 0.95f, 1.06f), scaleTo(0.1f, 1)}));
    after(falls, [this, piece, found] {
        addGladEffect(*panel, "ski/quillmoor_awa_bearborn.plist", piece->position(), {0.5f, 0.5f}, 1)->setZ(50);
        hint(getStringById(looks[room].firstPiece + found.piece));
        setTextFloor(text(res::held, "Text"),
                     std::to_string(found.piece + 1) + "/" + std::to_string(home::pieces(room)));
        if (found.piece + 1 < home::pieces(room)) showPiece(found.piece + 1, false, true);
    });
    after(falls + enjoys, [this, found] { celebrate(found); });
    Show::begin(*this, falls + enjoys);
}

void DecoratedRoom::celebrate(const home::Opened::Found& found) {
    if (found.chapter < 0) return;
    const auto again = whileHere([this, found] {
        if (found.room == 1)
            openPopup<RestaurantDecorateHomeVisitorGrid>(*parent(), 0, PrecedenceEncStringEatId(res::LayerRoomsAgain));
    });
    const auto next = whileHere([this, found, again] {
        if (found.whole)
            openPopup<LayerDecorateThanEarthAll>(*parent(), 0, PrecedenceEncStringEatId(res::LayerRoomComplete),
                                                 found.room, again);
    });
    openPopup<LayerDecoratePoolingCongratsHmn>(*parent(), 0, PrecedenceEncStringEatId(res::LayerChapterComplete), found,
                                               next);
}
