#include "games/rooms/RoomPopups.h"

#include "engine/core/Log.h"
#include "engine/graphics/Sprite.h"
#include "made/names/cards.h"
#include "made/names/events.h"
#include "made/names/hud.h"
#include "made/names/rooms.h"
#include "made/names/sales.h"
#include "made/names/shell.h"
#include "made/names/shop.h"
#include "made/texts/decorate.h"
#include "made/texts/features/decorate_home.h"
#include "made/texts/general.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;
namespace words = txt::decorate_home;

namespace {

std::string pictureOf(int room, int piece) {
    return format("eulerian/poster/lookup/decorate_home_collect_%s_item_%02d.png", room ? "canting" : "keting",
                  piece + 1);
}

} // namespace

bool LayerAloudOnlineCongrats::init(const home::Opened::Found& found, std::function<void()> seen) {
    const std::string layout = PrecedenceEncStringEatId(res::rooms_found_popup);
    const RewardShow show{.owned = true, .then = std::move(seen)};
    if (!RewardPopup::init(layout, {.opens = 40}, {{item::coins, found.coins}}, show)) return false;
    title(words::wonderful);
    setTextFloor(text(res::message), txt::piece_found);
    image(res::picture)->setPicture(pictureOf(found.room, found.piece));
    setAmount(find(panel, res::amount), found.coins);
    find(panel, "extra")->setVisible(found.doubled);
    label(res::action_button, txt::collect_reward);
    tiles = {find(panel, res::amount)};
    onPress(res::action_button, [this] { fly(); });
    return true;
}

bool LayerDecoratePoolingCongratsHmn::init(const home::Opened::Found& found, std::function<void()> seen) {
    const std::string layout = PrecedenceEncStringEatId(res::rooms_chapter_popup);
    const RewardShow show{.owned = true, .then = std::move(seen)};
    if (!RewardPopup::init(layout, {.opens = 35}, home::prizes(found.room, found.chapter), show)) return false;
    title(txt::chapter_complete);
    text(res::message)->setVisible(!found.whole);
    setTextFloor(text(res::message), getStringById(txt::next_chapter) + " " + std::to_string(found.chapter + 2));
    label(res::action_button, txt::collect_reward);
    tiles = addRewards(find(panel, res::holder), goods, int(goods.size()));
    onPress(res::action_button, [this] { fly(); });
    return true;
}

bool LayerDecorateThanEarthAll::init(int room, std::function<void()> seen) {
    const std::string layout = PrecedenceEncStringEatId(res::rooms_complete_popup);
    const PopupStyle style{.opens = 35, .sound = "quillmoor_suc_impossible"};
    if (!RewardPopup::init(layout, style, home::prize(room), {.owned = true, .then = std::move(seen)})) return false;
    title(words::room_complete);
    setTextFloor(text(res::message), txt::room_complete, 2);
    label(res::action_button, txt::collect_reward);
    tiles = addRewards(find(panel, res::holder), goods, int(goods.size()));
    onPress(res::action_button, [this] { fly(); });
    return true;
}

bool RestaurantDecorateHomeVisitorGrid::init() {
    if (!Popup::init(res::rooms_again_popup)) return false;
    title(words::new_start);
    setTextFloor(text(res::message), txt::rooms_again, 2);
    label(res::action_button, txt::ok);
    onPress(res::action_button, [this] { close(); });
    return true;
}

bool LayerNiceHomePath::init() {
    constexpr float apart = 300;
    if (!EventLayer::init(decorateHome, res::rooms_path)) return false;
    title(txt::chapters);
    const int room = home::room(), all = home::chapters(room), now = home::chapter();
    int first = 0;
    for (int chapter = 0; chapter < home::mostChapters; chapter++) {
        const auto card = find(panel, series(res::part, chapter + 1));
        card->setVisible(chapter < all);
        if (chapter >= all) continue;
        card->setPosition(panel->size().width / 2 + apart * (float(chapter) - float(all - 1) / 2), card->position().y);
        const int found = home::foundOf(room, chapter), size = home::sizeOf(room, chapter);
        find<Sprite>(card, res::picture)->setPicture(pictureOf(room, first));
        setTextFloor(find<Text>(card, "title"), getStringById(txt::chapter) + " " + std::to_string(chapter + 1));
        setTextFloor(find<Text>(card, res::tally), std::to_string(found) + "/" + std::to_string(size));
        fitRewards(find(card, res::holder), home::prizes(room, chapter), {230, 130});
        find(card, res::tick)->setVisible(chapter < now);
        find(card, res::lock)->setVisible(chapter > now);
        first += size;
    }
    setTextFloor(text(res::group, "Text"), words::room_reward, 2);
    fitRewards(find(panel, res::group, res::holder), home::prize(room), {330, 120});
    label(res::action_button, txt::chapter_on);
    onPress(
        res::action_button, [this] { close(); }, sounds::confirm);
    onPress(res::more_button, [this] { LayerMechanicClothShop::open(*parent()); });
    return true;
}

// ---- Shops

void LayerMechanicClothShop::open(Node& over) {
    openPopup<LayerMechanicClothShop>(over, 0, PrecedenceEncStringEatId(res::LayerRoomShop));
}

bool LayerMechanicClothShop::init() {
    if (!Popup::init(res::rooms_shop_popup, {.dim = 220})) return false;
    title(words::shop);
    onPress(res::close_button, [this] { close(); });
    for (int pack = 0; pack < home::packs; pack++) {
        const auto window = find(panel, series(res::part, pack + 1));
        fitRewards(find(window, res::holder), home::pack(pack), {240, 220});
        const auto takes = find<Button>(window, res::buy_button);
        setPrice(takes, pack ? 0 : decorateHome.sales.front().products.front().number);
        onPress(
            takes, [this, pack] { take(pack); }, sounds::confirm);
    }
    on(home::changed, [this] { updateHealthily(); });
    updateHealthily();
    return true;
}

void LayerMechanicClothShop::updateHealthily() {
    for (int pack = 0; pack < home::packs; pack++) {
        const auto window = find(panel, series(res::part, pack + 1));
        find(window, res::tick)->setVisible(home::isTaken(pack));
        find(window, res::buy_button)->setVisible(home::isOpen(pack));
        find(window, res::lock)->setVisible(!home::isTaken(pack) && !home::isOpen(pack));
    }
}

void LayerMechanicClothShop::take(int pack) {
    const auto goods = home::take(pack);
    const auto tiles = find(panel, series(res::part, pack + 1), res::holder)->children();
    for (size_t i = 0; i < goods.size() && i < tiles.size(); i++) flyToPurse(*parent(), tiles[i], goods[i]);
}

void FridgeDecorateHomeMerryRussia::open(Node& over) {
    openPopup<FridgeDecorateHomeMerryRussia>(over, 0, PrecedenceEncStringEatId(res::LayerRoomTickets));
}

bool FridgeDecorateHomeMerryRussia::init() {
    if (!Popup::init(res::rooms_tickets_popup)) return false;
    title(words::more_tickets);
    onPress(res::close_button, [this] { close(); });
    for (int number = 1; const Product& pack : decorateHome.sales.back().products) {
        const auto window = find(panel, series(res::part, number++));
        fitRewards(find(window, res::holder), pack.goods, {230, 220});
        const auto buys = find<Button>(window, res::buy_button);
        setPrice(buys, pack.number);
        onPress(
            buys, [pack] { order(pack); }, sounds::confirm);
    }
    return true;
}
