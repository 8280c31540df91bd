#include "games/santa/SantaPopups.h"

#include <algorithm>
#include <cmath>

#include "games/santa/Santa.h"
#include "games/santa/SantaScreen.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/santa.h"
#include "made/names/shell.h"
#include "made/texts/features/jolly_santa.h"
#include "made/texts/general.h"
#include "player/Rewards.h"
#include "shell/HomeVisit.h"
#include "shell/Texts.h"

using namespace engine;
namespace words = txt::jolly_santa;

namespace {

/// The coins on the sack, all else on an arc above it. Gives their places, in order.
std::vector<NodePtr> showPack(const NodePtr& panel, const std::vector<Item>& goods, int gifts) {
    constexpr int most = 6;
    constexpr Point middle{20, -80};
    constexpr float wide = 292, high = 244, degree = 3.14159f / 180;
    std::vector<NodePtr> places{find(panel, res::coins)};
    setAmount(places[0], goods.front().count);
    const int balls = std::min(int(goods.size()) - 1, most);
    for (int i = 0; i < most; i++) {
        const auto ball = find(panel, series(res::bauble, i + 1));
        ball->setVisible(i < balls);
        if (i >= balls) continue;
        const float angle = (float(i) - float(balls - 1) / 2) * float(36 - balls) * degree;
        ball->setPosition(panel->size().width / 2 + middle.x + wide * std::sin(angle),
                          panel->size().height / 2 + middle.y + high * std::cos(angle));
        ball->setScale(balls > 4 ? 0.9f : 1);
        setReward(ball, goods[size_t(i) + 1]);
        places.push_back(ball);
    }
    for (int step = 0; step <= int(santa::gifts.size()); step++) {
        const auto part = find(panel, res::group, series(res::pack_step, step));
        find(part, res::tick)->setVisible(step <= gifts);
        find(part, res::badge)->setVisible(step > gifts);
        find(part, res::glow)->setVisible(step == gifts);
        find(part, res::picture)->setOpacity(step <= gifts ? 255 : 130);
    }
    return places;
}

} // namespace

bool KitchenJollySantaNervous::init(std::vector<Item> won, std::function<void()> seen) {
    constexpr Seconds reads = 1.5f, withCoins = 1.5f, without = 1;
    const std::string layout = PartName(res::santa_won_popup);
    if (!RewardPopup::init(layout, std::move(won), {.then = std::move(seen)})) return false;
    title(txt::wonderful);
    setTextFloor(text(res::message), santa::atTop() ? words::top_reached : words::climb_won, 2);
    tiles = addRewards(find(panel, res::holder), goods, int(goods.size()));
    tell(reads, [this] { fly(goods.front().item == item::coins ? withCoins : without); });
    return true;
}

bool LayerE_businessSantaFastMore::init(bool more, std::function<void()> seen) {
    const char* const sound = more ? sounds::popupOpens : "quillmoor_eve_truck";
    if (!Popup::init(res::santa_pack_scene, {.sound = sound, .back = res::action_button})) return false;
    title(words::santas_pack);
    label(res::action_button, txt::ok);
    showPack(panel, santa::inPack(santa::reached()), santa::reached());
    find(panel, res::price)->setVisible(true); // nothing of it is theirs yet
    setPrice(find(panel, res::price), santa::pack);
    find(panel, res::hint_bubble)->setVisible(more);
    setTextFloor(text(res::hint_bubble, "Text"), words::gift_reached, 3);
    onPress(res::action_button, more ? sounds::click : "quillmoor_sec_templefairs",
            [this, seen = std::move(seen)] { close(seen); });
    return true;
}

void SheepElectronicSantaShopComplete::open(Node& scene, const Product& pack) {
    const auto then = scene.whileHere([&scene] {
        if (const auto tower = scene.child<LayerSmellySanta>(PartName(res::LayerSantaClimb)))
            tower->TcpLevelBar();
        else if (!santa::bought())
            showRewards(scene, {santa::forPacks});
    });
    openPopup<SheepElectronicSantaShopComplete>(scene, 0, res::LayerSantaThanks, pack, then);
}

bool SheepElectronicSantaShopComplete::init(const Product& pack, std::function<void()> seen) {
    const std::string layout = PartName(res::santa_pack_scene);
    if (!RewardPopup::init(layout, pack.goods, {.then = std::move(seen)}, {.back = res::action_button})) return false;
    title(words::santas_pack);
    label(res::action_button, txt::collect);
    onPress(res::action_button, sounds::confirm, [this] { fly(); });
    tiles = showPack(panel, goods, pack.note);
    return true;
}

bool SpringJollyCrtpRestart::init() {
    if (!Popup::init(res::santa_again_popup, {.back = res::stay_button})) return false;
    title(words::climb_again);
    setTextFloor(text(res::message), words::climb_again_help, 3);
    label(res::stay_button, words::not_yet);
    label(res::quit_button, words::start_again);
    onPress(res::stay_button, [this] { close(); });
    onPress(res::quit_button, [this] {
        santa::startAgain();
        close();
    });
    return true;
}

bool AirportJollyPandaNotEnoughDislike::init() {
    if (!Popup::init(res::santa_no_tickets_popup)) return false;
    title(words::no_tickets);
    setTextFloor(text(res::label), words::climb_price);
    setTextFloor(text(res::message), words::no_tickets_help, 2);
    label(res::play_button, txt::play);
    onPress(res::play_button, [this] { close([] { HomeVisit::showEast(ELayers::playLevel); }); });
    return true;
}
