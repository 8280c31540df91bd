#include "games/rooms/RoomPopups.h"

#include "engine/graphics/Sprite.h"
#include "games/rooms/ChaptersScreen.h"
#include "games/rooms/PandaRooms.h"
#include "made/names/parts.h"
#include "made/names/rooms.h"
#include "made/names/shell.h"
#include "made/texts/decorate.h"
#include "made/texts/features/decorate_home.h"
#include "made/texts/general.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;
namespace words = txt::decorate_home;

bool LayerAloudOnlineCongrats::init(const BoxedHome& its, const BoxedHome::Found& found, std::function<void()> seen) {
    const std::string layout = PartName(res::rooms_found_popup);
    const PopupStyle style{.dim = 220, .sound = "quillmoor_exa_scenery"};
    if (!RewardPopup::init(layout, {{item::coins, found.coins}}, {.then = std::move(seen)}, style)) return false;
    title(txt::wonderful);
    setTextFloor(text(res::message), txt::piece_found);
    showPiece(*image(res::picture), its.rooms[size_t(found.room)], found.piece, {260, 172});
    label(res::action_button, txt::collect_reward);
    onPress(res::action_button, sounds::confirm, [this] { fly(0.5f); });
    tiles = {find(panel, res::amount)};
    count(found);
    return true;
}

/// The coins run up. Where they count twice, a stamp says so and jumps onto them, and they run on.
void LayerAloudOnlineCongrats::count(const BoxedHome::Found& found) {
    constexpr Seconds begins = 0.25f, runs = 0.8f;                                             // once
    constexpr Seconds waits = 0.5f, pops = 0.5f, isRead = 0.83f, jumps = 0.75f, rests = 0.37f; // in between
    const auto runUp = [this](Seconds later, int from, int to) {
        const auto show = [amount = tiles[0]](float now) { setAmount(amount, int(now)); };
        run(sequence({wait(later), call([] { playSoundHelp("quillmoor_rea_dead"); }),
                      follow(runs, float(from), float(to), show)}));
        return later + runs;
    };
    setAmount(tiles[0], 0);
    Seconds told = runUp(begins, 0, found.doubled ? found.coins / 2 : found.coins);
    if (found.doubled) {
        const auto stamp = find(panel, "extra");
        const float full = stamp->scale().x;
        stamp->setScale(0);
        stamp->run(sequence({wait(told + waits), call([] { playSoundHelp("quillmoor_rad_nonumber"); }), show(),
                             ease(Ease::backOut, scaleTo(pops, full)), wait(isRead),
                             jumpTo(jumps, tiles[0]->position(), 120), hide()}));
        told = runUp(told + waits + pops + isRead + jumps + rests, found.coins / 2, found.coins);
    }
    const auto collects = button(res::action_button);
    collects->setVisible(false);
    collects->run(sequence({wait(told), scaleTo(0, 0), show(), ease(Ease::backOut, scaleTo(0.3f, 1))}));
    tell(told);
}

bool LayerDecoratePoolingCongratsHmn::init(const BoxedHome& its, const BoxedHome::Found& found,
                                           std::function<void()> seen) {
    const std::string layout = PartName(res::rooms_chapter_popup);
    const auto& chapters = its.rooms[size_t(found.room)].chapters;
    const PopupStyle style{.dim = 220, .sound = "quillmoor_per_or"};
    if (!RewardPopup::init(layout, chapters[size_t(found.chapter)].prizes, {.then = std::move(seen)}, style))
        return false;
    title(txt::chapter_complete);
    text(res::message)->setVisible(!found.whole);
    if (!found.whole) {
        const int next = found.chapter + 1;
        const Words name = chapters[size_t(next)].name;
        setTextFloor(text(res::message), {txt::next_chapter, name ? getStringById(name) : std::to_string(next + 1)});
    }
    label(res::action_button, txt::collect_reward);
    onPress(res::action_button, nullptr, [this] { fly(0.2f); });
    tiles = addRewards(find(panel, res::holder), goods, int(goods.size()));
    return true;
}

bool LayerDecorateThanEarthAll::init(const BoxedHome::Room& room, std::function<void()> read) {
    if (!Popup::init(res::rooms_again_popup, {.dim = 220, .sound = "quillmoor_suc_impossible"})) return false;
    title(words::room_complete);
    setTextFloor(text(res::message), room.praise, 2);
    label(res::action_button, txt::ok);
    onPress(res::action_button, [this, read = std::move(read)] { close(read); });
    return true;
}

bool icecreamKiteAllAndEducation::init(const BoxedHome::Room& room, std::function<void()> seen) {
    const std::string layout = PartName(res::rooms_complete_popup);
    const PopupStyle style{.dim = 220, .sound = "quillmoor_emp_build_in"};
    if (!RewardPopup::init(layout, room.prize, {.then = std::move(seen)}, style)) return false;
    title(txt::wonderful);
    setTextFloor(text(res::message), room.praise, 2);
    label(res::action_button, txt::collect_reward);
    onPress(res::action_button, nullptr, [this] { fly(0.4f); });
    tiles = addRewards(find(panel, res::holder), goods, int(goods.size()));
    return true;
}

bool RestaurantDecorateHomeVisitorGrid::init(std::function<void()> read) {
    if (!Popup::init(res::rooms_again_popup, {.dim = 220})) return false;
    title(words::new_start);
    setTextFloor(text(res::message), txt::rooms_again, 2);
    label(res::action_button, txt::ok);
    onPress(res::action_button, [this, read = std::move(read)] { close(read); });
    return true;
}

// ---- Shops

void LayerMechanicClothShop::open(Node& over, const BoxedHome& its) {
    openPopup<LayerMechanicClothShop>(over, 0, res::LayerRoomShop, its);
}

bool LayerMechanicClothShop::init(const BoxedHome& home) {
    its = &home;
    if (!Popup::init(res::rooms_shop_popup, {.dim = 220})) return false;
    title(words::shop);
    for (int pack = 0; pack < BoxedHome::packCount; pack++) {
        const auto window = find(panel, series(res::part, pack + 1));
        fitRewards(find(window, res::holder), its->packs[size_t(pack)], {240, 220});
        const auto takes = find<Button>(window, res::buy_button);
        setPrice(takes, pack ? 0 : its->event.sales.front().products.front().number);
        onPress(takes, sounds::confirm, [this, pack] { take(pack); });
    }
    on(its->changed, [this] { updateHealthily(); });
    updateHealthily();
    return true;
}

void LayerMechanicClothShop::updateHealthily() {
    for (int pack = 0; pack < BoxedHome::packCount; pack++) {
        const auto window = find(panel, series(res::part, pack + 1));
        find(window, res::tick)->setVisible(its->isTaken(pack));
        find(window, res::buy_button)->setVisible(!its->isTaken(pack));
        find(window, res::lock)->setVisible(!its->isTaken(pack) && !its->isOpen(pack));
    }
}

/// What comes with the bought pack shakes its head until then.
void LayerMechanicClothShop::take(int pack) {
    if (!its->isOpen(pack)) {
        constexpr float tilts[][4] = {{-20, 16, -10, 5}, {-16, 12, -6, 3}};
        const auto& [first, back, again, last] = tilts[pack - 1];
        const auto window = find(panel, series(res::part, pack + 1));
        playSoundHelp("quillmoor_bro_surfing");
        window->stopActions();
        window->run(sequence({wait(0.3f), rotateTo(0.1333f, first), rotateTo(0.2f, back), rotateTo(0.1667f, again),
                              rotateTo(0.1f, last), rotateTo(0.0667f, 0)}));
        return;
    }
    const auto goods = its->take(pack);
    const auto tiles = find(panel, series(res::part, pack + 1), res::holder)->children();
    for (size_t i = 0; i < goods.size() && i < tiles.size(); i++) flyToPurse(*parent(), tiles[i], goods[i]);
}

void FridgeDecorateHomeMerryRussia::open(Node& over) {
    openPopup<FridgeDecorateHomeMerryRussia>(over, 0, res::LayerRoomTickets);
}

bool FridgeDecorateHomeMerryRussia::init() {
    if (!Popup::init(res::rooms_tickets_popup)) return false;
    title(words::more_tickets);
    for (int number = 1; const Product& pack : decorateHome.sales.back().products) {
        const auto window = find(panel, series(res::part, number++));
        fitRewards(find(window, res::holder), pack.goods, {230, 220});
        const auto buys = find<Button>(window, res::buy_button);
        setPrice(buys, pack.number);
        onPress(buys, sounds::confirm, [pack] { order(pack); });
    }
    return true;
}
