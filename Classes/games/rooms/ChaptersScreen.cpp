#include "games/rooms/ChaptersScreen.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/graphics/Sprite.h"
#include "games/rooms/RoomPopups.h"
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

Sentence chapterName(const BoxedHome::Chapter& chapter, int number) {
    return chapter.name ? chapter.name : Sentence{txt::chapter, number + 1};
}

HelpPage helpOf(const BoxedHome& home) {
    return {home.rooms.size() > 1 ? res::rooms_help : res::sweet_help,
            {words::help_tickets, words::help_boxes, words::help_home}};
}

void showPiece(Sprite& on, const BoxedHome::Room& of, int piece, Size place) {
    on.setPicture(format(of.own, piece + 1));
    on.setScale(std::min({1.f, place.width / on.size().width, place.height / on.size().height}));
}

void LayerNiceHomePath::open(Node& over, const BoxedHome& its, int completed, std::function<void()> then) {
    openPopup<LayerNiceHomePath>(over, 0, res::LayerRoomChapters, its, completed, std::move(then));
}

bool LayerNiceHomePath::init(const BoxedHome& its, int completed, std::function<void()> then) {
    const float fits = std::min(1.f, float(designWidth) / 1220), apart = 300 * fits;
    constexpr Seconds begins = 0.8f, pops = 0.35f;
    constexpr int inSight = 3, faint = 90;
    if (!EventLayer::init(its.event, res::rooms_path)) return false;
    title(txt::chapters);
    on(its.changed, [this] { showTickets(); });
    image(res::held, res::picture)->setPicture(its.event.picture("tickets/"));
    const auto& room = its.rooms[size_t(its.room())];
    const int all = int(room.chapters.size()), now = its.isComplete() ? all : its.chapter();
    for (int chapter = 0; chapter < BoxedHome::mostChapters; chapter++) {
        const auto card = find(panel, series(res::part, chapter + 1));
        card->setVisible(chapter < all);
        if (chapter >= all) continue;
        card->setPosition(panel->size().width / 2 + apart * (float(chapter) - float(all - 1) / 2), card->position().y);
        card->setScale(fits);
        const auto& one = room.chapters[size_t(chapter)];
        const int found = its.foundOf(its.room(), chapter);
        if (chapter == now) find<Sprite>(card)->setPicture("rooms/chapter_now.png");
        for (int i = 0; i < inSight; i++) {
            const auto piece = find<Sprite>(card, series(res::part, i + 1));
            showPiece(*piece, room, its.firstOf(its.room(), chapter) + i, {76, 120});
            piece->setOpacity(i < found ? 255 : faint);
        }
        setTextFloor(find<Text>(card, "title"), chapterName(one, chapter));
        setTextFloor(find<Text>(card, res::tally, "Text"), outOf(found, one.pieces));
        find(card, res::tally)->setVisible(chapter == now);
        fitRewards(find(card, res::holder), one.prizes, {244, 156});
        const auto tick = find(card, res::tick), lock = find(card, res::lock);
        tick->setVisible(chapter < now);
        lock->setVisible(chapter > now);
        if (completed == none) continue;
        if (chapter == completed) {
            const float full = tick->scale().x;
            tick->setScale(0);
            tick->run(sequence({wait(begins), ease(Ease::backOut, scaleTo(pops, full))}));
        } else if (chapter == completed + 1) {
            lock->setVisible(true);
            lock->run(sequence({wait(begins + pops), together({scaleTo(pops, 2), fadeOut(pops)}), hide()}));
        }
    }
    setTextFloor(text(res::group, "Text"), words::room_reward, 2);
    fitRewards(find(panel, res::group, res::holder), room.prize, {330, 120});
    label(res::action_button, txt::chapter_on);
    onPress(res::help_button, sounds::confirm, [this, home = &its] { openHelp(*parent(), helpOf(*home)); });
    onPress(res::action_button, [this, then] { close(then); });
    onPress(res::more_button, sounds::confirm, [this, home = &its] { LayerMechanicClothShop::open(*parent(), *home); });
    if (completed != none) tell(begins + 2 * pops, [] {});
    return true;
}
